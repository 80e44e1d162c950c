import { askToLeave } from '@/components/underWay'
import { itemsOf, type InsureForm } from '@/domain/application/form'
import { isPreset } from '@/domain/application/shown'
import type { Page } from '@/page'
import { hideBoard } from '@/platform/keyboard'

const leaving = { text: '离开后，未保存的内容将丢失。', stay: '继续填写' }

/** Knows whether the agent has typed something since the form was opened or saved: then back asks before it is lost. */
export function useKept(page: Page, form: InsureForm) {
  /** How often the agent has changed the risks. */
  let riskChanges = 0

  /** Fields that fill themselves in tell nothing. */
  function typed() {
    const answers = itemsOf(form).filter((item) => !isPreset(item))
    return JSON.stringify([riskChanges, ...answers.map(({ subValue, beneficiaryList }) => [subValue, beneficiaryList])])
  }

  let kept = typed()

  askToLeave(page, () => (hideBoard(), typed() !== kept), leaving)

  return {
    keep: () => void (kept = typed()),
    countRiskChange: () => void riskChanges++,
  }
}
