import { agents, firstPassword, type Agent } from './data.ts'
import type { SavedApplication } from './application/saved.ts'
import { firstMessages, type Message } from './messages.ts'
import type { Rule } from './misbehave.ts'
import type { Release } from './version.ts'

/** What the services remember between requests. */
export interface State {
  agents: Agent[]
  /** Passwords by agent code. */
  passwords: Map<string, string>
  /** The signed-in agents by token. */
  tokens: Map<string, Agent>
  /** SMS codes that were sent and not used yet, by phone. */
  codes: Map<string, string>
  /** Every agent's messages, the newest first. */
  messages: Message[]
  /** What agents have saved, the latest first. */
  applications: SavedApplication[]
  /** The version on offer; none: whatever version asks is the newest. */
  release: Release | undefined
  /** Who misbehaves, the latest rule first. */
  rules: Rule[]
}

export function freshState(): State {
  return {
    agents: structuredClone(agents),
    passwords: new Map(agents.map(({ agentCode }) => [agentCode, firstPassword])),
    tokens: new Map(),
    codes: new Map(),
    messages: firstMessages(),
    applications: [],
    release: undefined,
    rules: [],
  }
}
