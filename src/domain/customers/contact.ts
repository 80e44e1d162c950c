import { namedCodes } from '../codes'

/** Something that the agent has done with a customer, or plans to do: then it has an end as well. */
export interface Contact {
  id: string
  /** The codes of `contactTypes`: "1,3,5". */
  communicateType?: string
  /** "yyyy-mm-dd hh:mm" */
  communicateTime: string
  communicateEndTime?: string
  communicateContent?: string
}

export const contactTypes = namedCodes('1 保险资讯 | 2 制定计划 | 3 风险评估 | 4 需求分析 | 5 协助投保 | 6 理赔服务')

/** The chosen types in the order of the table, whatever stands between their codes. */
export const typesIn = (codes: string | number | undefined) =>
  contactTypes.filter(({ code }) => String(codes ?? '').includes(code))

export const communicateTypeName = (codes: string | number | undefined) =>
  typesIn(codes)
    .map(({ name }) => name)
    .join('&')

export interface ContactForm {
  communicateTime: string
  communicateEndTime: string
  /** The codes of the chosen types. */
  types: string[]
  communicateContent: string
}

const minute = (time: string) => time.slice(0, 'yyyy-mm-dd hh:mm'.length)

export function contactFault(form: ContactForm, isPlan: boolean) {
  const { communicateTime: start, communicateEndTime: end, types } = form
  if (!start) return '请选择沟通时间'
  if (isPlan && !end) return '请选择沟通结束时间'
  if (isPlan && minute(end) <= minute(start)) return '开始时间不能大于等于结束日期'
  if (!types.length) return '请选择沟通项目'
}
