import { useRecord } from '@/components/useRecord'
import type { Analysis, Insured } from '@/domain/customers/analysis'
import { navigateBack, offeredBelow } from '@/navigator'
import type { Page } from '@/page'
import { customerService } from '@/services'
import type { Analysing } from './homeAnalysis'

/** Shows a family security analysis, person by person. */
export function useAnalysisResult(page: Page) {
  const { id } = page.query

  const people = useRecord(async () => {
    const reply = await customerService(page).get<Analysis | null>('/MarketCustomerSecurityPlan/detail', { id })
    if (!reply?.data) return
    const list = reply.data.analysisList
    const isCustomer = ({ relationName }: Insured) => relationName === '本人'
    return [...list.filter(isCustomer).slice(0, 1), ...list.filter((person) => !isCustomer(person))]
  })

  async function analyseAgain() {
    if (!(await page.ask({ text: '确认重新测算？' }))) return
    const questionnaire = offeredBelow<Analysing>(page, '/pages/threeP/customer/homeAnalysis')
    navigateBack()
    // Now that it is on screen, it stays covered until its answers have come.
    questionnaire?.loadAnalysis?.(id)
  }

  // There is nothing that it could share.
  page.bar.buttons = []
  page.onLoad(people.load)

  return { ...people, analyseAgain }
}
