import type { CarChannel } from '.'

export default { web: 'agency' } satisfies Partial<CarChannel>
