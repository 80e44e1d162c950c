import { Hono } from 'hono'
import type { Store } from '../../store.ts'
import { customers } from './customers.ts'
import { lookups } from './lookups.ts'
import { modelSearches } from './modelSearches.ts'
import { payments } from './payments.ts'
import { policies } from './policies.ts'
import { quoting } from './quoting.ts'
import { records } from './records.ts'
import { underwriting } from './underwriting.ts'

/** The car service's own quotes, offers and policies. */
export function directCars(demo: Store) {
  return new Hono()
    .route('/', lookups(demo))
    .route('/', modelSearches(demo))
    .route('/', quoting(demo))
    .route('/', underwriting(demo))
    .route('/', policies(demo))
    .route('/', payments(demo))
    .route('/', records(demo))
    .route('/', customers(demo))
}
