import { sameCode, type Code } from '../codes'
import { parametersOf } from '../trial/choices'
import { isTaken } from '../trial/panel'
import type { ParameterOption, RiskItem, RiskParameter } from '../trial/product'
import type { Storage } from './form'
import type { ApplicationRecord } from './record'

/* Some insurers have a say before an application leaves the form. */

/** What a step needs of the page around it. */
export interface StepTools {
  storage: Storage
  /** Covers the page while it waits. Rejects when no reply comes; gives nothing when the sign-in has ended. */
  post(path: string, body: Record<string, unknown>, asForm?: boolean): Promise<Reply | undefined>
  ask(question: { title: string; text: string; buttons: [no: string, yes: string] }): Promise<boolean>
  tell(text: string): void
  notice(text: string): void
}

interface Reply {
  code: Code
  message?: string
  // eslint-disable-next-line @typescript-eslint/no-explicit-any -- each step knows what it asked for
  data: any
}

/** Gives the page to open: `next`, if the insurer has nothing else in mind, or none when the form stays. */
type InsurerStep = (record: ApplicationRecord, next: string, tools: StepTools) => Promise<string | undefined | void>

const chosenAt = ({ optionList, selectIndex = 0 }: RiskParameter) => optionList[selectIndex]
const shortName = ({ name, nameContent }: ParameterOption) => nameContent ?? name.split('-')[1] ?? name

function riskDetail({ riskCode, riskName, amount, premium, ...risk }: RiskItem, mainRiskCode: string) {
  const parameters = parametersOf({ riskCode, riskName, ...risk }).filter(chosenAt)
  const payPeriod = parameters.find(({ name }) => name === '缴费期间')
  return {
    riskCode,
    mainRiskCode,
    riskName,
    amount,
    prem: premium,
    payEndYear: payPeriod ? shortName(chosenAt(payPeriod)).replace('年', '') : '',
    optionsMap: Object.fromEntries(parameters.map(chosenAt).map(({ id, name }) => [id, name])),
  }
}

function onlineTrialRequest({ productId, apiInsuredDataList1, apiRateComputeVO }: ApplicationRecord) {
  const { mainRisk, additionalRiskList = [] } = apiRateComputeVO
  const risks = [mainRisk!, ...additionalRiskList.filter(isTaken)]
  return {
    apiInsuredDataList: apiInsuredDataList1,
    riskDetailList: risks.map((risk) => riskDetail(risk, mainRisk!.riskCode)),
    productId,
  }
}

/** The insurer tries the application, and may have a question for the agent. */
const onlineTrial: InsurerStep = async (record, next, { storage, post, ask, tell, notice }) => {
  storage.remove('xintaiSelfFlag')
  const request = post('/xinTai/onlineTryCompute', onlineTrialRequest(record))
  const reply = await request.catch(() => notice('在线试算报错'))
  if (!reply) return
  if (!sameCode(reply.code, 200)) return tell(`在线试算失败，暂时无法投保!${reply.message ?? ''}`)

  const { Flag, Desc, Msg } = reply.data
  if (!sameCode(Flag, 1)) return tell(Desc)
  if (Msg?.DRAgentRelated === 'Y') {
    const isRelated = await ask({ title: '信息', text: Msg.DRAgentRelatedQuestion, buttons: ['否', '是'] })
    storage.set('xintaiSelfFlag', isRelated ? 'Y' : 'N')
  }
  return next
}

const signers = ['appntName', 'insuredName', 'relaToAppnt', 'appntIdNo', 'insuredIdNo']
/** What an earlier signature left. */
const signatureKeys = [
  ...['signUrlAX', 'appntUrlAX', 'insuredUrlAX', 'appntShareUrl', 'insuredShareUrl'],
  ...['appntShearAX', 'insuredShearAX', 'AXappentStr', 'AXinsuredStr'],
]

/** Applicant and insured sign on pages of the insurer before the application is reviewed. */
const remoteSignature: InsurerStep = async ({ apiInsuredDataList1 }, _next, { storage, post, notice }) => {
  const valueOf = (key: string) => apiInsuredDataList1.find(({ label }) => label === key)?.dataLabel ?? ''
  const request = post('/api/insured/signature', Object.fromEntries(signers.map((key) => [key, valueOf(key)])), true)
  const reply = await request.catch(() => {})
  if (!reply) return
  if (!sameCode(reply.code, 200)) return notice(reply.message ?? '')

  const { appntUrl, appntShareUrl, insuredUrl, insuredShareUrl } = reply.data
  signatureKeys.forEach((key) => storage.remove(key))
  storage.set('appntUrlAX', appntUrl)
  storage.set('appntShareUrl', appntShareUrl)
  if (insuredUrl) {
    storage.set('insuredUrlAX', insuredUrl)
    storage.set('insuredShareUrl', insuredShareUrl)
  }
  storage.set('AXsignType', '0')
  return '/pages/index/signViewAXTB'
}

const steps: Record<string, InsurerStep> = { 8004: onlineTrial, 804703: remoteSignature }

/** The page to open once the insurer of the application has had its say. */
export const passInsurer = (insurer: Code, record: ApplicationRecord, next: string, tools: StepTools) =>
  steps[String(insurer)]?.(record, next, tools) ?? Promise.resolve(next)
