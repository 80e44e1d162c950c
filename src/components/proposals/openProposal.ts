import { navigateTo } from '@/navigator'

/** Shows a proposal book as the customer will see it. The service's record goes to the viewer as it came. */
export const openProposal = (record: object) =>
  navigateTo('/pages/product/createdPlan', { obj: encodeURIComponent(JSON.stringify(record)) })
