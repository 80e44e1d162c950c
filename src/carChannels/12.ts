import type { CarChannel } from '.'

export default { web: { address: '/wanjia/getBizContent' } } satisfies Partial<CarChannel>
