import type { CarChannel } from '.'

/** 万家 */
export default { web: { address: '/wanjia/getBizContent' } } satisfies Partial<CarChannel>
