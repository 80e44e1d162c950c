import { unescaped } from '@/domain/addresses'
import { namedCodes, sameCode, type Code } from '@/domain/codes'
import { readReply } from '@/domain/json'
import { birthdayIn, isMansNumber } from '@/domain/idNumber'
import { coverDays, isApplicant, type FormApplication } from '@/domain/productForms/application'
import {
  applicantFilled,
  applicantFormats,
  insuredFilled,
  personsDiffer,
  type Check,
} from '@/domain/productForms/checks'
import { sentAnswers, type Field } from '@/domain/productForms/fields'
import { clientList, type NoticeTools, type Resumption } from '@/domain/productForms/submission'
import type { FormOf } from '.'
import { email, mobile } from './shared/contact'
import { familyHealth, idType, unconcerned } from './shared/familyHealth'
import { idNumber, name, relation } from './shared/identity'
import { versionOf } from './shared/version'

const version = { parameter: '45c26bac7f5c46afbba692d9e62885aa', individual: '8becc4a6eb0b4e9aa7d5b90ed126e616' }

const atLeastTwo: Check = ({ insured }) => (insured.length < 2 ? { text: '家庭版至少投两个被保人' } : undefined)

const told = (idNo: string) => ({ birthday: birthdayIn(idNo), gender: isMansNumber(idNo) ? '1' : '2' })

function bodyOf(application: FormApplication) {
  const { form, product, applicant } = application
  return {
    productId: product.id,
    ...coverDays(application),
    apiZhonganClientList: clientList(application, {
      applicant: { birthday: birthdayIn(applicant.idNo) },
      self({ idType, idNo }, { answers }) {
        const { isInsure } = sentAnswers(form.insured, answers)
        return { idType, isInsure, ...told(idNo), ...unconcerned }
      },
      insured: (_, { answers }) => ({ ...told(answers.idNo), ...unconcerned }),
    }),
  }
}

/** Whom the insurer's underwriting looks at: the insured persons, in their order. */
const checkedPersons = ({ form, applicant, insured }: FormApplication) =>
  insured.map(({ answers }) => {
    const isSelf = isApplicant(form, answers)
    const { name, idNo } = isSelf ? applicant : answers
    return { name, idType: isSelf ? '0' : '1', idNo, ...told(idNo), ...unconcerned }
  })

/** What the underwriting says at once. */
interface Verdict {
  /** 1: the application may go on. */
  status?: Code
  message?: string
  /** Where the insurer wants to know more, and what it calls this check. */
  netSalesUrl?: string
  transRefId?: string
}

/** Has the insurer's underwriting look at the persons to whom something in the notice applies. */
async function concern(application: FormApplication, { choose, post, tell, sale, openNotice }: NoticeTools) {
  const persons = checkedPersons(application)
  const names = persons.map(({ name }) => name)
  const concerned = await choose('请勾选有以上情况的被保人(可多选)', names)
  if (!concerned) return false
  for (const position of concerned) persons[position].healthInfoFlag = '0'
  const reply = await post<Verdict>('/ansheng/inteCheck', { anshengModel: persons })
  if (!reply) return false
  const { status, message, netSalesUrl, transRefId = '' } = reply.data ?? {}
  if (!sameCode(status, 1)) {
    await tell(message || '核保未通过', '提示')
    return false
  }
  if (!netSalesUrl) return true
  sale.AXSunInfo.write(bodyOf(application))
  sale.policyUnderwriteNo.write(transRefId)
  openNotice(netSalesUrl)
  return false
}

/** What the insurer's page says of those who were looked at, by their id numbers; nothing if it can't be read. */
function resultsOf(escaped = '') {
  try {
    const reply = readReply(unescaped(escaped)) as { insuredList?: { certiNo: string; healthInfo: Code }[] } | undefined
    return reply?.insuredList
  } catch {
    return undefined
  }
}

const resume: Resumption = {
  kept: 'AXSunInfo',
  once: true,
  complete(body, { healthInfoResultJson }, sale) {
    const results = resultsOf(healthInfoResultJson)
    if (!results) return
    const clients = body.apiZhonganClientList as Record<string, unknown>[]
    const apiZhonganClientList = clients.map((client) => {
      const result = results.findLast(({ certiNo }) => certiNo === client.idNo)
      if (!result || client.clientType === '0') return client
      // Concerned, but taken.
      const healthInfoFlag = sameCode(result.healthInfo, 1) ? '2' : result.healthInfo
      return { ...client, healthInfoFlag }
    })
    return { ...body, apiZhonganClientList, uwMedicalId: sale.policyUnderwriteNo.read() }
  },
}

const insured: Field[] = [
  relation,
  name,
  idType,
  idNumber(),
  { title: '有无社保', key: 'isInsure', kind: 'choice', options: namedCodes('1 有 | 0 无'), prices: true },
]

/** Medical care of one person or a family, whose health the insurer's underwriting may look into. */
const checkedMedical: FormOf = (product) => {
  const { isForOne } = versionOf(product, version)
  return {
    ...familyHealth,
    cover: { ...familyHealth.cover, from: [1], isUnpadded: true },
    applicant: [name, idType, idNumber(), mobile('手机号码'), email('电子邮箱')],
    insured,
    askedOfApplicant: ['isInsure'],
    ...(isForOne && { most: 1 }),
    parameters: { '1ece9ecafd0645078f64f08478a00d3f': 'isInsure' },
    discounts: ['1', '0.95', '0.9'],
    checks: [applicantFilled, applicantFormats(), insuredFilled, ...(isForOne ? [] : [atLeastTwo]), personsDiffer],
    notice: { concern, resume },
    body: bodyOf,
  }
}
export default checkedMedical
