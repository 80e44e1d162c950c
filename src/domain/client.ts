import { namedCodes, type Code } from './codes'

export const clientIdTypes = namedCodes(
  '0 身份证 | 1 护照 | 4 户口本 | 6 港澳居民来往内地通行证 | T 台湾居民来往大陆通行证',
)
export const clientSexes = namedCodes('0 男 | 1 女')

/** A customer whom the agent has saved. */
export interface Client {
  id?: string
  clientName: string
  clientIdType?: Code
  /** The id number. */
  clientCard?: string
  clientGender?: Code
  clientBirthday?: string
  /** Until when the id is valid. */
  clientCardValidity?: string
  clientPhone?: string
  clientAddress?: string
  clientEmail?: string
  clientRemark?: string
}
