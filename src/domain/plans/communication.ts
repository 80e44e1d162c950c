import { typesIn, type Contact } from '../customers/contact'
import { withoutTime } from '../date'
import { fact } from '../facts/fact'

/** What an agent has done with a customer, or plans to, as the work plan tells it. */
export interface Communication extends Partial<Contact> {
  customerName?: string
}

/** Its day, "yyyy-mm-dd"; "" without a time. */
export const dayOf = ({ communicateTime }: Communication) => withoutTime(communicateTime)

export function communicationFacts(entry: Communication) {
  const { customerName, communicateTime = '', communicateEndTime, communicateType, communicateContent } = entry
  const types = typesIn(communicateType).map(({ name }) => name)
  return [
    fact('客户', customerName),
    fact('沟通时间', communicateEndTime ? `${communicateTime}至${communicateEndTime}` : communicateTime),
    fact('沟通项目', types.join('、')),
    fact('沟通内容', communicateContent),
  ]
}
