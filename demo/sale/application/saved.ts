import type { NoticeAnswer } from '../../../src/domain/application/form.ts'
import type { ServedItem } from '../../../src/domain/application/items.ts'
import type { ApplicationRecord } from '../../../src/domain/application/record.ts'
import { codeOf } from '../../../src/domain/application/values.ts'
import type { Agent } from '../../data.ts'
import type { Debit } from '../cardPayments.ts'
import type { Product } from '../catalogue.ts'
import type { CompanyRecord } from '../companies.ts'
import type { SentForm } from '../policyViews.ts'
import { idOf } from '../pricing/ids.ts'
import { productDetail } from '../pricing/index.ts'
import { newRow, rowsOf, timeText, type Row, type Store } from '../../store.ts'
import { itemsOf } from './items.ts'
import type { Report } from './report.ts'

export interface Application extends Row {
  /** How far it has come: `draft` until the insurer takes it. */
  state: 'draft' | 'underwriting' | 'submitted' | 'signed' | 'paid' | 'effective'
  /** What the insurer answered last. */
  verdict?: string
  /** What the card gateways know of it. */
  debit?: Debit
  /** What the insurer said of it, if that isn't what follows from its state. */
  report?: Report
  /** What single insurers add to its row in the order lists. */
  further?: Record<string, string>
  /** The staff of a company that has applied. */
  company?: CompanyRecord
  productId: string
  /** What the form was answered, by the keys of its questions. */
  answers: Record<string, string>
  notice: NoticeAnswer[]
  /** What the form of its own has sent, if the product has one. */
  sent?: SentForm
  /** The choices with their premiums. */
  priced: ApplicationRecord['apiRateComputeVO']
  /** Its documents, by what they show. */
  photos?: Record<string, Photo>
  createTime: string
  changeTime: string
}

interface Photo {
  content: Uint8Array
  contentType: string
  imgInfo: string
}

/** What an agent's record says of an application. */
export function readRecord(record: ApplicationRecord, product: Product) {
  const given = new Map(record.apiInsuredDataList.map(({ itemId, dataLabel }) => [itemId, dataLabel]))
  return {
    productId: product.id,
    answers: Object.fromEntries(itemsOf(product).map(({ id, label }) => [label, given.get(String(id)) ?? ''])),
    notice: record.apiHealthNoticeVoList,
    priced: record.apiRateComputeVO,
  }
}

/** Puts what a product's own form has sent where the order lists find it. */
export function saveSent(demo: Store, agent: Agent, content: Pick<Application, 'productId' | 'answers' | 'priced'>) {
  const createTime = timeText()
  const dates = { createTime, changeTime: createTime }
  const application: Application = { ...newRow(demo, agent), state: 'submitted', ...content, notice: [], ...dates }
  demo.applications.unshift(application)
  return application
}

/** The number that the insurer gives it. */
export const numberOf = ({ id, createTime }: Application) =>
  `T${createTime.slice(0, 10).replaceAll('-', '')}${id.padStart(6, '0')}`

/** The number of the policy that it becomes. */
export const policyNumber = ({ id }: Row) => `P${20_240_000 + Number(id)}`

export const isPaid = ({ state }: Application) => state === 'paid' || state === 'effective'

/** What the agent has sold to persons. */
export const soldToPersons = (demo: Store, agent: Agent) =>
  rowsOf(demo.applications, agent).filter((application) => isPaid(application) && !application.company)

/** Who applies, and for whom. */
export function namesOf({ answers }: Application) {
  const isApplicant = codeOf(answers.relaToAppnt) === '00'
  return { applicant: answers.appntName, insured: isApplicant ? answers.appntName : answers.insuredName }
}

/** Where the agent enters the premium, the price is what it buys, and the premium stands beside it. */
export const premiumOf = ({ priced }: Application) => priced.computeResult2 || priced.computeResult

/** The application with its product's form, for the app to go on with. */
export function reopen(application: Application, product: Product, site: string) {
  const { id, productId, answers, notice, priced, createTime } = application
  const { productType, clientData, outerLink = '', healthType, isShowAmount } = productDetail(product, site)
  const answered = (item: ServedItem) => {
    const itemId = String(item.id)
    return { ...item, itemId, dataId: idOf(id, itemId), defValue: answers[item.label] }
  }
  return {
    id,
    productId,
    productType,
    organCode: product.insOrganCodeId,
    makeDate: createTime,
    clientData,
    outerLink,
    healthType,
    isShowAmount,
    apiRateComputeVO: priced,
    apiHealthNoticeVoList: notice,
    apiInsuredItemList: itemsOf(product).map(answered),
    apiProdInsuredClientList: Object.entries(application.photos ?? {}).map(([clientDataType, { imgInfo }]) => ({
      clientDataType,
      clientDataPath: `${site}/photo/${id}/${clientDataType}`,
      imgInfo,
    })),
  }
}
