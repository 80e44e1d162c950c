import type { Party, QuoteForm } from '@/domain/shie/quoteForm'
import type { DictionaryRow } from '@/domain/shie/settings'
import { organizationLines, partyLines } from './lines'

/** Whom the form asks about. The `type` tells the page that reads photos whose they are; that of the car is 1. */
const parties = [
  { record: 'ownerInfo', type: 2, title: '车主信息', who: '车主' },
  { record: 'applicantInfo', type: 3, title: '投保人', who: '投保人', same: 'sameToCarOwner', sameAs: '同车主' },
  { record: 'insuredInfo', type: 4, title: '被保人', who: '被保人', same: 'sameToApplicant', sameAs: '同投保人' },
] as const

/** A section for each person, which asks nothing of one who is the same as the one before. */
export const sectionsOf = (form: QuoteForm, dictionary: () => DictionaryRow[]) =>
  parties.map((party) => ({
    ...party,
    groups: [
      partyLines(dictionary, party.who),
      // Nobody is asked who answers for the owner.
      ...('same' in party ? [organizationLines(dictionary, party.who)] : []),
    ],
    entry: () => form[party.record] as Party,
    isAsked: () => !('same' in party && form[party.same]),
  }))
