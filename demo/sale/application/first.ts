import type { ServedItem } from '../../../src/domain/application/items.ts'
import { choiceValue, codeOf } from '../../../src/domain/application/values.ts'
import { addDays, todayText } from '../../../src/domain/date.ts'
import { sumMoney } from '../../../src/domain/money.ts'
import { products, type Product } from '../catalogue.ts'
import type { Agent } from '../../data.ts'
import { firstCompany } from '../companies.ts'
import { people } from '../../people.ts'
import { priceProduct } from '../pricing/index.ts'
import { newRow, timeText, type Store } from '../../store.ts'
import { itemsOf } from './items.ts'
import { move } from './report.ts'
import type { Application } from './saved.ts'

/**
 * What the agents have sold before, by insurer: the codes of the order lists, and behind a blank what else there is to
 * an order.
 */
const table = `
  8021   | 0/ | 1/17 seqNo=1 | 1/18 seqNo=0 | 101/19 | 6/99 serialno=7 | 7/0 | 3/7 | 5/5
  8001   | 0/ | 1/17 | 1/18 | 2/2 remark=请补充近两年体检报告 | 6/19 | 3/7 | 5/7
  8004   | 0/ | 101/17 | 6/0 remark=银行卡余额不足 | 7/5 | 3/1
  8005   | 0/ | 1/17 | 1/18 | 6/4 | 7/0 | 3/7
  8018   | 0/ | 1/17 | 1/18 | 6/2 remark=被保险人需要体检 | 100/4 remark=银行卡余额不足 | 7/0 | 3/7
  8043   | 0/ | 1/18 | 6/99 | 7/0
  8091   | 0/ | 1/8091-3 | 1/18 | 1/99 | 1/4 | 101/6 | 127/2 | 3/7
  804703 | 0/ | 101/2 | 1/99 | 1/4 | 7/5 | 5/5 | 8/99 ledgerType=1
  8045   | 0/ | 1/99 | 1/5 | 5/5
  8049   | 0/ | 1/3 | 5/5
  8050   | 1/3 | 5/5
  8064   | 0/ | 1/22
  8016   | 1/99 | 2/5
  8052   | 1/99 | 5/5 ledgerType=3 | 1/99 ledgerType=3
  8054   | 1/99 | 5/5
  8058   | 1/99 | 5/5
  8065   | 5/5
  8066   | 5/5
  8048   | 5/5
  804601 | 5/0 ledgerType=1
  8046   | 5/5 ledgerType=1
  8055   | 5/5 ledgerType=1
  8069   | 5/5 ledgerType=1`

const states: Record<string, Application['state']> = {
  0: 'draft',
  101: 'underwriting',
  7: 'paid',
  3: 'effective',
  5: 'effective',
}

const place = '河北省:130000-石家庄市:130100-长安区:130102'
const occupation = '一般职业:00-机关、团体、企事业单位:0001-内勤人员:000101,1'

const person = (position: number) => people[position % people.length]
const isGrownUp = ({ birthday }: (typeof people)[number]) => birthday < '2000'
const grownUps = people.filter(isGrownUp)

/** The answer of a person to a question about them, by the question's key without the person. */
const personal: Record<string, (person: (typeof people)[number]) => string> = {
  Name: ({ name }) => name,
  IdNo: ({ idNumber }) => idNumber,
  Birthday: ({ birthday }) => birthday,
  IdStartDate: () => '2021-06-30',
  IdExpDate: () => '2041-06-30',
  Mobile: ({ phone }) => phone,
  Address: ({ address }) => address,
  ZipCode: () => '050000',
  Stature: () => '170',
  Weight: () => '62',
  Salary: () => '20',
  Email: () => 'customer@example.com',
}

