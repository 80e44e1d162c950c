import { asksRenewal, concernsRenewal, hasLongTermRider } from '../trial/renewal'
import { insurerRule } from '@/insurers'
import { dateLimits, forLife, hasPassed, hasWindow } from './dates'
import { beside, chooseOption, fill, ownItems } from './edit'
import { itemsOf, type Fault, type InsureForm } from './form'
import { behaves, behaviour, isRenewal, type InsureItem } from './items'
import { codeOf, isIn } from './values'

/* What the form shows at present. The screen, the checks and the application record go by it. */

/** In place of the day on which an id expires, where it has none. */
const noEnd = '2'

/** What stands for the end of an id that doesn't expire, and isn't asked for. */
export function fixedEnd({ productInfo }: InsureForm, { label, defValue: paper }: InsureItem) {
  const isFamilyPaper = label === 'insuredIdType' && /^(户口本|出生证)/.test(paper)
  if (isFamilyPaper && insurerRule(productInfo.insOrganCodeId).familyPapersEnd === 'hidden') return forLife
  return paper.includes('出生证') ? noEnd : ''
}

/** An insured who is the applicant has told everything already. The relation stands on top of his section. */
function isTold([relation]: InsureItem[], item: InsureItem) {
  const isSelf = behaves(relation, behaviour.relation) && codeOf(relation.subValue) === '00'
  return isSelf && !behaves(item, behaviour.relation) && !behaves(item, behaviour.alwaysShown)
}

/** Whether one of these questions has such an answer. Where none is asked, nothing speaks against the field. */
const isAnswered = (questions: InsureItem[], ...parts: string[]) =>
  !questions.length || questions.some(({ defValue }) => isIn(defValue, ...parts))

const questionsOf = (items: InsureItem[], code: number) => items.filter((item) => behaves(item, code))

/** Whether other answers, or the risks, give a field reason to be there. */
function isCalledFor(form: InsureForm, item: InsureItem, own: InsureItem[]) {
  if (behaves(item, behaviour.ifOther)) return isAnswered(questionsOf(own, behaviour.other), '其它', '其他')
  if (behaves(item, behaviour.ifArbitration)) {
    return isAnswered(questionsOf(itemsOf(form), behaviour.arbitration), '仲裁')
  }
  switch (item.label) {
    case 'RelaPrtNo': {
      const modes = itemsOf(form).filter(({ label }) => label === 'LiveGetMode')
      return isAnswered(modes, ...modes.flatMap(({ optValues }) => optValues.at(-1)?.name ?? []))
    }
    case 'appntIdExpDate':
    case 'insuredIdExpDate': {
      const idType = beside(form, item, 'IdType')
      return !idType || !fixedEnd(form, idType)
    }
    case 'riskRenew':
    case 'RenewFlag':
      return asksRenewal(form.productInfo)
    case 'autoPayFlag':
      return hasLongTermRider(form.productInfo)
  }
  return !isRenewal(own[0]) || concernsRenewal(form.productInfo)
}

export function isShown(form: InsureForm, item: InsureItem) {
  const own = ownItems(form, item)
  return !isTold(own, item) && isCalledFor(form, item, own)
}

/** What is submitted for a field that isn't shown. */
export function unaskedValue(item: InsureItem) {
  if (behaves(item, behaviour.ifOther)) return '无'
  return item.label === 'insuredIdExpDate' && item.subValue === noEnd ? noEnd : ''
}

/**
 * Some fields are never empty: a date with a window holds its earliest day, and what can be renewed is, unless the agent
 * says otherwise.
 */
export const isPreset = (item: InsureItem) => hasWindow(item) || isRenewal(item)

/** To be called whenever such a field may have come into sight. */
export function fillPresets(form: InsureForm, today?: string) {
  for (const item of itemsOf(form).filter(isPreset)) {
    if (item.subValue || !isShown(form, item)) continue
    if (isRenewal(item)) chooseOption(item, 0)
    else fill(item, dateLimits(item, today).earliest)
  }
}

/** A start that has passed moves on, the end of an id goes. The agent is told. */
export function renewDay(form: InsureForm): Fault | undefined {
  const item = itemsOf(form).find((item) => hasPassed(item) && isShown(form, item))
  if (!item) return
  fill(item, hasWindow(item) ? dateLimits(item).earliest : '')
  const change = item.subValue ? `现改为${item.subValue}` : '请重新选择'
  return { text: `${item.moduleName}中的${item.name}已过，${change}`, at: item }
}
