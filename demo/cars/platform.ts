import { randomUUID } from 'node:crypto'
import { Hono } from 'hono'
import { ok, readForm, signedIn } from '../http.ts'
import type { Store } from '../store.ts'
import { lookups } from './lookups.ts'
import { nonCarProducts } from './nonCar.ts'
import { orderDetails } from './orderDetail.ts'
import { carOrders } from './orders.ts'
import { paymentCodes, paymentPages } from './payment.ts'
import { carPhotos } from './photos.ts'
import { packagesIn } from './packages.ts'
import { quoting } from './quoting.ts'
import { policyFiles } from './policies.ts'
import { coverKinds, dictionary, insurerConfigs } from './settings.ts'
import { underwriting } from './underwriting.ts'

/** The outside car platform, as the car service relays it. */
export function platform(demo: Store) {
  return new Hono()
    .get('/h5/getPageUrl', (c) => c.text(new URL('/demo/shie/', c.req.url).href))
    .get('/h5/isOpen', signedIn(demo), (c) => c.json(1))
    .get('/api/insuranceSetting', () => ok(insurerConfigs))
    .get('/api/getRiskKindSetting', () => ok(coverKinds))
    .get('/api/commonDicList', () => ok(dictionary))
    .get('/api/comboInfoList/:city', (c) => ok(packagesIn(c.req.param('city'))))
    .route('/api', orderDetails(demo))
    .route('/api', nonCarProducts(demo))
    .route('/api', lookups(demo))
    .route('/api', carOrders(demo))
    .route('/policies', policyFiles(demo))
    .route('/api', quoting(demo))
    .route('/api', carPhotos(demo))
    .route('/api', underwriting(demo))
    .route('/api', paymentCodes(demo))
    .route('/payment', paymentPages(demo))

    .post('/user/syncUser', signedIn(demo), async (c) => {
      const { agentCode } = await readForm(c)
      return agentCode === c.var.agent.agentCode ? c.text(randomUUID()) : c.text('unknown agent', 400)
    })
}
