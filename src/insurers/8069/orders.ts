import type { InsurerOrders } from '@/insurers/orders'

export default { neverIssued: true } satisfies InsurerOrders
