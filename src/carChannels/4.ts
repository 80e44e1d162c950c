import { namedCodes, sameCode, type Code } from '@/domain/codes'
import { searchByNumber } from '@/domain/directCars/models'
import type { DirectQuote } from '@/domain/directCars/quote'
import { isAt } from '@/domain/directCars/policy'
import { byHand, manualHint, notPassed, noVerdict, stepAfter, type Underwriter } from '@/domain/directCars/underwriting'
import type { CarChannel } from '.'

/** The policy is made first, then underwritten; the applicant pays by what an SMS says. */
async function underwrite({ quoteId: id, carPersonInfo, carRiskInfos }: DirectQuote, { get, post }: Underwriter) {
  const { holderEmail, insuredEmail, ownerEmail } = carPersonInfo
  const { policyType } = carRiskInfos
  const email = holderEmail || insuredEmail || ownerEmail
  const made = await post('/quote/transTempPolicy', { id, netSales1: policyType, netSales2: policyType, email })
  const verdict = made && (await get<{ state: Code; handleText: string }>('/quote/commitUdwrt', { id }))
  if (!verdict) return
  if (!verdict.data) return noVerdict

  const { state, handleText } = verdict.data
  if (sameCode(state, 2)) return { kind: 'tell', title: '人工核保提示', text: handleText || byHand } as const
  if (!sameCode(state, 1))
    return { kind: 'tell', title: '核保提示', text: handleText || notPassed, stays: true } as const
  // It has passed without the SMS, too: there is another one where the policy is paid.
  const sent = await get('/quote/generateSmsCode', { id })
  const text = sent ? '请投保人查收短信' : '核保已通过。投保人如未收到短信，请到出单记录中去支付。'
  return { kind: 'tell', title: '提示', text } as const
}

/** 人保 */
export default {
  licence: { asks: ['licenseType'] },
  models: searchByNumber,
  // No cover for the car itself without road rescue.
  covers: { together: ['051050', '051064'] },
  persons: { asksPolicyType: true },
  older: {
    next: (verdict, { carInfo }) => {
      const picture = `data:image/png;base64,${verdict.payUrl}`
      return stepAfter(verdict, sameCode(carInfo.cityCode, 1) ? undefined : { kind: 'sign', picture }, manualHint)
    },
  },
  underwrite,
  photos: namedCodes(`
    VehicleCertMainPage 行驶证主页
    VehicleCertSecondPage 行驶证副页
    idcard 居民身份证人像面
    idcardemblem 居民身份证国徽面
    PurchaseInvoice 新车购置发票
    prpolcarimg 验车照片
  `),
  keepsPhotos: true,
  payMethods: ['1'],
  asksPaymentCode: true,
  paymentState: '/policy/rbCallBack',
  policySteps: [
    { text: '电子保单', isOffered: (policy) => isAt(policy, '3'), run: (_, { askForMail }) => askForMail() },
  ],
} satisfies Partial<CarChannel>
