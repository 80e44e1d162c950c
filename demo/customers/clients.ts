import { Hono } from 'hono'
import type { Client as ClientRecord } from '../../src/domain/client.ts'
import { addDays, todayText } from '../../src/domain/date.ts'
import { ok, readForm, readJson, refuse, signedIn } from '../http.ts'
import { policiesOf } from '../agency/issuedPolicies.ts'
import { people } from '../people.ts'
import { findRow, newRow, rowsOf, type Row, type Store } from '../store.ts'

export type Client = ClientRecord & Row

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

/** The last character before each letter's own ones, in the order of their sounds. */
const letters = [...'ABCDEFGHJKLMNOPQRSTWXYZ']
const firstOfLetter = [...'阿八嚓哒妸发旮哈讥咔垃妈拏噢妑七呥扨它穵夕丫帀']
const bySound = new Intl.Collator('zh-CN-u-co-pinyin')

const firstLetter = (name: string) =>
  letters[firstOfLetter.findLastIndex((first) => bySound.compare(first, name) <= 0)] ?? '#'

const hasBirthdaySoon = ({ clientBirthday = '' }: Client) => {
  const days = Array.from({ length: 30 }, (_, later) => addDays(todayText(), later).slice(5))
  return days.includes(clientBirthday.slice(5))
}

const unknown = () => refuse('客户不存在')

/** The client book: whom the application forms offer. */
export function clientBook(demo: Store) {
  return (
    new Hono()
      .use(signedIn(demo))

      .post('/likeCarIdByClient', async (c) => {
        const { clientCard = '' } = await readForm(c)
        return ok(rowsOf(demo.clients, c.var.agent).filter((client) => client.clientCard?.includes(clientCard)))
      })

      .post('/selectClientName', async (c) => {
        const { clientName, clientStatus } = await readJson(c)
        const holders = policiesOf(demo, c.var.agent).map(({ applicant }) => applicant.idNumber)
        const isMeant: Record<string, (client: Client) => boolean> = {
          0: hasBirthdaySoon,
          1: ({ clientCard }) => holders.includes(clientCard ?? ''),
          2: () => true,
        }
        const found = rowsOf(demo.clients, c.var.agent)
          .filter((client) => client.clientName.includes(clientName) && isMeant[clientStatus](client))
          .sort((a, b) => bySound.compare(a.clientName, b.clientName))
        const groups = [...letters, '#'].map((letter) => ({
          firstLetter: letter,
          apiInsuredClientInfos: found.filter(({ clientName }) => firstLetter(clientName) === letter),
        }))
        return ok(groups.filter(({ apiInsuredClientInfos: clients }) => clients.length))
      })

      .post('/clientDetail', async (c) => {
        const client = findRow(demo.clients, c.var.agent, (await readForm(c)).clientId)
        return client ? ok(client) : unknown()
      })

      // Changes as well.
      .post('/clientAdd', async (c) => {
        const { id, ...content } = await readJson<ClientRecord>(c)
        const client = id ? findRow(demo.clients, c.var.agent, id) : newRow(demo, c.var.agent)
        if (!client) return unknown()
        if (!id) demo.clients.push(client as Client)
        Object.assign(client, content)
        return ok()
      })
  )
}
