import { computed, reactive, ref } from 'vue'
import { fitting } from '@/components/photos/sending'
import type { Tile } from '@/components/photos/usePhotoUpload'
import { removeRecord } from '@/components/records/removeRecord'
import { customerServer, serviceRoot } from '@/config'
import { sameCode, type Code } from '@/domain/codes'
import { reasonOf, RequestFailure, upload, type Envelope } from '@/http'
import { toast } from '@/prompts'
import type { Page } from '@/page'
import { takePictures, type Picture } from '@/platform/camera'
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

const isSending = ({ progress }: Paper) => progress === 'sending'
const paper = (type: string, name: string): Paper => ({ type, name, needed: true })
const sections = () => [
  { title: '身份证', papers: [paper('1', '正面'), paper('2', '反面')] },
  { title: '行驶证', papers: [paper('3', '正面'), paper('4', '反面')] },
]

/** Keeps photos of a customer's papers. Each is sent as soon as it is taken. */
export function usePapers(page: Page) {
  const { id: customerId = '' } = page.query
  const state = ref<'loading' | 'failed' | 'ready'>('loading')
  const cards = reactive(sections())
  const others = ref<Paper[]>([])
  const canAdd = computed(() => others.value.length < mostOthers)
  const taken: string[] = []

  /** What a place holds: what the service has, or nothing. */
  const held = (file?: CustomerFile) => ({
    id: file?.id,
    photo: file && `${serviceRoot}/${file.filePath}`,
    stored: file && true,
    progress: undefined,
  })

  /** Photos that are on their way stay as they are. */
  async function load() {
    const reply = await customerService(page).get<CustomerFile[] | null>(service + '/queryAll', { customerId })
    if (!reply) {
      if (state.value !== 'ready') state.value = 'failed'
      return
    }
    state.value = 'ready'
    const ofType = (type: string) => (reply.data ?? []).filter(({ fileType }) => sameCode(fileType, type))
    others.value = [
      ...ofType(otherType).map((file) => ({ ...paper(otherType, '照片'), ...held(file) })),
      ...others.value.filter(isSending),
    ]
    for (const place of cards.flatMap(({ papers }) => papers)) {
      if (!isSending(place)) Object.assign(place, held(ofType(place.type).at(-1)))
    }
  }

  /** Gives the id that the photo has from now on, or nothing when it wasn't taken. */
  async function send(picture: Picture, fileType: string) {
    try {
      const path = await fitting(picture)
      taken.push(picture.path, path)
      const { data } = await upload<Envelope<string>>(
        customerServer + service + '/upload',
        { field: 'file', path },
        { customerId, fileType },
      )
      if (sameCode(data.code, 200)) return data.data
      toast(reasonOf(data))
    } catch (error) {
      if (!(error instanceof RequestFailure)) console.error('photo', error)
      toast('照片上传失败，请重试')
    }
  }

  async function fill(place: Paper, picture: Picture) {
    Object.assign(place, { photo: picture.path, progress: 'sending' })
    const id = await send(picture, place.type)
    if (id) {
      Object.assign(place, { id, progress: 'sent' })
      return toast('上传成功', { success: true })
    }
    Object.assign(place, held())
    others.value = others.value.filter((other) => other !== place)
    // Without a reply the service may have the photo all the same.
    await load()
  }

  async function choosePaper(place: Paper) {
    const [picture] = await takePictures({ original: true })
    if (picture) await fill(place, picture)
  }

  async function chooseOther() {
    const [picture] = await takePictures({ original: true })
    if (!picture) return
    const place = reactive(paper(otherType, '照片'))
    others.value.push(place)
    await fill(place, picture)
  }

  const remove = ({ id }: Paper) =>
    removeRecord(page, {
      question: '是否删除此照片？',
      send: () => customerService(page).get(service + '/delete', { id, customerId }),
      reload: load,
      notice: '删除成功',
    })

  page.onLoad(load)
  page.onUnload(() => taken.forEach(URL.revokeObjectURL))

  return { state, cards, others, canAdd, load, choosePaper, chooseOther, remove }
}
