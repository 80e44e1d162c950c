import { computed, reactive, ref } from 'vue'
import { fitting } from '@/components/photos/sending'
import type { Tile } from '@/components/photos/usePhotoUpload'
import { customerSarverIP, shareIP } from '@/config'
import { sameCode, type Code } from '@/domain/codes'
import { RequestFailure, upload, type Envelope } from '@/http'
import { toast } from '@/prompts'
import type { Page } from '@/page'
import { uniChooseImage, type Picture } from '@/platform/camera'
import { customerService } from '@/services'

/** A photo of one of the customer's papers. The service has those with an id. */
interface Paper extends Tile {
  id?: string
}

interface CustomerFile {
  id: string
  fileType: Code
  filePath: string
}

const service = '/MarketCustomerFile'
const otherType = '9'
const mostOthers = 5

const paper = (type: string, name: string): Paper => ({ type, name, needed: true })
const sections = () => [
  { title: '身份证', papers: [paper('1', '身份证正面'), paper('2', '身份证反面')] },
  { title: '行驶证', papers: [paper('3', '行驶证正面'), paper('4', '行驶证反面')] },
]

/** Keeps photos of a customer's papers. Each is sent as soon as it is taken. */
export function usePapers(page: Page) {
  const { id: customerId = '' } = page.query
  const state = ref<'loading' | 'failed' | 'ready'>('loading')
  const cards = reactive(sections())
  const others = ref<Paper[]>([])
  const canAdd = computed(() => others.value.length < mostOthers)
  const taken: string[] = []

  const stored = ({ id, filePath }: CustomerFile) => ({ id, photo: `${shareIP}/${filePath}`, stored: true })

  async function load() {
    state.value = 'loading'
    const reply = await customerService(page).get<CustomerFile[] | null>(service + '/queryAll', { customerId })
    state.value = reply ? 'ready' : 'failed'
    const files = reply?.data ?? []
    const ofType = (type: string) => files.filter(({ fileType }) => sameCode(fileType, type))
    others.value = ofType(otherType).map((file) => ({ ...paper(otherType, '其他照片'), ...stored(file) }))
    for (const place of cards.flatMap(({ papers }) => papers)) {
      const file = ofType(place.type).at(-1)
      if (file) Object.assign(place, stored(file))
    }
  }

  /** Gives the id that the photo has from now on, or nothing when it wasn't taken. */
  async function send(picture: Picture, fileType: string) {
    try {
      const path = await fitting(picture)
      taken.push(picture.path, path)
      const { data, errMsg } = await upload<Envelope<string>>(
        customerSarverIP + service + '/upload',
        { field: 'file', path },
        { customerId, fileType },
      )
      if (sameCode(data.code, 200)) return data.data
      toast(data.message || errMsg)
    } catch (error) {
      if (!(error instanceof RequestFailure)) console.error('photo', error)
      toast('照片上传失败，请重试')
    }
  }

  async function fill(place: Paper, picture: Picture) {
    Object.assign(place, { photo: picture.path, progress: 'sending' })
    const id = await send(picture, place.type)
    if (id) toast('上传成功', { success: true })
    Object.assign(place, { id, photo: id && place.photo, progress: id && 'sent' })
  }

  const choose = (take: (picture: Picture) => void) =>
    uniChooseImage({ count: 1, sizeType: ['original'], success: ({ tempFiles }) => take(tempFiles[0]) })

  const choosePaper = (place: Paper) => choose((picture) => fill(place, picture))

  const chooseOther = () =>
    choose(async (picture) => {
      const place = reactive(paper(otherType, '其他照片'))
      others.value.push(place)
      await fill(place, picture)
      if (!place.id) forget(place)
    })

  function forget(place: Paper) {
    others.value = others.value.filter((other) => other !== place)
    Object.assign(place, { id: undefined, photo: undefined, stored: undefined, progress: undefined })
  }

  async function remove(place: Paper) {
    if (!(await page.ask({ title: '提示', text: '是否删除此照片？' }))) return
    const { id } = place
    if (!(await customerService(page).get(service + '/delete', { id, customerId }))) return
    forget(place)
    toast('删除成功', { success: true })
  }

  page.onLoad(load)
  page.onUnload(() => taken.forEach(URL.revokeObjectURL))

  return { state, cards, others, canAdd, load, choosePaper, chooseOther, remove }
}
