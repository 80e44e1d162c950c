import { computed, ref } from 'vue'
import { leadTo } from '@/components/leadTo'
import { leaveBy, useUnderWay } from '@/components/underWay'
import { useRecord } from '@/components/useRecord'
import { productServer } from '@/config'
import { sameCode } from '@/domain/codes'
import type { PhotoSlot } from '@/domain/photos/slot'
import { oneAtATime } from '@/domain/timing'
import { reasonOf } from '@/http'
import { isOnTop, navigateBack } from '@/navigator'
import { showSuccess, toast } from '@/prompts'
import type { Page } from '@/page'
import { measure, takePictures, type Picture } from '@/platform/camera'
import { fitting, photosUnderWay, sendPhoto, useUnsent } from './sending'

/** A photo on screen, with how far it has come on its way to the service. */
export interface Tile extends PhotoSlot {
  progress?: 'waiting' | 'sending' | 'sent' | 'refused'
}

export interface PhotoTask {
  /** Which application the photos belong to. */
  id(): string
  /** Finds out what is to be photographed. Gives nothing when that failed, which the agent is told. */
  load(): Promise<PhotoSlot[] | undefined>
  /** Looks at a new photo. False when it can't stay, which the agent is told. */
  check?(tile: Tile): Promise<boolean>
  /** Hears whom the service's photo shows: nobody can tell while another one is on its way. */
  note?(type: string, person?: string): void
  /** Once the service has all photos. */
  goOn(): unknown
  /** Where the agent gets to who leaves. */
  leave?(): void
}

/** Of a photo on screen. */
export const tileId = (page: Page, { type }: Tile) => `photo-${page.id}-${type}`

export type PhotoUpload = ReturnType<typeof usePhotoUpload>

/** Photos that an application needs: the agent takes them, and "下一步" sends them one by one. */
export function usePhotoUpload(page: Page, { id, load, check, note, goOn, leave = navigateBack }: PhotoTask) {
  const once = oneAtATime()
  const tiles = ref<Tile[]>([])
  const { isUnderWay: sending, guard } = useUnderWay(page, { ...photosUnderWay, leave })
  const sentCount = computed(() => tiles.value.filter(({ progress }) => progress === 'sent').length)
  const batch = computed(() => tiles.value.filter(({ stored }) => !stored))
  const keep = useUnsent(page, () => tiles.value.map(({ photo }) => photo), leave)
  leaveBy(page, leave)
  const taken: string[] = []
  let closed = false

  const { state, load: build } = useRecord(async () => {
    const slots = await load()
    // Photos go into copies: an insurer's list is there for the next customer, too.
    const asked = slots?.filter(({ needed }) => needed).map((slot) => ({ ...slot })) ?? []
    await page.during(fitAll(asked))
    tiles.value = asked
    keep()
    return slots
  })

  /** Photos of an earlier page come as they were taken. One after the other: drawn, a photo takes 50 MB. */
  async function fitAll(slots: PhotoSlot[]) {
    for (const slot of slots) {
      if (!slot.photo || slot.stored) continue
      try {
        const photo = await fitting(await measure(slot.photo))
        if (photo !== slot.photo) taken.push(photo)
        slot.photo = photo
      } catch (error) {
        // It may have gone from the phone.
        console.warn('photo', error)
        slot.photo = undefined
      }
    }
  }

  async function take(tile: Tile, picture: Picture) {
    try {
      const photo = await page.during(fitting(picture))
      taken.push(picture.path, photo)
      Object.assign(tile, { photo, stored: false, imgInfo: '', progress: undefined })
    } catch (error) {
      console.error('photo', error)
      return toast('照片处理失败，请重新拍摄或选择')
    }
    if (check && !(await check(tile))) tile.photo = undefined
  }

  async function choose(tile: Tile) {
    if (sending.value) return
    if (tile.tips) await page.tell(tile.tips, `选取“${tile.name}”照片提示`)
    const [picture] = await takePictures({ original: true })
    if (picture) await take(tile, picture)
  }

  /** A picture that has gone from the phone, as after a new start of the app, is to be taken again. */
  function forget(tile: Tile) {
    if (!tile.stored) tile.photo = undefined
  }

  /** Gives why the service doesn't have the photo now. */
  async function send({ type, name, person, photo = '', cardType = '', imgInfo = '' }: Tile, isLast: boolean) {
    const fields = { clientDataType: type, insuredId: id(), type: isLast ? '1' : '0', cardType, imgInfo }
    note?.(type)
    const reply = await sendPhoto(`${productServer}/api/client/addPath`, { field: 'files', path: photo }, fields)
    if (!reply) return `上传${name}失败`
    if (!sameCode(reply.data.code, 200)) return `上传${name}错误为:${reasonOf(reply.data)}`
    note?.(type, person)
  }

  /** One after the other, up to the first that isn't taken. True when the service has them all. */
  async function sendAll() {
    const photos = batch.value
    photos.forEach((tile) => (tile.progress = 'waiting'))
    for (const tile of photos) {
      tile.progress = 'sending'
      const fault = await send(tile, tile === photos.at(-1))
      if (closed) return false
      tile.progress = fault ? 'refused' : 'sent'
      if (fault) return giveUp(fault)
    }
    keep()
    await showSuccess('上传成功', 2000)
    return !closed
  }

  function giveUp(fault: string) {
    const waiting = batch.value.filter(({ progress }) => progress === 'waiting')
    waiting.forEach((tile) => (tile.progress = undefined))
    toast(fault, { duration: 3000 })
    return false
  }

  async function next() {
    if (state.value !== 'ready') return build()
    const missing = tiles.value.find(({ photo }) => !photo)
    if (missing) {
      toast(`请拍摄或选择${missing.name}`)
      return leadTo(document.getElementById(tileId(page, missing)))
    }
    if (batch.value.length && !(await guard(sendAll))) return
    if (isOnTop(page)) await goOn()
  }

  page.onReady(once(build))
  page.onUnload(() => {
    closed = true
    taken.forEach(URL.revokeObjectURL)
  })

  return { tiles, state, sending, sentCount, batch, choose, forget, next: once(next) }
}
