import { Hono } from 'hono'
import type { Client as ClientRecord } from '../src/domain/client.ts'
import { ok, readForm, signedIn } from './http.ts'
import { people } from './people.ts'
import { newRow, rowsOf, type Row, type Store } from './store.ts'

export type Client = Row & ClientRecord

/** Every agent begins with the same people. */
export function saveFirstClients(demo: Store) {
  demo.clients = demo.agents.flatMap((agent) =>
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

/** The client book: whom the application forms offer. */
export function clientBook(demo: Store) {
  return new Hono().use(signedIn(demo)).post('/likeCarIdByClient', async (c) => {
    const { clientCard = '' } = await readForm(c)
    return ok(rowsOf(demo.clients, c.var.agent).filter((client) => client.clientCard?.includes(clientCard)))
  })
}