function answer({ label, defValue, optValue, dataType }: ServedItem, applicant: (typeof people)[number]) {
  const subject = label.replace(/^(appnt|insured)/, '')
  const options: { name: string; label: string }[] = optValue ? JSON.parse(optValue) : []
  if (subject === 'Sex') return choiceValue(options.find(({ name }) => name === applicant.sex)!)
  if (personal[subject]) return personal[subject](applicant)
  if (/AccNo$/i.test(label)) return '6222021001116245702'
  if (defValue) return String(defValue)
  if (options.length) return choiceValue(options[0])
  // The first day on which a policy can begin.
  if (dataType === 4) return addDays(todayText(), 1)
  if (dataType === 7) return place
  return dataType === 5 ? occupation : ''
}

/** A parent applies for a child; anybody else is insured by themselves. */
function answersFor(product: Product, position: number) {
  const items = itemsOf(product)
  const relation = codeOf(String(items.find(({ label }) => label === 'relaToAppnt')?.defValue ?? ''))
  const applicant = grownUps[position % grownUps.length]
  const child = person(people.length - 1 - (position % 2))
  const isOther = relation !== '' && relation !== '00'
  return Object.fromEntries(
    items.map((item) => {
      const isOfInsured = item.moduleName === '被保人信息' && item.label !== 'relaToAppnt'
      if (isOfInsured && !isOther) return [item.label, '']
      return [item.label, answer(item, isOfInsured ? child : applicant)]
    }),
  )
}

/** An application that the product's insurer has accepted. */
export function newApplication(demo: Store, agent: Agent, product: Product): Application {
  const createTime = timeText()
  const dates = { createTime, changeTime: createTime }
  return { ...newRow(demo, agent), state: 'submitted', notice: [], ...contentFor(product, 0), ...dates }
}

/** What was applied for: by a person, or by a company. */
function contentFor(product: Product, position: number) {
  const price = priced(product)
  const content = { productId: product.id, answers: answersFor(product, position), priced: price }
  return product.insOrganCodeId === '8016' ? { ...content, ...firstCompany(price) } : content
}

function priced(product: Product) {
  const reply = priceProduct(product, { productId: product.id }, '')
  if (typeof reply === 'string') throw new Error(`${product.prodName}: ${reply}`)
  const { productRateVO } = reply
  const { mainRisk, computeResult } = productRateVO
  const total = mainRisk.countName?.includes('保费') && sumMoney([computeResult, mainRisk.amount], [mainRisk.premium])
  return { ...productRateVO, productId: product.id, computeResult2: total || false } as Application['priced']
}

function readTable() {
  const orders = table
    .trim()
    .split('\n')
    .flatMap((line) => {
      const [insurer, ...list] = line.split('|').map((cell) => cell.trim())
      const sold = products.filter(({ insOrganCodeId }) => insOrganCodeId === insurer)
      return list.map((order, index) => ({ product: sold[index % sold.length], order }))
    })
  // In steps through the table, so that insurers and states mix as in an agent's week.
  return orders
    .map((_, position) => orders[(position * 31) % orders.length])
    .map(({ product, order }, position) => {
      const [codes, more = ''] = order.split(' ')
      return {
        codes,
        state: states[codes.split('/')[0]] ?? 'submitted',
        ...contentFor(product, position),
        further: more ? Object.fromEntries([more.split('=')]) : undefined,
      }
    })
}

let orders: ReturnType<typeof readTable> | undefined

const hour = 3_600_000

/** Gives every agent orders of all insurers and in all states. */
export function saveFirstApplications(demo: Store) {
  orders ??= readTable()
  const now = Date.now()
  demo.applications = demo.agents.flatMap((agent) =>
    orders!.map(({ codes, ...content }, position) => {
      // Failed debits are repeated on the same day only.
      const age = codes === '100/4' ? 0 : position * 7 * hour
      const time = timeText(new Date(now - age))
      const dates = { createTime: time, changeTime: time }
      const application: Application = { ...newRow(demo, agent), ...structuredClone(content), notice: [], ...dates }
      move(application, codes)
      return application
    }),
  )
  demo.applications.sort((a, b) => b.createTime.localeCompare(a.createTime))
}
