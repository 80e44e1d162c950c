import type { Code } from './codes'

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
