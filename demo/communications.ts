import { Hono } from 'hono'
import { ok, signedIn } from './http.ts'
import { people } from './people.ts'
import { newRow, rowsOf, timeText, type Row, type Store } from './store.ts'

/** What an agent has talked about with a customer, or plans to: a plan has an end. */
export interface Communication extends Row {
  customerName: string
  communicateTime: string
  communicateEndTime?: string
  /** Codes "1" to "6", with commas between them. */
  communicateType: string
  communicateContent: string
}

/** Day from today, first hour, last hour of a plan, customer, types, content. */
const first = [
  [-9, 10, 0, 0, '1', '介绍了新上市的重疾险，客户想先和家人商量。'],
  [-3, 15, 0, 1, '3,4', '梳理了家庭保障，重疾保额不足，医疗险还没有。'],
  [0, 9, 0, 2, '1,3', '电话回访，客户对体检报告中的结节有疑问。'],
  [0, 14, 15, 3, '4,2', '上门讲解教育金计划书，带好利益演示表。'],
  [1, 10, 11, 4, '5', '协助线上投保，提醒客户准备身份证和银行卡。'],
  [6, 16, 17, 5, '6', '陪同客户提交理赔资料。'],
] as const

/** Every agent begins with the same diary. */
export function writeFirstCommunications(demo: Store) {
  const at = (days: number, hour: number) => {
    const time = new Date()
    time.setDate(time.getDate() + days)
    time.setHours(hour, 0, 0, 0)
    return timeText(time).slice(0, 16)
  }
  demo.communications = demo.agents.flatMap((agent) =>
    first.map(([days, from, to, person, communicateType, communicateContent]) => ({
      ...newRow(demo, agent),
      customerName: people[person].name,
      communicateTime: at(days, from),
      communicateEndTime: to ? at(days, to) : '',
      communicateType,
      communicateContent,
    })),
  )
}

export function communications(demo: Store) {
  return (
    new Hono()
      .use(signedIn(demo))

      // A month or a day.
      .get('/queryCommunicate', (c) => {
        const { yearMonthDay = '' } = c.req.query()
        return ok(
          rowsOf(demo.communications, c.var.agent).filter(({ communicateTime }) =>
            communicateTime.startsWith(yearMonthDay),
          ),
        )
      })

      .get('/selectJobCompletion', (c) => {
        const day = c.req.query('yearMonthDay') || timeText().slice(0, 10)
        const isOfDay = (time: string) => time.startsWith(day)
        const records = rowsOf(demo.communications, c.var.agent).filter(
          ({ communicateTime, communicateEndTime }) => !communicateEndTime && isOfDay(communicateTime),
        )
        const shares = rowsOf(demo.shares, c.var.agent).filter(({ time }) => isOfDay(time))
        // Proposal books and WeChat customers are not counted here yet.
        return ok([
          { func_name: 'prospectus', count_num: 0 },
          { func_name: 'wechat', count_num: 0 },
          { func_name: 'trends', count_num: shares.length },
          { func_name: 'record', count_num: records.length },
        ])
      })
  )
}
