import { accountServer, carServer, customerServer, productServer } from './config'
import { formBody, http, succeeded, type Envelope, type Result } from './http'
import type { Page } from './page'

type Values = Record<string, unknown>
type Refuse = (reason: string) => unknown

/**
 * What a page asks one of the agency's services, covered meanwhile. Gives the reply, or nothing when the service refused
 * or didn't answer, which the agent has been told. A reply comes in any case: whoever leads the agent on looks first
 * whether the page is on top still. `failure` takes the place of the network's own words; `refuse` tells a refusal, if
 * not by a short notice.
 */
const service = (base: string) => (page: Page) => {
  const hear = <T>(call: Promise<Result<Envelope<T>> | undefined>, failure?: string, refuse?: Refuse) =>
    page.during(succeeded(call, failure, refuse))
  return {
    get: <T>(path: string, query?: Values, failure?: string, refuse?: Refuse) =>
      hear(http.get<Envelope<T>>(base + path, query), failure, refuse),
    post: <T>(path: string, body?: Values, failure?: string, refuse?: Refuse) =>
      hear(http.post<Envelope<T>>(base + path, body), failure, refuse),
    form: <T>(path: string, body?: Values, failure?: string, refuse?: Refuse) =>
      hear(http.post<Envelope<T>>(base + path, body, formBody), failure, refuse),
  }
}

export const productService = service(productServer)
export const carService = service(carServer)
export const customerService = service(customerServer)
export const accountService = service(accountServer)
