import { ref } from 'vue'
import { useUnderWay } from '@/components/underWay'
import { sameCode } from '@/domain/codes'
import { toast } from '@/prompts'
import type { Page } from '@/page'
import { photosUnderWay, sendPhoto, useUnsent } from './sending'

interface Service {
  address: string
  /** The form field that takes the photo. */
  field: string
  /** What is said of the photo with that number, the first being 1. */
  fields: (number: number) => Record<string, string>
  /** Tells the agent that the service has refused a photo. */
  refusal: (number: number, message: string) => string
}

/** Photos that are sent together, one after the other, in the order in which they were added. */
export function usePhotoBatch(page: Page, { address, field, fields, refusal }: Service) {
  const photos = ref<string[]>([])
  /** The number of the photo that is on its way; 0: none is. */
  const sending = ref(0)
  const { guard } = useUnderWay(page, photosUnderWay)
  const keep = useUnsent(page, () => photos.value)
  let closed = false

  const add = (taken: string[]) => photos.value.push(...taken)

  function drop(photo: string) {
    photos.value = photos.value.filter((other) => other !== photo)
    URL.revokeObjectURL(photo)
  }

  /** Gives why the service doesn't have the photo now. */
  async function send(path: string, number: number) {
    const reply = await sendPhoto(address, { field, path }, fields(number))
    if (sameCode(reply?.data.code, 200)) return
    const message = reply?.data.message
    return message ? refusal(number, message) : `上传第${number}张图片失败`
  }

  /** Up to the first that isn't taken. True when the service has them all. */
  async function sendAll() {
    try {
      for (const [position, photo] of photos.value.entries()) {
        sending.value = position + 1
        const fault = await send(photo, sending.value)
        if (closed) return false
        if (fault) {
          toast(fault, { duration: 2000 })
          return false
        }
      }
      keep()
      return true
    } finally {
      sending.value = 0
    }
  }

  page.onUnload(() => {
    closed = true
    photos.value.forEach(URL.revokeObjectURL)
  })

  return { photos, sending, add, drop, sendAll: () => guard(sendAll) }
}
