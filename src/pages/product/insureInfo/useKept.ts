import { useTyped } from '@/components/underWay'
import { itemsOf, type InsureForm } from '@/domain/application/form'
import { isPreset } from '@/domain/application/shown'
import type { Page } from '@/page'

/** Knows whether the agent has changed something since the form was opened or saved: then back asks before it is lost. */
export function useKept(page: Page, form: InsureForm) {
  /** How often the agent has changed the risks. */
  let riskChanges = 0

  /** Fields that fill themselves in tell nothing. */
  function typed() {
    const answers = itemsOf(form).filter((item) => !isPreset(item))
    return [riskChanges, ...answers.map(({ subValue, beneficiaryList }) => [subValue, beneficiaryList])]
  }

  return {
    keep: useTyped(page, typed, '离开后，未保存的内容将丢失。'),
    countRiskChange: () => void riskChanges++,
  }
}
