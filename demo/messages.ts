import { randomUUID } from 'node:crypto'
import { Hono } from 'hono'
import { paged, signedIn } from './http.ts'
import type { State } from './state.ts'

export interface Message {
  id: string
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

const texts: Record<string, [title: string, text: string]> = {
  1: ['密码修改提醒', '您的登录密码已超过90天未修改，建议尽快更新。'],
  2: ['保单续期提醒', '客户王芳的重大疾病保险将于7天后交费，应交保费6,430.00元。'],
  3: ['今日拜访计划', '您今天计划拜访2位客户，请提前准备好资料。'],
  4: ['产品培训通知', '周三14:00将在线讲解养老年金新品，欢迎参加。'],
  5: ['客户生日提醒', '客户李建华明天过生日，送上一句祝福吧。'],
}

export function createMessage(messageType: string, time = new Date()): Message {
  const [messageTitle, messageText] = texts[messageType]
  // Swedish writes times as the services do: yyyy-mm-dd hh:mm:ss.
  return { id: randomUUID(), messageType, messageTitle, messageText, createTime: time.toLocaleString('sv') }
}

/** The messages that wait for the agent at the start, the newest first. */
export function firstMessages() {
  const hour = 3_600_000
  return ['4', '2', '5', '3', '1'].map((type, index) =>
    createMessage(type, new Date(Date.now() - (index * 20 + 1) * hour)),
  )
}

export function messageService(demo: State) {
  return new Hono().use(signedIn(demo)).get('/queryAll', (c) => {
    const query = c.req.query()
    return paged(
      demo.messages.filter(({ messageType }) => !query.messageType || messageType === query.messageType),
      query,
    )
  })
}
