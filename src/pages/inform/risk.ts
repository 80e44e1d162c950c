import { ref } from 'vue'
import { useTyped } from '@/components/underWay'
import { currentSale } from '@/handover'
import { chosenRisks, riskResult, withRiskAnswers } from '@/insurers/8021/risk'
import { isOnTop, navigateTo } from '@/navigator'
import { toast } from '@/prompts'
import type { Page } from '@/page'

/** Whether the applicant can take the risk of the product. */
export function useRisk(page: Page) {
  /** By question, the position of its chosen answer; -1 while there is none. */
  const chosen = ref(chosenRisks([]))
  const sale = currentSale()
  useTyped(page, () => chosen.value)

  async function next() {
    const gap = chosen.value.indexOf(-1)
    if (gap >= 0) return toast(`请选择风险评估第${gap + 1}题`)
    const { isFit, message } = riskResult(chosen.value)
    await page.tell(message, '提示')
    if (!isFit || !isOnTop(page)) return
    const application = sale.insureInfoData.read()
    if (!application) return toast('投保信息已失效，请返回重新填写')
    const apiHealthNoticeVoList = withRiskAnswers(application.apiHealthNoticeVoList, chosen.value)
    sale.insureInfoData.write({ ...application, apiHealthNoticeVoList })
    navigateTo('/pages/product/infoSubmit')
  }

  return { chosen, next }
}
