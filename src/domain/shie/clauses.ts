import { sameCode, type Code } from '../codes'
import { withNulls } from '../json'

/** What insurer and customer agree on beside the terms. The platform gets it back as it came. */
export interface Clause {
  clauseCode: string
  clauseTitle: string
  /** Which insurance it belongs to, in words. */
  insType: string
  /** 1: it is chosen. The platform marks those that it proposes. */
  autoFlag: Code
}

export const isChosen = ({ autoFlag }: Clause) => sameCode(autoFlag, 1)

export const toggle = (clause: Clause) => void (clause.autoFlag = isChosen(clause) ? '0' : '1')

export const submitted = (clauses: Clause[]) => clauses.map((clause) => ({ ...withNulls(clause), checked: true }))

/** One that the agent writes. */
export interface CustomClause extends Clause {
  insTypeValue: string
  clauseType: string
  clauseTypeValue: Code
}

/** What the platform keeps of a clause besides. */
const unsaid = {
  clauseId: '',
  clauseContent: '',
  clauseSerialNo: '',
  remark: '',
  source: '',
  status: '',
  startTime: '',
  endTime: '',
}

export const emptyClause = (): CustomClause => ({
  ...unsaid,
  clauseCode: '',
  clauseTitle: '',
  insType: '',
  insTypeValue: '',
  clauseType: '',
  clauseTypeValue: '',
  autoFlag: 0,
})
