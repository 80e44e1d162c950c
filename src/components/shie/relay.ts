import { carServer } from '@/config'
import { sameCode } from '@/domain/codes'
import { http, reasonOf, RequestFailure, type Envelope, type Result } from '@/http'
import type { Page } from '@/page'
import { toast } from '@/prompts'

/** The platform wants a code before it answers: of its own login, of a picture, from a messenger, or the phone's. */
export interface Challenge {
  verificationCodeType: number
  /** Goes back to the platform as it came. */
  [field: string]: unknown
}

type Values = Record<string, unknown>
/** Data or a challenge. */
interface Answer<Data> {
  data?: Data
  challenge?: Challenge
  /** What the platform says to its challenge. */
  message?: string
}

/**
 * What a page asks the car platform, covered meanwhile. Gives nothing when it refused or didn't answer, which the agent has
 * been told. An answer comes in any case: whoever leads the agent on looks first whether the page is on top still.
 * A page that `takesCodes` gets challenges as answers; on all others nobody can meet one, which makes it a refusal.
 */
export function relay(page: Page, { takesCodes = false } = {}) {
  async function hear<Data>(call: Promise<Result<Envelope<Data>> | undefined>): Promise<Answer<Data> | undefined> {
    try {
      const result = await page.during(call)
      if (!result) return
      const { code, data, message } = result.data ?? {}
      if (sameCode(code, 200)) return { data }
      if (takesCodes && sameCode(code, 1000)) return { challenge: data as Challenge, message }
      page.tell(reasonOf(result.data))
    } catch (error) {
      if (!(error instanceof RequestFailure)) throw error
      toast(error.errMsg)
    }
  }
  const address = (path: string) => `${carServer}/shie/api/${path}`
  return {
    get: <Data>(path: string, query?: Values) => hear(http.get<Envelope<Data>>(address(path), query)),
    post: <Data>(path: string, body?: Values) => hear(http.post<Envelope<Data>>(address(path), body)),
  }
}
