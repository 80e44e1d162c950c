import { ref } from 'vue'
import { currentSale } from '@/handover'
import { wanted } from '@/http'
import { switchTab } from '@/navigator'
import type { Page } from '@/page'
import { minePage } from '@/routes'
import { productService } from '@/services'

/** From here on the sale is recorded on audio and video, outside the app. */
export function useRecording(page: Page) {
  const sale = currentSale()
  const picture = ref('')
  const isMissed = ref(false)
  const end = () => switchTab(minePage)
  sale.ta_GoReturn.remove()

  const refuse = (reason: string) => page.tell(reason, '双录提示信息').then(end)

  async function load() {
    const insuredId = page.query.insuredId || sale.insureInfoData.read()?.id
    isMissed.value = false
    const reply = await productService(page).form<string>('/lian/getQR', { insuredId }, undefined, refuse)
    const code = wanted(reply, reply?.data)
    isMissed.value = !code
    picture.value = code ? `data:image/jpeg;base64,${code.replace(/[\r\n]/g, '')}` : ''
  }

  page.onReady(load)
  return { picture, isMissed, load, end }
}
