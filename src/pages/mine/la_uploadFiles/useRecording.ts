import { useRecord } from '@/components/useRecord'
import { currentSale } from '@/handover'
import { wanted } from '@/http'
import { switchTab } from '@/navigator'
import type { Page } from '@/page'
import { minePage } from '@/routes'
import { productService } from '@/services'

/** From here on the sale is recorded on audio and video, outside the app. */
export function useRecording(page: Page) {
  const sale = currentSale()
  const end = () => switchTab(minePage)
  sale.ta_GoReturn.remove()

  const refuse = (reason: string) => page.tell(reason, '双录提示信息').then(end)

  const picture = useRecord(async () => {
    const insuredId = page.query.insuredId || sale.insureInfoData.read()?.id
    const reply = await productService(page).form<string>('/lian/getQR', { insuredId }, undefined, refuse)
    const code = wanted(reply, reply?.data)
    return code && `data:image/jpeg;base64,${code.replace(/[\r\n]/g, '')}`
  })
  page.onReady(picture.load)
  return { ...picture, end }
}
