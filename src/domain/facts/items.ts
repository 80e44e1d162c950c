import type { Beneficiary } from '../application/beneficiaries'
import { policySection } from '../application/form'
import { behaves, behaviour, control, isKind, isRenewal, type ServedItem } from '../application/items'
import type { ApplicationRecord } from '../application/record'
import type { SavedApplication } from '../application/saved'
import { codeOf, isIn, nameOf, pathNames } from '../application/values'
import { parseList } from '../json'
import { isTaken } from '../trial/panel'
import { beneficiaryFacts, dayText } from './beneficiary'
import { fact, type FactGroup } from './fact'

/** A field with its answer, which holds names with their codes. */
type Answered = ServedItem & { answer: string }

/** The answer without its codes. */
export function answerText(item: Answered) {
  const { answer, label } = item
  const is = (...kinds: number[]) => kinds.some((kind) => isKind(item, kind))
  if (is(control.choice, control.dropDown, control.cards)) return nameOf(answer)
  if (is(control.multipleChoice)) return answer.split(',').map(nameOf).join(',')
  if (is(control.occupation, control.place)) return pathNames(answer)
  return label.endsWith('IdExpDate') ? dayText(answer) : answer
}

const isOfBeneficiaries = (item: ServedItem) => isKind(item, control.beneficiaries)

const namedBeneficiaries = (items: Answered[]) =>
  items.filter(isOfBeneficiaries).flatMap(({ answer }) => parseList<Beneficiary>(answer))

/** The sections of the form with the fields that are shown; `own` are all fields of a field's section. */
function sectionsOf<Item extends Answered>(items: Item[], isShown: (item: Item, own: Item[]) => boolean): FactGroup[] {
  const titles = [...new Set(items.map(({ moduleName }) => moduleName))]
  const sections = titles.map((title): FactGroup => {
    const own = items.filter(({ moduleName }) => moduleName === title)
    const shown = own.filter((item) => isShown(item, own))
    const beneficiaries = namedBeneficiaries(shown)
    const byLaw = (item: Item) => isOfBeneficiaries(item) && !beneficiaries.length
    return {
      title,
      facts: shown.flatMap((item) => {
        if (byLaw(item)) return [fact('受益人', '法定受益人')]
        const kind = item.label.endsWith('Mobile') ? 'phone' : undefined
        return isOfBeneficiaries(item) ? [] : [fact(item.name, answerText(item), kind)]
      }),
      groups: beneficiaries.map(beneficiaryFacts),
    }
  })
  return sections.filter(({ facts, groups }) => facts.length || groups?.length)
}

/** Of an application in progress: what the form showed. */
export function recordSections({ apiInsuredDataList1 }: ApplicationRecord, asksRenewal: boolean) {
  const items = apiInsuredDataList1.map((item) => ({ ...item, answer: item.subValue }))
  return sectionsOf(items, ({ hOrw }, own) => hOrw === 'show' && (asksRenewal || !isRenewal(own[0])))
}

/** A saved application doesn't tell what the form showed. What wasn't asked may hold something nevertheless. */
const unasked: ((item: Answered, own: Answered[]) => boolean)[] = [
  function aboutTheApplicantAgain(item, own) {
    const relation = own.find(({ label }) => label === 'relaToAppnt')
    if (item === relation || codeOf(relation?.answer) !== '00') return false
    return !behaves(item, behaviour.alwaysShown)
  },
  function endOfBirthCertificate({ label }, own) {
    const paper = own.find((other) => other.label === 'insuredIdType')?.answer
    return label === 'insuredIdExpDate' && (!paper || paper.includes('出生'))
  },
  function arbitrationWithoutNeed(item, own) {
    const dispute = own.findIndex((other) => behaves(other, behaviour.arbitration))
    const isNext = item.moduleName === policySection && dispute >= 0 && item === own[dispute + 1]
    return isNext && !own[dispute].answer.includes('仲裁')
  },
  function otherWithoutNeed(item, own) {
    if (behaves(item, behaviour.ifOther)) return item.answer === '无'
    const [, person] = /^(appnt|insured)OtherOrigin$/.exec(item.label) ?? []
    const isOther = ({ label, answer }: Answered) => label === `${person}Origin` && isIn(answer, '其它', '其他')
    return Boolean(person) && !own.some(isOther)
  },
]

export function savedSections({ apiInsuredItemList, apiRateComputeVO }: SavedApplication) {
  const { mainRisk, additionalRiskList } = apiRateComputeVO
  const risks = [mainRisk, ...(additionalRiskList ?? []).filter(isTaken)]
  const asksRenewal = risks.some(({ lengthRiskLog }) => lengthRiskLog === 'X')
  const items = apiInsuredItemList.map((item): Answered => ({ ...item, answer: item.defValue ?? '' }))
  return sectionsOf(items, (item, own) => {
    if (isOfBeneficiaries(item)) return true
    if (isRenewal(item) && !asksRenewal) return false
    return item.answer !== '' && !unasked.some((isUnasked) => isUnasked(item, own))
  })
}
