import type { CarChannel } from '.'

/** 华海 */
export default {
  web: 'agency',
  async payPolicy(_, { id: policyId, form, openWeb }) {
    const address = await form<string>('/huahai/payPolicy', { policyId })
    if (address) openWeb(address)
  },
} satisfies Partial<CarChannel>
