import { Hono } from 'hono'
import type { Contact } from '../../src/domain/customers/contact.ts'
import { addDays, todayText } from '../../src/domain/date.ts'
import type { Agent } from '../data.ts'
import { ok, paged, readForm, readJson, refuse, signedIn } from '../http.ts'
import { findRow, newRow, rowsOf, type Row, type Store } from '../store.ts'

/** A plan has an end, a record of what took place has none. */
export type ContactRow = Row & Contact & { customerId: string }

const isPlan = ({ communicateEndTime }: Contact) => Boolean(communicateEndTime)

const done = [
  ['1', '介绍了新上市的医疗险'],
  ['3,4', '梳理了全家已有的保障'],
  ['5', '协助填写投保资料'],
  ['2', '约定下个月再谈养老规划'],
  ['6', '陪同提交住院理赔材料'],
]
const planned = [
  ['2,4', '上门讲解家庭保障方案'],
  ['1,5', '确认续保并办理投保'],
]

/** The agents keep in touch with the parents of each family, with the first of them most of all. */
export function saveFirstContacts(demo: Store) {
  const today = todayText()
  for (const agent of demo.agents) {
    const parents = rowsOf(demo.customers, agent).filter(({ generation }) => generation === 1)
    for (const [index, { id: customerId }] of parents.entries()) {
      const save = ([communicateType, communicateContent]: string[], times: object) => {
        const row = { ...newRow(demo, agent), customerId, communicateTime: '' }
        demo.contacts.push({ ...row, communicateType, communicateContent, ...times })
      }
      for (let past = 0; past < (index ? index % 4 : 13); past++) {
        const communicateTime = `${addDays(today, -3 - index - past * 17)} ${9 + (past % 8)}:30`.replace(' 9', ' 09')
        save(done[(index + past) % done.length], { communicateTime })
      }
      if (index % 3) continue
      const day = addDays(today, index)
      save(planned[index % 2], { communicateTime: `${day} 14:00`, communicateEndTime: `${day} 15:30` })
    }
  }
}

/** What the agents did with their customers, and what they plan. */
export function contactService(demo: Store) {
  const service = new Hono<{ Variables: { agent: Agent } }>().use(signedIn(demo))

  for (const [name, key, isListed] of [
    ['Record', 'recordId', (contact: Contact) => !isPlan(contact)],
    ['Plan', 'planId', isPlan],
  ] as const) {
    const find = (agent: Agent, id = '') => {
      const contact = findRow(demo.contacts, agent, id)
      return contact && isListed(contact) ? contact : undefined
    }
    const unknown = () => refuse('沟通记录不存在')

    service
      .post(`/queryAll${name}`, async (c) => {
        const { customerId, ...paging } = await readForm(c)
        const contacts = rowsOf(demo.contacts, c.var.agent).filter(isListed)
        return paged(
          contacts.filter((contact) => contact.customerId === customerId),
          paging,
        )
      })

      .post(`/detail${name}`, async (c) => {
        const contact = find(c.var.agent, (await readForm(c))[key])
        return contact ? ok(contact) : unknown()
      })

      .post(`/add${name}`, async (c) => {
        const record = await readJson<ContactRow>(c)
        if (!findRow(demo.customers, c.var.agent, record.customerId)) return refuse('客户不存在')
        demo.contacts.unshift({ ...record, ...newRow(demo, c.var.agent) })
        return ok()
      })

      .post(`/update${name}`, async (c) => {
        const record = await readJson<ContactRow>(c)
        const contact = find(c.var.agent, record.id)
        if (!contact) return unknown()
        Object.assign(contact, record)
        return ok()
      })

      .get(`/delete${name}`, (c) => {
        const contact = find(c.var.agent, c.req.query(key))
        if (!contact) return unknown()
        demo.contacts.splice(demo.contacts.indexOf(contact), 1)
        return ok()
      })
  }
  return service
}
