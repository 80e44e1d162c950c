import { nameFault } from '../customers/identity'
import type { Bundle, Entry } from './entries'
import { calledByAge, type Person } from './persons'

/* What a proposal book is checked for before it is sent, and what is sent of it. */

export interface Book {
  /** What the agent calls the book; missing until they do. */
  title?: string
}

export interface BookRequest {
  type: '1' | '2' | '3'
  prospectusName: string
  /** The first year's; a comparison has none. */
  premium: string
  prodInsuranceProspectusUserList: object[]
}

/** The first fault counts. */
export type Faults = (string | false)[]

const titleCharacters = '计划书名称只能由汉字、大小英文、下划线、：组成'

export const titleFaults = (title: string, wrongCharacters = titleCharacters): Faults => [
  !title && '请输入计划书名称',
  title.length > 16 && '计划书名称长度不能大于16位',
  !/^[\u4e00-\u9fa5A-Za-z0-9_:：]*$/.test(title) && wrongCharacters,
]

/**
 * The name under which the book is kept, and that the customer reads. Until the agent gives one it follows the customer:
 * their name, or their age where there is none that may stand in a title.
 */
export function bookTitle({ title }: Book, customer: Person, kind: '个人' | '家庭' | '分析') {
  const madeFor = (whose: string) => `${whose}的${kind}保障计划`
  const named = madeFor(customer.name)
  const isFitting = customer.name !== '' && !titleFaults(named).some(Boolean)
  return title ?? (isFitting ? named : madeFor(calledByAge(customer)))
}

/** `whose`: what the message calls the person, such as "被保人". */
export function personFaults({ name }: Person, whose: string, asked = `请输入${whose}姓名`): Faults {
  const fault = name ? nameFault(name) : undefined
  return [!name && asked, fault !== undefined && whose + fault]
}

/** Products without a price. `place` says where one stands, counted from 1. */
export const priceFaults = (bundles: Bundle[], place: (bundle: number, entry: number) => string): Faults =>
  bundles.flatMap(({ entries }, bundle) =>
    entries.map(({ tip }, entry) => tip !== '' && `${place(bundle + 1, entry + 1)}\n\r${tip}`),
  )

/** The products as the last trial left them, without what the app alone knows of them. */
export const productsOf = (entries: Entry[]) =>
  entries.map(({ product }) => ({
    productId: product.id,
    apiRateComputeVO: { ...product, prodName: undefined, insOrganCodeId: undefined, prodSort: undefined },
  }))
