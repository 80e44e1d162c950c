import { ref } from 'vue'
import { decode } from '@/domain/addresses'
import type { Page } from '@/page'
import { productService } from '@/services'

interface Reviewed {
  baiNianNoticeImageEntityList?: { fileUrl?: string }[]
}

/** The pictures that belong to a problem item. */
export function useItemPictures(page: Page) {
  const pictures = ref<string[]>([])
  const state = ref<'loading' | 'missed' | 'ready'>('loading')

  async function load() {
    state.value = 'loading'
    const { noticeNo } = page.query
    const reply = await productService(page).get<Reviewed | undefined>('/BaiNian/reviewNotice', { noticeNo })
    const files = reply?.data?.baiNianNoticeImageEntityList ?? []
    pictures.value = files.flatMap(({ fileUrl }) => (fileUrl ? [decode(fileUrl)] : []))
    state.value = reply ? 'ready' : 'missed'
  }

  page.onLoad(load)
  return { pictures, state, load }
}
