import { computed, reactive } from 'vue'
import { fitting } from '@/components/photos/sending'
import type { Tile } from '@/components/photos/usePhotoUpload'
import { autoSarverIP } from '@/config'
import { withPlate } from '@/domain/cars/plates'
import { readJson } from '@/domain/json'
import { enterReading, papersFor, photosFor, withoutGaps } from '@/domain/shie/papers'
import type { QuoteForm } from '@/domain/shie/quoteForm'
import { lastPlates } from '@/handover'
import { $http, succeeded } from '@/http'
import { isOnTop, redirectTo } from '@/navigator'
import { toast } from '@/prompts'
import type { Page } from '@/page'
import { uniChooseImage, type Picture } from '@/platform/camera'
import { hideBoard } from '@/platform/keyboard'
import { readBase64 } from '@/platform/picture'

/** Up to how many bytes the platform is sent pictures as they are. */
const limit = 504_800

/** Reads papers from photos, for the form of the car and its persons. */
export function usePapers(page: Page) {
  const { type = '0', form } = page.query
  const papers = reactive(papersFor(type, form ? (readJson(form) as QuoteForm) : undefined))
  const tiles = reactive<Record<keyof typeof papers, Tile[]>>(photosFor(type))
  const isReading = computed(() => Object.values(tiles).some((tiles) => tiles.some(({ progress }) => progress)))
  const taken: string[] = []

  const choose = (tile: Tile) =>
    uniChooseImage({ sizeType: ['original'], success: ({ tempFiles: [picture] }) => void take(tile, picture) })

  async function take(tile: Tile, picture: Picture) {
    let image: string
    try {
      tile.photo = await fitting(picture, limit)
      image = await readBase64(tile.photo)
    } catch (error) {
      console.error('photo', error)
      tile.photo = undefined
      return toast('照片处理失败，请重新拍摄或选择')
    }
    taken.push(picture.path, tile.photo)
    enterReading(papers, tile.type)
    await read(tile, image)
  }

  async function read(tile: Tile, image: string) {
    const { type: kindType, photo } = tile
    tile.progress = 'sending'
    const call = $http.post(autoSarverIP + '/shie/api/ocr', { kindType, image })
    const reply = await succeeded(call, undefined, (reason) => page.tell(reason))
    // Another photo may have taken its place.
    if (tile.photo !== photo) return
    tile.progress = undefined
    if (!reply) return
    enterReading(papers, kindType, reply.data)
    if (isOnTop(page)) toast('加载成功', { success: true })
  }

  function remove(tile: Tile) {
    tile.photo = tile.progress = undefined
    enterReading(papers, tile.type)
  }

  /** The form takes over what is known by now. */
  function goOn() {
    // What is being typed counts.
    hideBoard()
    redirectTo('/pages/shie/collectVehicleInfo', { type, ocrForm: JSON.stringify(withoutGaps(papers)) })
  }

  page.onLoad(() => {
    const plate = papers.carInfo.licenseNo
    if (plate) lastPlates.write(withPlate(lastPlates.read() ?? [], plate))
  })
  page.onBackPress(() => {
    if (type === '0') redirectTo('/pages/shie/index')
    else goOn()
    return true
  })
  page.onUnload(() => taken.forEach(URL.revokeObjectURL))

  return { papers, tiles, isReading, choose, remove, goOn }
}
