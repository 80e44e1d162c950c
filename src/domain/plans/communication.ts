import { fact } from '../facts/fact'
import { communicateTypeData } from '../team/personalCodes'

/** What an agent has talked about with a customer, or plans to: only a plan has an end. */
export interface Communication {
  id?: string
  customerName?: string
  communicateTime?: string
  communicateEndTime?: string
  /** Codes with commas between them. */
  communicateType?: string
  communicateContent?: string
}

/** Its day, "yyyy-mm-dd"; "" without a time. */
export const dayOf = ({ communicateTime }: Communication) => (communicateTime ?? '').split(' ')[0]

export function communicateTypeName(codes: string | null | undefined) {
  const chosen = (codes ?? '').split(',').map((code) => code.trim())
  return communicateTypeData
    .filter(({ key }) => chosen.includes(key))
    .map(({ value }) => value)
    .join('、')
}

export function communicationFacts(entry: Communication) {
  const { customerName, communicateTime = '', communicateEndTime, communicateType, communicateContent } = entry
  return [
    fact('客户', customerName),
    fact('沟通时间', communicateEndTime ? `${communicateTime}至${communicateEndTime}` : communicateTime),
    fact('沟通项目', communicateTypeName(communicateType)),
    fact('沟通内容', communicateContent),
  ]
}
