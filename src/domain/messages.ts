import { sameCode, type Code } from './codes'

/** What the agency writes to its agents. */
export interface Message {
  id: Code
  /** One of the kinds "1" to "5". */
  messageType: Code
  messageTitle?: string
  createTime?: string
  messageText?: string
}

/** The newest message that was seen of each kind: that of kind "1" stands first. */
export type Seen = (Code | undefined)[]

/**
 * The newest messages of all kinds have been shown, the newest of them first. Gives what has been seen now, and the
 * kinds with a message that hadn't been before.
 */
export function noteShown(messages: Message[], kinds: readonly string[], before: Seen = []) {
  const seen = [...before]
  const fresh = kinds.filter((kind) => {
    const newest = messages.find(({ messageType }) => sameCode(messageType, kind))
    const position = Number(kind) - 1
    if (!newest || sameCode(newest.id, before[position])) return false
    seen[position] = newest.id
    return true
  })
  return { seen, fresh }
}
