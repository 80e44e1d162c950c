import type { CarChannel } from '.'

export default {
  web: 'agency',
  async payPolicy(_, { id: policyId, form, openWeb }) {
    const reply = await form<string>('/huahai/payPolicy', { policyId })
    if (reply) openWeb(reply.data)
  },
} satisfies Partial<CarChannel>
