import { Hono } from 'hono'
import { ok, signedIn } from '../http.ts'
import { findRow, rowsOf, timeText, type Store } from '../store.ts'

/** What the agents did and plan, day by day. */
export function diary(demo: Store) {
  return (
    new Hono()
      .use(signedIn(demo))

      // Of a month or of a day.
      .get('/queryCommunicate', (c) => {
        const { agent } = c.var
        const { yearMonthDay = '' } = c.req.query()
        const contacts = rowsOf(demo.contacts, agent).filter(({ communicateTime }) =>
          communicateTime.startsWith(yearMonthDay),
        )
        return ok(
          contacts.map((contact) => {
            return { ...contact, customerName: findRow(demo.customers, agent, contact.customerId)?.customerName }
          }),
        )
      })

      .get('/selectJobCompletion', (c) => {
        const { agent } = c.var
        const day = c.req.query('yearMonthDay') || timeText().slice(0, 10)
        const records = rowsOf(demo.contacts, agent).filter(
          ({ communicateTime, communicateEndTime }) => !communicateEndTime && communicateTime.startsWith(day),
        )
        const isOfDay = ({ createTime }: { createTime: string }) => createTime.startsWith(day)
        const visits = rowsOf(demo.visits, agent).filter(isOfDay)
        return ok([
          { func_name: 'prospectus', count_num: rowsOf(demo.proposals, agent).filter(isOfDay).length },
          { func_name: 'wechat', count_num: new Set(visits.map(({ visitorId }) => visitorId)).size },
          {
            func_name: 'trends',
            count_num: rowsOf(demo.shares, agent).filter(({ time }) => time.startsWith(day)).length,
          },
          { func_name: 'record', count_num: records.length },
        ])
      })
  )
}
