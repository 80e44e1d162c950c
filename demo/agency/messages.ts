import { Hono } from 'hono'
import { paged, signedIn } from '../http.ts'
import { people } from '../people.ts'
import { newRow, rowsOf, timeText, type Row, type Store } from '../store.ts'

export interface Message extends Row {
  /** One of `messageKinds`. */
  messageType: string
  messageTitle: string
  messageText: string
  createTime: string
}

export const messageKinds = [
  ['1', '系统'],
  ['2', '续期'],
  ['3', '计划'],
  ['4', '通知'],
  ['5', '生日提醒'],
] as const

const [retired] = people

const texts: Record<string, [title: string, text: string]> = {
  1: ['密码修改提醒', '您的登录密码已超过90天未修改，建议尽快更新。'],
  2: ['保单续期提醒', `客户${retired.name}的重大疾病保险将于7天后交费，应交保费6,430.00元。`],
  3: ['今日拜访计划', '您今天计划拜访2位客户，请提前准备好资料。'],
  4: ['产品培训通知', '周三14:00将在线讲解养老年金新品，欢迎参加。'],
  5: ['客户生日提醒', '客户赵磊明天过生日，送上一句祝福吧。'],
}

/** Sends every agent a message. */
export function sendMessage(demo: Store, messageType: string, time = new Date()) {
  const [messageTitle, messageText] = texts[messageType]
  const message = { messageType, messageTitle, messageText, createTime: timeText(time) }
  demo.messages.unshift(...demo.agents.map((agent) => ({ ...newRow(demo, agent), ...message })))
}

/** The messages that wait for the agents at the start. */
export function sendFirstMessages(demo: Store) {
  const hour = 3_600_000
  for (const [index, type] of ['1', '3', '5', '2', '4'].entries()) {
    sendMessage(demo, type, new Date(Date.now() - (81 - index * 20) * hour))
  }
}

export function messageService(demo: Store) {
  return new Hono().use(signedIn(demo)).get('/queryAll', (c) => {
    const query = c.req.query()
    return paged(
      rowsOf(demo.messages, c.var.agent).filter(
        ({ messageType }) => !query.messageType || messageType === query.messageType,
      ),
      query,
    )
  })
}
