import { ref } from 'vue'
import { sameCode } from '@/domain/codes'
import { RequestFailure, upload } from '@/http'
import { navigateBack } from '@/navigator'
import { showNotice } from '@/notices'
import type { Page } from '@/page'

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
  let closed = false

  const add = (taken: string[]) => photos.value.push(...taken)

  function drop(photo: string) {
    photos.value = photos.value.filter((other) => other !== photo)
    URL.revokeObjectURL(photo)
  }

  /** Gives why the service doesn't have the photo now. */
  async function send(path: string, number: number) {
    const failure = `上传第${number}张图片失败`
    try {
      const { data } = await upload(address, { field, path }, fields(number))
      if (sameCode(data.code, 200)) return
      return data.message ? refusal(number, data.message) : failure
    } catch (error) {
      // Without a reply, or without the photo: it may have gone from the phone meanwhile.
      if (!(error instanceof RequestFailure)) console.error('photo', error)
      return failure
    }
  }

  /** Up to the first that isn't taken. True when the service has them all. */
  async function sendAll() {
    try {
      for (const [position, photo] of photos.value.entries()) {
        sending.value = position + 1
        const fault = await send(photo, sending.value)
        if (closed) return false
        if (fault) {
          showNotice(fault, { duration: 2000 })
          return false
        }
      }
      return true
    } finally {
      sending.value = 0
    }
  }

  async function askToLeave() {
    const text = '照片正在上传。现在离开，所有照片需要重新上传。'
    const leaves = await page.ask({ text, buttons: ['继续上传', '离开'] })
    if (leaves && sending.value) navigateBack()
  }

  page.onBackPress(() => {
    if (sending.value) askToLeave()
    return sending.value > 0
  })
  page.onUnload(() => {
    closed = true
    photos.value.forEach(URL.revokeObjectURL)
  })

  return { photos, sending, add, drop, sendAll }
}
