import { Hono } from 'hono'
import { sameCode } from '../../src/domain/codes.ts'
import { insureTypes, type Customer as CustomerRecord } from '../../src/domain/customers/customer.ts'
import { addDays, getAge, todayText } from '../../src/domain/date.ts'
import type { Agent } from '../data.ts'
import { families, type Relative } from './families.ts'
import { ok, paged, readJson, refuse, signedIn } from '../http.ts'
import { coversOf, takeOutPolicies } from './policies.ts'
import { findRow, newRow, rowsOf, type Row, type Store } from '../store.ts'

export interface Customer extends Row, CustomerRecord {
  id: string
  /** Counts from the grandparents, who are 0: parents and children are one apart. */
  generation: number
}

/** Every agent begins with the same families. */
export function saveFirstCustomers(demo: Store) {
  for (const agent of demo.agents) {
    for (const family of families()) {
      const familyId = `F${demo.lastId}`
      const relatives = family.map((relative) => ({ ...newRow(demo, agent), familyId, ...recordOf(relative) }))
      const payer = relatives.find(({ generation }) => generation === 1)!
      demo.customers.push(...relatives)
      relatives.forEach((relative, index) => takeOutPolicies(demo, agent, relative, payer, family[index].covers))
    }
  }
}

function recordOf({ name, sex, birthday, idNumber, phone, address, generation, isMarried }: Relative) {
  const age = getAge(birthday)
  const works = age > 21 && age < 61
  return {
    customerName: name,
    customerCertType: '1',
    customerCertNum: idNumber,
    customerSex: sex === '男' ? '1' : '2',
    customerBirthday: `${birthday} 00:00:00`,
    customerPhone: phone || 'null',
    customerHeight: age < 14 ? String(76 + age * 6) : sex === '男' ? '174' : '162',
    customerWeight: age < 14 ? String(10 + age * 3) : sex === '男' ? '72' : '56',
    customerMaritalStatus: isMarried ? '2' : '1',
    customerEducation: works ? '6' : '0',
    customerAddress: address,
    customerWorkAddress: '',
    customerSocialSecurity: 1,
    customerIncomeSource: 1,
    customerIncome: works ? 120_000 + (age % 7) * 20_000 : '',
    customerFamilyIncom: works ? 260_000 : '',
    customerFamilyOut: works ? 150_000 : '',
    generation,
  }
}

const isAdult = ({ customerMaritalStatus }: Customer) => sameCode(customerMaritalStatus, '2')

/** What somebody is to a relative: the code that the member form sends, and the word for it. */
export function relationTo(other: Customer, relative: Customer) {
  const isMale = sameCode(relative.customerSex, '1')
  const relations: Record<number, [code: string, male: string, female: string]> = {
    [-2]: ['5', '祖父', '祖母'],
    [-1]: ['4', '父亲', '母亲'],
    0: isAdult(other) && isAdult(relative) ? ['3', '丈夫', '妻子'] : ['0', '兄弟', '姐妹'],
    1: ['2', '儿子', '女儿'],
    2: ['1', '孙子', '孙女'],
  }
  if (other === relative) return { relation: '', customerFamilyRole: '本人' }
  const [relation, male, female] = relations[relative.generation - other.generation] ?? ['0', '其他', '其他']
  return { relation, customerFamilyRole: isMale ? male : female }
}

/** The family of a customer, who is one of them. */
export const familyOf = (demo: Store, agent: Agent, { familyId }: Customer) =>
  rowsOf(demo.customers, agent).filter((customer) => customer.familyId === familyId)

export const unknownCustomer = () => refuse('客户不存在')

/** What WeChat tells of a customer to whom a visitor is bound. */
function messengerOf(demo: Store, { id }: Customer) {
  const visitor = demo.visitors.find(({ customerId }) => customerId === id)
  if (!visitor) return {}
  const { openId: weixinOpenId, weixinNickname, weixinAvatarPath } = visitor
  return { weixinOpenId, weixinNickname, weixinAvatarPath }
}

/** The agent's book of customers. */
export function customerBook(demo: Store) {
  const find = (agent: Agent, id = '') => findRow(demo.customers, agent, id)
  const withMessenger = (customer: Customer) => ({ ...customer, ...messengerOf(demo, customer) })

  return new Hono()
    .use(signedIn(demo))

    .get('/queryAll', (c) => {
      const { customerName = '', ...paging } = c.req.query()
      const found = rowsOf(demo.customers, c.var.agent).filter((customer) =>
        customer.customerName.includes(customerName),
      )
      return paged(found.map(withMessenger), paging)
    })

    .get('/birthdayRemind', (c) => {
      const today = todayText()
      const days = Array.from({ length: 30 }, (_, index) => addDays(today, index).slice(5))
      const when = ({ customerBirthday = '' }: Customer) => days.indexOf(customerBirthday.slice(5, 10))
      const near = rowsOf(demo.customers, c.var.agent).filter((customer) => when(customer) >= 0)
      return ok(near.sort((a, b) => when(a) - when(b)))
    })

    .get('/detail', (c) => {
      const customer = find(c.var.agent, c.req.query('id'))
      return customer ? ok(customer) : unknownCustomer()
    })

    .get('/selectOne', (c) => {
      const customer = find(c.var.agent, c.req.query('id'))
      if (!customer) return unknownCustomer()
      const covers = coversOf(demo, c.var.agent, customer)
      const insureList = insureTypes.map(({ code: insureType }) => {
        return { insureType, isInsured: covers.some((cover) => cover.insureType === insureType) ? 1 : 0 }
      })
      return ok({ ...withMessenger(customer), insureList })
    })

    .post('/add', async (c) => {
      const record = await readJson<CustomerRecord>(c)
      const row = newRow(demo, c.var.agent)
      demo.customers.unshift({ ...record, ...row, familyId: `F${row.id}`, generation: 1 })
      return ok()
    })

    .post('/update', async (c) => {
      const record = await readJson<CustomerRecord>(c)
      const customer = find(c.var.agent, record.id)
      if (!customer) return unknownCustomer()
      Object.assign(customer, record)
      return ok()
    })

    .get('/delete', (c) => {
      const customer = find(c.var.agent, c.req.query('id'))
      if (!customer) return unknownCustomer()
      demo.customers.splice(demo.customers.indexOf(customer), 1)
      demo.visitors
        .filter(({ customerId }) => customerId === customer.id)
        .forEach((visitor) => (visitor.customerId = ''))
      return ok()
    })
}
