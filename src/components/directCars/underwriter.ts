import { carServer } from '@/config'
import { readable, type Underwriter } from '@/domain/directCars/underwriting'
import { http, succeeded, unrepeated, type Envelope, type Result } from '@/http'
import type { Page } from '@/page'

/**
 * The car service, as a page asks it to underwrite: that can make a policy. Its refusals are long, and have to be read.
 */
export function underwriterOf(page: Page): Underwriter {
  const refuse = (reason: string) => page.tell(readable(reason))
  const hear = <T>(call: Promise<Result<Envelope<T>> | undefined>) => page.during(succeeded(call, undefined, refuse))
  return {
    get: (path, query) => hear(http.get(carServer + path, query, unrepeated)),
    post: (path, body) => hear(http.post(carServer + path, body, unrepeated)),
  }
}
