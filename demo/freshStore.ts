import { saveFirstApplications } from './sale/application/first.ts'
import { saveFirstClients } from './customers/clients.ts'
import { offerFirstCars } from './cars/direct/first.ts'
import { quoteFirstCars } from './cars/firstOrders.ts'
import { saveFirstContacts } from './customers/contacts.ts'
import { saveFirstCustomers } from './customers/customers.ts'
import { issueFirstPolicies } from './agency/issuedPolicies.ts'
import { sendFirstMessages } from './agency/messages.ts'
import { sendFirstLetters } from './sale/problemItems.ts'
import { saveFirstProposals } from './agency/proposalBook.ts'
import { noteFirstFollowUps } from './agency/renewals.ts'
import { emptyStore } from './store.ts'
import { saveFirstVehicles } from './customers/vehicles.ts'
import { recordFirstVisits } from './customers/visitors.ts'

/** What the services begin with. */
export function freshStore(lastId = 1000) {
  const store = emptyStore(lastId)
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
  quoteFirstCars(store)
  offerFirstCars(store)
  return store
}
