import { ref } from 'vue'
import { prodSarverIP } from '@/config'
import { decode } from '@/domain/addresses'
import { $http, succeeded, type Envelope } from '@/http'
import type { Page } from '@/page'

interface Reviewed {
  baiNianNoticeImageEntityList?: { fileUrl: string }[]
}

/** The pictures that belong to a problem item. */
export function useItemPictures(page: Page) {
  const pictures = ref<string[]>([])
  const state = ref<'loading' | 'missed' | 'ready'>('loading')

  async function load() {
    state.value = 'loading'
    const { noticeNo } = page.query
    const call = $http.get<Envelope<Reviewed | null>>(prodSarverIP + '/BaiNian/reviewNotice', { noticeNo })
    const reply = await page.during(succeeded(call))
    pictures.value = (reply?.data?.baiNianNoticeImageEntityList ?? []).map(({ fileUrl }) => decode(fileUrl))
    state.value = reply ? 'ready' : 'missed'
  }

  page.onLoad(load)
  return { pictures, state, load }
}
