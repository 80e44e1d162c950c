import type { AgentPicture } from './agency/agentProfile.ts'
import type { DirectOffer } from './cars/direct/offers.ts'
import type { CarQuote } from './cars/quoted.ts'
import type { AnalysisRow } from './customers/analyses.ts'
import type { Application } from './sale/application/saved.ts'
import type { Client } from './customers/clients.ts'
import type { CustomerFile } from './customers/customerFiles.ts'
import type { ContactRow } from './customers/contacts.ts'
import type { Customer } from './customers/customers.ts'
import { agents, firstPassword, type Agent } from './data.ts'
import type { IssuedPolicy } from './agency/issuedPolicies.ts'
import type { Feedback } from './agency/feedback.ts'
import type { Message } from './agency/messages.ts'
import type { Rule } from './misbehave.ts'
import type { InsurerLetter } from './sale/problemItems.ts'
import type { Policy } from './customers/policies.ts'
import type { Favourite, Share } from './agency/study.ts'
import type { Proposal } from './agency/proposalBook.ts'
import type { FollowUp } from './agency/renewals.ts'
import type { Release } from './agency/version.ts'
import type { VehicleRow } from './customers/vehicles.ts'
import type { Visit, Visitor } from './customers/visitors.ts'

/** What the services remember between requests. It holds data only, so that it outlives the code that wrote it. */
export const emptyStore = (lastId: number) => ({
  /** One counter serves all tables and is never set back: an id names one row, whenever the app asks for it. */
  lastId,
  /** Whom the application forms offer. */
  clients: [] as Client[],
  /** The agent's own book, with what it knows of them. */
  customers: [] as Customer[],
  policies: [] as Policy[],
  vehicles: [] as VehicleRow[],
  /** What the agents did with their customers, and what they plan; the newest first. */
  contacts: [] as ContactRow[],
  /** The newest first. */
  analyses: [] as AnalysisRow[],
  customerFiles: [] as CustomerFile[],
  /** Who opened in WeChat what the agent shared, and when; the newest visit first. */
  visitors: [] as Visitor[],
  visits: [] as Visit[],
  /** The newest first. */
  messages: [] as Message[],
  /** The newest first. What else there is to tell of an application, such as an order, is read from its row. */
  applications: [] as Application[],
  /** What insurers ask of customers who have applied. */
  letters: [] as InsurerLetter[],
  /** What the car platform has quoted, and what became of it; the newest first. */
  carQuotes: [] as CarQuote[],
  /** What single insurers have quoted directly, and what became of it; the newest first. */
  directOffers: [] as DirectOffer[],
  favourites: [] as Favourite[],
  shares: [] as Share[],
  agentPictures: [] as AgentPicture[],
  /** The newest first. */
  proposals: [] as Proposal[],
  /** Life policies of earlier years; later ones are applications whose premium is paid. */
  issuedPolicies: [] as IssuedPolicy[],
  followUps: [] as FollowUp[],
  feedback: [] as Feedback[],

  agents: structuredClone(agents),
  /** Passwords by agent code. */
  passwords: new Map(agents.map(({ agentCode }) => [agentCode, firstPassword])),
  /** The signed-in agents by token. */
  tokens: new Map<string, Agent>(),
  /** SMS codes that were sent and not used yet, by phone. */
  codes: new Map<string, string>(),
  /** The version on offer; none: whatever version asks is the newest. */
  release: undefined as Release | undefined,
  /** Who misbehaves, the latest rule first. */
  rules: [] as Rule[],
})

export type Store = ReturnType<typeof emptyStore>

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

export const hoursAgo = (hours: number) => timeText(new Date(Date.now() - hours * 3_600_000))
