import { useRecord } from '@/components/useRecord'
import { decode } from '@/domain/addresses'
import type { Page } from '@/page'
import { productService } from '@/services'

interface Reviewed {
  baiNianNoticeImageEntityList?: { fileUrl?: string }[]
}

/** The pictures that belong to a problem item. */
export function useItemPictures(page: Page) {
  const pictures = useRecord(async () => {
    const { noticeNo } = page.query
    const reply = await productService(page).get<Reviewed | undefined>('/BaiNian/reviewNotice', { noticeNo })
    const files = reply?.data?.baiNianNoticeImageEntityList ?? []
    return reply && files.flatMap(({ fileUrl }) => (fileUrl ? [decode(fileUrl)] : []))
  })
  page.onLoad(pictures.load)
  return pictures
}
