import { ref } from 'vue'
import { prodSarverIP } from '@/config'
import { sameCode } from '@/domain/codes'
import { currentSale } from '@/handover'
import { $http, formBody, RequestFailure, wanted, type Envelope } from '@/http'
import { switchTab } from '@/navigator'
import { toast } from '@/prompts'
import type { Page } from '@/page'
import { minePage } from '@/routes'

/** From here on the sale is recorded on audio and video, outside the app. */
export function useRecording(page: Page) {
  const sale = currentSale()
  const picture = ref('')
  const isMissed = ref(false)
  const end = () => switchTab(minePage)
  sale.ta_GoReturn.remove()

  async function load() {
    const insuredId = page.query.insuredId || sale.insureInfoData.read()?.id
    isMissed.value = false
    try {
      const result = await page.during(
        $http.post<Envelope<string>>(prodSarverIP + '/lian/getQR', { insuredId }, formBody),
      )
      if (!result) return
      const { code, message, data } = result.data
      if (sameCode(code, 200)) {
        isMissed.value = !wanted(result.data, data)
        picture.value = data ? `data:image/jpeg;base64,${data.replace(/[\r\n]/g, '')}` : ''
        return
      }
      await page.tell(message || result.errMsg, '双录提示信息')
      end()
    } catch (error) {
      if (!(error instanceof RequestFailure)) throw error
      toast(error.errMsg)
      isMissed.value = true
    }
  }

  page.onReady(load)
  return { picture, isMissed, load, end }
}
