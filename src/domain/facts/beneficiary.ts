import type { Beneficiary } from '../application/beneficiaries'
import { forLife } from '../application/dates'
import { codeOf, nameOf, pathNames } from '../application/values'
import { fact, type FactGroup } from './fact'

export const dayText = (day = '') => (day === forLife ? '长期' : day)

/** Of the applicant everything is known already. */
export function beneficiaryFacts(entry: Beneficiary): FactGroup {
  const isKnown = codeOf(entry.relaToInsured) === '00'
  const identity = [
    fact('姓名', entry.name),
    fact('性别', nameOf(entry.sex)),
    fact('出生日期', entry.birthday),
    fact('证件类型', nameOf(entry.idType)),
    fact('证件号', entry.idNo),
    fact('证件有效日期', dayText(entry.idExpDate)),
    fact('手机号', entry.phone, 'phone'),
    fact('邮政编码', entry.zipCode),
  ]
  const benefit = [
    fact('与被保人关系', nameOf(entry.relaToInsured)),
    fact('受益比例', `${entry.lot ?? ''}%`),
    fact('受益顺序', entry.grede),
  ]
  const circumstances = [
    fact('受益人职业', pathNames(entry.enrichJob ?? '')),
    fact('国籍', nameOf(entry.nationality)),
    fact('联系地址', pathNames(entry.contactAddress ?? '')),
    fact('详细地址', entry.area),
  ]
  return {
    title: `第${entry.grede ?? ''}受益人`,
    facts: isKnown ? benefit : [...identity, ...benefit, ...circumstances],
  }
}
