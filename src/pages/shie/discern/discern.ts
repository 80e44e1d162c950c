import { computed, reactive } from 'vue'
import { fitting } from '@/components/photos/sending'
import type { Tile } from '@/components/photos/usePhotoUpload'
import { useTyped } from '@/components/underWay'
import { carServer } from '@/config'
import { withPlate } from '@/domain/cars/plates'
import { readJson } from '@/domain/json'
import { enterReading, noPapers, photosFor } from '@/domain/shie/papers'
import type { QuoteForm } from '@/domain/shie/quoteForm'
import { withoutGaps } from '@/domain/shie/recognized'
import { lastPlates } from '@/handover'
import { http, succeeded, type Envelope } from '@/http'
import { isOnTop, redirectTo } from '@/navigator'
import { toast } from '@/prompts'
import type { Page } from '@/page'
import { takePictures, type Picture } from '@/platform/camera'
import { hideBoard } from '@/platform/keyboard'
import { readBase64 } from '@/platform/picture'

/** Up to how many bytes the platform is sent pictures as they are. */
const limit = 504_800

/** Reads papers from photos, for the form of the car and its persons. */
export function usePapers(page: Page) {
  const { type = '0', form } = page.query
  const papers = reactive(noPapers())
  const tiles = reactive<Record<keyof typeof papers, Tile[]>>(photosFor(type))
  const isReading = computed(() => Object.values(tiles).some((tiles) => tiles.some(({ progress }) => progress)))
  const taken: string[] = []

  async function choose(tile: Tile) {
    const [picture] = await takePictures({ original: true })
    if (picture) await take(tile, picture)
  }

  async function take(tile: Tile, picture: Picture) {
    const photo = picture.path
    enterReading(papers, tile.type)
    Object.assign(tile, { photo, progress: 'sending' })
    try {
      const copy = await fitting(picture, limit)
      taken.push(photo, copy)
      const reading = await read(tile.type, await readBase64(copy))
      // It may have been taken away meanwhile.
      if (tile.photo !== photo) return
      tile.progress = undefined
      if (!reading) return
      enterReading(papers, tile.type, reading)
      if (isOnTop(page)) toast('加载成功', { success: true })
    } catch (error) {
      console.error('photo', error)
      if (tile.photo !== photo) return
      remove(tile)
      toast('照片处理失败，请重新拍摄或选择')
    }
  }

  /** Gives nothing when the platform refused, didn't answer or couldn't read a word, which the agent has been told. */
  async function read(kindType: string, image: string) {
    const tell = (reason: string) => page.tell(reason)
    const call = http.post<Envelope<object>>(carServer + '/shie/api/ocr', { kindType, image })
    const reply = await succeeded(call, undefined, tell)
    const { data = {} } = reply ?? {}
    if (Object.values(data).some(Boolean)) return data
    if (reply) tell('未识别到证件，请重新拍摄或者人工输入')
  }

  function remove(tile: Tile) {
    tile.photo = tile.progress = undefined
    enterReading(papers, tile.type)
  }

  const known = () => Object.fromEntries(Object.entries(papers).map(([part, entries]) => [part, withoutGaps(entries)]))

  /** The form takes over what is known by now. */
  function goOn() {
    // What is being typed counts.
    hideBoard()
    redirectTo('/pages/shie/collectVehicleInfo', { type, ocrForm: JSON.stringify(known()) })
  }

  page.onLoad(() => {
    const plate = form && (readJson(form) as QuoteForm).carInfo.licenseNo
    if (plate) lastPlates.write(withPlate(lastPlates.read() ?? [], plate))
  })
  const leave = () => redirectTo('/pages/shie/index')
  if (type === '0') useTyped(page, known, undefined, leave)
  else {
    page.onBackPress(() => {
      goOn()
      return true
    })
  }
  page.onUnload(() => taken.forEach(URL.revokeObjectURL))

  return { papers, tiles, isReading, choose, remove, goOn }
}
