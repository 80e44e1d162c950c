import { networkTimeout } from './config'
import { sameCode } from './domain/codes'
import { readReply } from './domain/json'
import { toast } from './prompts'
import { endSession, session } from './session'
import { storage } from './storage'

export const systemFault = '系统异常，请联系管理员。'
const networkFault = '网络连接失败，请检查网络'

/** What the agency's services answer: `code` 200 is success, anything else a refusal with its reason. */
export interface Envelope<T = unknown> {
  code: number | string
  message?: string
  /** Not every success has any. */
  data?: T
}

export interface Result<Body = Envelope> {
  data: Body
  state: number
  errMsg: string
}

/** No reply came. */
export class RequestFailure extends Error {
  constructor(readonly errMsg: string) {
    super(errMsg)
  }
}

type Values = Record<string, unknown>
interface Options {
  header?: Record<string, string>
  /** In milliseconds, where the usual time is longer than an agent would wait. */
  timeout?: number
  /** "omit" keeps a request off the connections of all others. */
  credentials?: RequestCredentials
  /** The service says nothing where there is nothing. */
  mayBeEmpty?: true
}

/**
 * For what must not happen twice. A browser repeats by itself what breaks off on a connection that has served before:
 * these requests share none.
 */
export const unrepeated = { credentials: 'omit' } as const

export const formBody: Options = { header: { 'Content-type': 'application/x-www-form-urlencoded' } }

function encode(values: Values) {
  const given = Object.entries(values).filter(([, value]) => value !== undefined && value !== null)
  return new URLSearchParams(given.map(([name, value]) => [name, String(value)])).toString()
}

/** A request that bypasses the sign-in: no token, no failure rule. Ends after `timeout` at the latest. */
export async function exchange(address: string, init: RequestInit = {}, timeout = networkTimeout.request) {
  const controller = new AbortController()
  let timer: ReturnType<typeof setTimeout>
  // The phone's own requests can't be aborted: the race ends the waiting there.
  const timedOut = new Promise<never>((_, reject) => {
    timer = setTimeout(() => {
      reject(new RequestFailure('请求超时，请稍后再试'))
      controller.abort()
    }, timeout)
  })
  const replied = fetch(address, { ...init, signal: controller.signal })
    .then(async (reply) => ({ state: reply.status, text: await reply.text() }))
    .catch(() => Promise.reject(new RequestFailure(networkFault)))
  return Promise.race([replied, timedOut]).finally(() => clearTimeout(timer))
}

/** What a service says to a request. Services always say something: an empty success broke off on its way. */
async function serviceReply(...request: Parameters<typeof exchange>) {
  const reply = await exchange(...request)
  if (reply.state === 200 && !reply.text) throw new RequestFailure(networkFault)
  return reply
}

// eslint-disable-next-line @typescript-eslint/no-explicit-any -- each caller knows what it asked for
export function parseBody(text: string): any {
  try {
    return readReply(text)
  } catch {
    return text
  }
}

const currentToken = () => session.token || storage.get('token')

async function request<Body>(address: string, init: RequestInit, options: Options = {}) {
  const { header, timeout, credentials, mayBeEmpty } = options
  const token = currentToken()
  const send = mayBeEmpty ? exchange : serviceReply
  const { state, text } = await send(address, { ...init, credentials, headers: { ...header, token } }, timeout)
  const body = parseBody(text)
  if (body?.code === 500) body.message = systemFault
  // Before the sign-in of this run, a 401 is a refusal like any other.
  if (session.token && token && state === 200 && sameCode(body?.code, 401)) {
    // Of a sign-in that is over already, a late reply says nothing about the one that followed.
    if (token === session.token) await endSession()
    return undefined
  }
  return { data: body as Body, state, errMsg: state === 200 ? '' : systemFault }
}

/**
 * The way to the agency's services. Every reply gives a result, whatever its status; a reply that says that the
 * sign-in it was asked with has ended signs the agent out and gives nothing; no reply is a `RequestFailure`.
 */
export const http = {
  get<Body = Envelope>(address: string, params: Values = {}, options?: Options) {
    const query = encode(params)
    const join = address.includes('?') ? '&' : '?'
    return request<Body>(query ? address + join + query : address, { method: 'GET' }, options)
  },

  post<Body = Envelope>(address: string, body: Values = {}, options: Options = {}) {
    const type = Object.entries(options.header ?? {}).find(([name]) => name.toLowerCase() === 'content-type')
    const form = type?.[1].startsWith('application/x-www-form-urlencoded')
    const header = type ? options.header : { ...options.header, 'Content-type': 'application/json' }
    const init = { method: 'POST', body: form ? encode(body) : JSON.stringify(body) }
    return request<Body>(address, init, { ...options, header })
  },
}

/** Sends one file, in the field that the service reads it from. The reply is the caller's to judge: none signs out. */
export async function upload<Body = Envelope>(
  address: string,
  file: { field: string; path: string },
  fields: Record<string, string> = {},
): Promise<Result<Body>> {
  const content = await (await fetch(file.path)).blob()
  const body = new FormData()
  Object.entries(fields).forEach(([name, value]) => body.append(name, value))
  body.append(file.field, content, content.type.replace('/', '.'))
  const { state, text } = await serviceReply(
    address,
    { method: 'POST', headers: { token: currentToken() }, body },
    networkTimeout.upload,
  )
  return { data: parseBody(text), state, errMsg: state === 200 ? '' : systemFault }
}

/** Why a service refuses, also where it doesn't say. */
export const reasonOf = (reply: { message?: string } | undefined) => reply?.message || systemFault

/** Whether what was sent is surely refused. After a fault of the service it may have been stored all the same. */
export const isRefusal = ({ state, data }: Result) =>
  state === 200 && data?.code !== undefined && !sameCode(data.code, 200) && !sameCode(data.code, 500)

/**
 * The usual end of a call: gives the reply when it is a success; otherwise shows why not and gives nothing.
 * `failure` takes the place of the network's own words; `refuse` tells a refusal, if not by a short notice.
 * Once the agent has signed out, nothing follows from a call of theirs, whoever has signed in since.
 */
export async function succeeded<T>(
  call: Promise<Result<Envelope<T>> | void>,
  failure?: string,
  refuse: (reason: string) => unknown = toast,
) {
  const { token } = session
  const isOver = () => token !== '' && token !== session.token
  try {
    const result = await call
    if (!result || isOver()) return
    if (sameCode(result.data?.code, 200)) return result.data
    refuse(reasonOf(result.data))
  } catch (error) {
    if (!(error instanceof RequestFailure)) throw error
    if (!isOver()) toast(failure ?? error.errMsg)
  }
}

/** The value that a call was made for. A success that lacks it is told as a fault of the service. */
export function wanted<T>(reply: object | undefined, value: T, refuse: (reason: string) => unknown = toast) {
  if (value || value === 0) return value
  if (reply) refuse(systemFault)
}
