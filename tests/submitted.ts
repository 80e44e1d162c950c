import type { Application } from '../demo/sale/application/saved'
import { itemsOf } from '../demo/sale/application/items'
import { products } from '../demo/sale/catalogue'
import { people } from '../demo/people'
import { newRow, timeText, type Store } from '../demo/store'

const [customer] = people

const answers: Record<string, string> = {
  appntName: customer.name,
  appntIdType: '身份证:0',
  appntIdNo: customer.idNumber,
  appntMobile: customer.phone,
  relaToAppnt: '本人:00',
  accType: '建设银行:105',
  bank: '建设银行:105',
  accNo: '6222020000000012345',
  accArea: '河北省:130000-石家庄市:130100',
  payType: '银行转账:1',
}

/** An application that its insurer has accepted, to be paid by card. `other` answers take the place of the usual. */
export function submittedTo(store: Store, insurer: string, other: Record<string, string> = {}) {
  const product = products.find(({ insOrganCodeId }) => insOrganCodeId === insurer)!
  const priced = { computeResult: '1280.50', mainRisk: { riskId: 'main', riskCode: 'R01', riskName: product.prodName } }
  const time = timeText()
  const application: Application = {
    ...newRow(store, store.agents[0]),
    state: 'submitted',
    productId: product.id,
    answers: Object.fromEntries(itemsOf(product).map(({ label }) => [label, { ...answers, ...other }[label] ?? ''])),
    notice: [],
    priced: priced as Application['priced'],
    createTime: time,
    changeTime: time,
  }
  store.applications.unshift(application)
  return application
}
