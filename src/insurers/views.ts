import type { PolicyFacts } from '@/domain/facts/policy'
import type { OrderRequest } from '@/domain/orders/steps'
import type { Query } from '@/page'

/** How a policy is shown that the agency's service for its insurer gives: `<its code>/view.ts`. */
export interface PolicyView<Reply = object> {
  request: OrderRequest
  /** `query`: what the page was opened with. */
  read(reply: Partial<Reply>, query: Query): PolicyFacts | Promise<PolicyFacts>
}

const files = import.meta.glob<PolicyView>(['./*/view.ts', './*View.ts'], { import: 'default' })

/** The pages that show one, by the end of their routes. */
const pages: Record<string, string> = {
  AS: '8054/view',
  FC: '8058/view',
  GR: '8066/view',
  ZA: '8052/view',
  changsheng: '8048/view',
  huagui: '804601/view',
  new: 'usualView',
  YT: 'partnersView',
}

const loaders = Object.fromEntries(
  Object.entries(pages).map(([end, file]) => [`/pages/mine/myOrderDetail_${end}`, files[`./${file}.ts`]]),
)

export const policyViewRoutes = Object.keys(loaders)

export const loadPolicyView = (route: string) => loaders[route]()
