import { readable, type Underwriter } from '@/domain/directCars/underwriting'
import type { Page } from '@/page'
import { carService } from '@/services'

/** The car service, as a page asks it to underwrite: its refusals are long, and have to be read. */
export function underwriterOf(page: Page): Underwriter {
  const refuse = (reason: string) => page.tell(readable(reason))
  return {
    get: (path, query) => carService(page).get(path, query, undefined, refuse),
    post: (path, body) => carService(page).post(path, body, undefined, refuse),
  }
}
