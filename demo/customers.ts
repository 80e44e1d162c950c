import { Hono } from 'hono'
import type { Client } from '../src/domain/client.ts'
import { ok, readForm, signedIn } from './http.ts'
import { people } from './people.ts'
import { newRow, rowsOf, type Row, type Store } from './store.ts'

export type Customer = Row & Client

/** Every agent begins with the same people. */
export function saveFirstCustomers(demo: Store) {
  demo.customers = demo.agents.flatMap((agent) =>
    people.map(({ name, idNumber, sex, birthday, address, phone }, index) => ({
      ...newRow(demo, agent),
      clientName: name,
      clientIdType: '0',
      clientCard: idNumber,
      clientGender: sex === '男' ? '0' : '1',
      clientBirthday: birthday,
      clientCardValidity: '2031-06-30',
      clientPhone: phone,
      clientAddress: address,
      clientEmail: `customer${index}@example.com`,
    })),
  )
}

/** The customers whom the agents have saved. */
export function savedCustomers(demo: Store) {
  return new Hono().use(signedIn(demo)).post('/likeCarIdByClient', async (c) => {
    const { clientCard = '' } = await readForm(c)
    return ok(rowsOf(demo.customers, c.var.agent).filter((customer) => customer.clientCard?.includes(clientCard)))
  })
}
