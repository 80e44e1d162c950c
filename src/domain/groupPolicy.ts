import { pathNames } from './application/values'
import { fact, type Fact } from './facts/fact'
import type { Amount } from './money'

/** The product by which companies insure their staff. */
export const groupProduct = '8b8323d7ce6342d98288e6cd1194c9ac'

/** A company's policy. */
export interface GroupPolicy {
  applicant?: Record<string, string | undefined>
  startDate?: string
  insuredList?: StaffEntry[]
}

/** Somebody on the staff. What else the service tells of them goes back to it as it came. */
export interface StaffEntry {
  contactName?: string
  contactCerNo?: string
  planName?: string
  /** With the codes of all its levels. */
  occupation?: string
  premium?: Amount
  amount?: Amount
  [further: string]: unknown
}

/** Stands in the place of what the policy doesn't tell. */
export const filler = '0'

export function applicantFacts({ applicant = {} }: GroupPolicy): Fact[] {
  const { name, certiNo, phone, contactName, contactCerNo } = applicant
  return [
    fact('企业名称', name || filler),
    fact('统一社会信用代码', certiNo || filler),
    fact('手机号码', phone || filler, phone ? 'phone' : undefined),
    fact('联系人姓名', contactName || filler),
    fact('联系人身份证件号', contactCerNo || filler),
  ]
}

const premiumFact = ({ premium }: StaffEntry) => fact('保费', `${premium || 0}元`, 'price')

export const staffFacts = (entry: StaffEntry): Fact[] => [
  fact('方案', entry.planName || filler),
  fact('姓名', entry.contactName || filler),
  fact('身份证件号', entry.contactCerNo || filler),
  fact('职业', pathNames(entry.occupation ?? '')),
  premiumFact(entry),
]
