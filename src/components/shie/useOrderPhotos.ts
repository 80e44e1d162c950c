import { ref, shallowRef } from 'vue'
import { underNotice } from '@/components/underNotice'
import { carServer } from '@/config'
import { sameCode, type Code, type NamedCode } from '@/domain/codes'
import {
  changesOf,
  photoGroups,
  recognizeSent,
  type OrderPhoto,
  type PhotoChange,
  type StoredImage,
} from '@/domain/shie/photos'
import { http, succeeded, type Envelope } from '@/http'
import type { Page } from '@/page'
import { takePictures } from '@/platform/camera'
import { readBase64 } from '@/platform/picture'
import { toast } from '@/prompts'
import { relay } from './relay'

export type OrderPhotos = ReturnType<typeof useOrderPhotos>

/** The photos that the platform has of one car order at a time. What is changed here goes to it all at once. */
export function useOrderPhotos(page: Page) {
  const groups = ref(photoGroups())
  const failed = ref(false)
  /** What a further place is made for. */
  const kind = shallowRef<NamedCode>()
  let orderId = ''
  const taken: string[] = []
  /** Nobody said whether the last upload has arrived. */
  let isUnclear = false

  const askImages = () => relay(page).get<StoredImage[] | undefined>(`getImgs/${encodeURIComponent(orderId)}`)

  async function load() {
    const asked = orderId
    const answer = await askImages()
    if (asked !== orderId) return
    failed.value = !answer
    if (answer) groups.value = photoGroups(answer.data)
  }

  function open(order: Code) {
    orderId = String(order ?? '')
    groups.value = photoGroups()
    kind.value = undefined
    isUnclear = false
    return load()
  }

  async function choose(place: OrderPhoto) {
    const [picture] = await takePictures()
    if (!picture) return
    taken.push(picture.path)
    Object.assign(place, { photo: picture.path, stored: false })
    // Loaded again, the others would take its place.
    failed.value = false
  }

  const remove = (place: OrderPhoto) => void Object.assign(place, { photo: undefined, stored: false })

  const withPicture = async ({ photo, ...change }: PhotoChange) => ({
    ...change,
    ...(photo && { imgBase64: await readBase64(photo) }),
  })

  /** Gives whether the platform has taken them. */
  async function upload(changes: PhotoChange[]) {
    const refuse = (reason?: string) => void page.tell(reason || '影像上传失败，请重试')
    const data = await Promise.all(changes.map(withPicture))
    const call = http.post<Envelope<Code>>(`${carServer}/shie/api/uploadImgs`, { orderId, data })
    const reply = await succeeded(call, undefined, refuse)
    const isTaken = sameCode(reply?.data, 1)
    isUnclear = !reply
    if (reply && !isTaken) refuse(reply.message)
    return isTaken
  }

  /** A photo may have gone from the phone meanwhile. */
  function giveUp(error: unknown) {
    console.error('photo', error)
    toast('照片读取失败，请重新添加')
    return false
  }

  /** Sends what was changed. If it isn't taken, the agent has been told, and it can be sent again. */
  async function send(waiting: string) {
    if (isUnclear) {
      const answer = await askImages()
      if (!answer) return false
      recognizeSent(groups.value, answer.data)
    }
    const changes = changesOf(groups.value)
    const isTaken = await underNotice(waiting, upload(changes).catch(giveUp))
    if (!isTaken || !changes.length) return isTaken
    // Nothing goes twice, and the new photos have ids there.
    await load()
    if (failed.value) groups.value = photoGroups()
    return true
  }

  page.onUnload(() => taken.forEach(URL.revokeObjectURL))

  return { groups, failed, kind, load, open, choose, remove, send }
}
