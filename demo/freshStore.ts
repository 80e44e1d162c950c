import { saveFirstApplications } from './application/first.ts'
import { saveFirstClients } from './clients.ts'
import { saveFirstContacts } from './contacts.ts'
import { saveFirstCustomers } from './customers.ts'
import { agents, firstPassword } from './data.ts'
import { issueFirstPolicies } from './issuedPolicies.ts'
import { sendFirstMessages } from './messages.ts'
import { sendFirstLetters } from './problemItems.ts'
import { saveFirstProposals } from './proposalBook.ts'
import { noteFirstFollowUps } from './renewals.ts'
import type { Store } from './store.ts'
import { saveFirstVehicles } from './vehicles.ts'
import { recordFirstVisits } from './visitors.ts'

/** What the services begin with. */
export function freshStore(lastId = 1000): Store {
  const store: Store = {
    lastId,
    clients: [],
    customers: [],
    policies: [],
    vehicles: [],
    contacts: [],
    analyses: [],
    customerFiles: [],
    visitors: [],
    visits: [],
    messages: [],
    applications: [],
    letters: [],
    favourites: [],
    shares: [],
    agentPictures: [],
    proposals: [],
    issuedPolicies: [],
    followUps: [],
    feedback: [],
    agents: structuredClone(agents),
    passwords: new Map(agents.map(({ agentCode }) => [agentCode, firstPassword])),
    tokens: new Map(),
    codes: new Map(),
    release: undefined,
    rules: [],
  }
  saveFirstClients(store)
  saveFirstCustomers(store)
  saveFirstApplications(store)
  saveFirstVehicles(store)
  saveFirstContacts(store)
  saveFirstProposals(store)
  recordFirstVisits(store)
  sendFirstMessages(store)
  sendFirstLetters(store)
  issueFirstPolicies(store)
  noteFirstFollowUps(store)
  return store
}
