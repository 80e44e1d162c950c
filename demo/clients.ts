import { Hono } from 'hono'
import type { Client } from '../src/domain/client.ts'
import { ok, readForm, signedIn } from './http.ts'
import { people } from './people.ts'
import type { State } from './state.ts'

const clients: Client[] = people.map(({ name, idNumber, sex, birthday, address }, index) => ({
  clientName: name,
  clientIdType: '0',
  clientCard: idNumber,
  clientGender: sex === '男' ? '0' : '1',
  clientBirthday: birthday,
  clientCardValidity: '2031-06-30',
  clientPhone: `139000010${String(index).padStart(2, '0')}`,
  clientAddress: address,
  clientEmail: `customer${index}@norvane.example`,
}))

/** The customers whom the agents have saved. */
export function savedClients(demo: State) {
  return new Hono().use(signedIn(demo)).post('/likeCarIdByClient', async (c) => {
    const { clientCard = '' } = await readForm(c)
    return ok(clients.filter((client) => client.clientCard?.includes(clientCard)))
  })
}
