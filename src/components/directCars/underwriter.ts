import { useUnderWay } from '@/components/underWay'
import { carServer } from '@/config'
import { readable, type Underwriter } from '@/domain/directCars/underwriting'
import { http, succeeded, unrepeated, type Envelope, type Result } from '@/http'
import type { Page } from '@/page'

/**
 * The car service, as a page asks it to underwrite: that can make a policy. Its refusals are long, and have to be read.
 */
export function useUnderwriter(page: Page): Underwriter {
  // Whoever left unawares would have the same offer underwritten once more.
  const text = '正在核保。离开后，请稍后在报价记录或出单记录中查看结果。'
  const { guard } = useUnderWay(page, { text })
  const refuse = (reason: string) => page.tell(readable(reason))
  const hear = <T>(call: Promise<Result<Envelope<T>> | undefined>) =>
    guard(() => page.during(succeeded(call, undefined, refuse)))
  return {
    get: (path, query) => hear(http.get(carServer + path, query, unrepeated)),
    post: (path, body) => hear(http.post(carServer + path, body, unrepeated)),
  }
}
