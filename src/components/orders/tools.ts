import { shallowRef, type Component } from 'vue'
import { sameCode, type Code } from '@/domain/codes'
import type { Order } from '@/domain/orders/order'
import { productAndCustomer } from '@/domain/orders/summary'
import type { OrderRequest, Step, StepOf } from '@/domain/orders/steps'
import { succeeded, type Envelope, type Result } from '@/http'
import { isOnTop, offeredAnywhere } from '@/navigator'
import { toast } from '@/prompts'
import type { Page } from '@/page'
import { productService } from '@/services'

/** What the steps do to the list that they were begun from. */
export interface ListActions {
  /** Shows the orders as they are now, from the first one on; after a while if something is to be read before. */
  reload(delay?: number): void
  /** Has the next reload ask for all orders. */
  clearFilter(): void
}

export type OrderTools = ReturnType<typeof useOrderTools>

/** Does one kind of step with an order. `text` is that of the button. */
export type StepWork<Name extends Step['do']> = (
  tools: OrderTools,
  order: Order,
  step: StepOf<Name>,
  text: string,
) => unknown

/** Some gateways answer in two parts: type 0 is success, and the message is what came of it or why nothing did. */
export interface GatewayReply {
  type: Code
  message: string
}
export const isAccepted = ({ type }: Pick<GatewayReply, 'type'>) => sameCode(type, 0)

const noticeTime = 1500

/** What the steps of orders have in common. */
export function useOrderTools(page: Page, list: ListActions) {
  /** What lies over the list until the agent closes it: a component, which gets these tools besides its `props`. */
  const sheet = shallowRef<{ view: Component; props: object }>()
  const open = (view: Component, props: object) => (sheet.value = { view, props })
  const close = () => (sheet.value = undefined)

  const service = productService(page)

  /** Asks before a step, and says which order it is about. */
  async function agrees(text: string, order: Order) {
    const agreed = await page.ask({ title: '提示', text, about: productAndCustomer(order) })
    if (!agreed) toast('已取消')
    return agreed
  }

  /**
   * Asks a service about an order, with the page covered. Gives nothing when it refuses or doesn't answer, which the
   * agent is told, nor when they have left the page meanwhile.
   */
  async function ask<Data>({ method, path, idName = 'insuredId' }: OrderRequest, { id }: Order) {
    const send = method === 'get' ? service.get : service.form
    const reply = await send<Data>(path, { [idName]: id })
    return isOnTop(page) ? reply : undefined
  }

  /** Asks for what a step can't do without. The agent is told, too, when a service has nothing to give. */
  async function fetchFrom<Data>(request: OrderRequest, order: Order) {
    const reply = await ask<Data | undefined>(request, order)
    if (reply && !reply.data) toast('保险公司暂未返回信息，请稍后再试')
    return reply?.data || undefined
  }

  /**
   * Has a service change an order. `read` gives what to say to its success, or nothing if it was none. The list follows,
   * also when no reply came: the order may have changed.
   */
  async function change<Data>(call: Promise<Result<Envelope<Data>> | undefined>, read: (data?: Data) => string | void) {
    let isLost = false
    call.catch(() => (isLost = true))
    const reply = await page.during(succeeded(call))
    const success = reply && read(reply.data)
    if (success) toast(success)
    if (success || isLost) {
      if (isOnTop(page)) list.reload(noticeTime)
      // Who has left the list may have opened it again.
      else offeredAnywhere<ListActions['reload']>('reloadOrders').forEach((reload) => reload())
    }
    return Boolean(success)
  }

  return { page, list, sheet, open, close, agrees, ask, fetchFrom, change }
}
