import type { AgentPicture } from './agentProfile.ts'
import type { AnalysisRow } from './analyses.ts'
import type { Application } from './application/saved.ts'
import type { Client } from './clients.ts'
import type { CustomerFile } from './customerFiles.ts'
import type { ContactRow } from './contacts.ts'
import type { Customer } from './customers.ts'
import type { Agent } from './data.ts'
import type { IssuedPolicy } from './issuedPolicies.ts'
import type { Feedback } from './feedback.ts'
import type { Message } from './messages.ts'
import type { Rule } from './misbehave.ts'
import type { InsurerLetter } from './problemItems.ts'
import type { Policy } from './policies.ts'
import type { Favourite, Share } from './study.ts'
import type { Proposal } from './proposalBook.ts'
import type { FollowUp } from './renewals.ts'
import type { Release } from './version.ts'
import type { VehicleRow } from './vehicles.ts'
import type { Visit, Visitor } from './visitors.ts'

/** What the services remember between requests. It holds data only, so that it outlives the code that wrote it. */
export interface Store {
  /** One counter serves all tables and is never set back: an id names one row, whenever the app asks for it. */
  lastId: number
  /** Whom the application forms offer. */
  clients: Client[]
  /** The agent's own book, with what it knows of them. */
  customers: Customer[]
  policies: Policy[]
  vehicles: VehicleRow[]
  /** What the agents did with their customers, and what they plan; the newest first. */
  contacts: ContactRow[]
  /** The newest first. */
  analyses: AnalysisRow[]
  customerFiles: CustomerFile[]
  /** Who opened in WeChat what the agent shared, and when; the newest visit first. */
  visitors: Visitor[]
  visits: Visit[]
  /** The newest first. */
  messages: Message[]
  /** The newest first. What else there is to tell of an application, such as an order, is read from its row. */
  applications: Application[]
  /** What insurers ask of customers who have applied. */
  letters: InsurerLetter[]
  favourites: Favourite[]
  shares: Share[]
  agentPictures: AgentPicture[]
  /** The newest first. */
  proposals: Proposal[]
  /** Life policies of earlier years; later ones are applications whose premium is paid. */
  issuedPolicies: IssuedPolicy[]
  followUps: FollowUp[]
  feedback: Feedback[]

  agents: Agent[]
  /** Passwords by agent code. */
  passwords: Map<string, string>
  /** The signed-in agents by token. */
  tokens: Map<string, Agent>
  /** SMS codes that were sent and not used yet, by phone. */
  codes: Map<string, string>
  /** The version on offer; none: whatever version asks is the newest. */
  release: Release | undefined
  /** Who misbehaves, the latest rule first. */
  rules: Rule[]
}

/** A row of a table. Only its agent gets to see it. */
export interface Row {
  id: string
  agentCode: string
}

/** What a new row begins with. */
export const newRow = (store: Store, { agentCode }: Agent): Row => ({ id: String(++store.lastId), agentCode })

export const rowsOf = <T extends Row>(table: T[], { agentCode }: Agent) =>
  table.filter((row) => row.agentCode === agentCode)

export const findRow = <T extends Row>(table: T[], agent: Agent, id: string) =>
  rowsOf(table, agent).find((row) => row.id === id)

/** A time as the tables hold it, yyyy-mm-dd hh:mm:ss. The Swedish write it so. */
export const timeText = (time = new Date()) => time.toLocaleString('sv')
