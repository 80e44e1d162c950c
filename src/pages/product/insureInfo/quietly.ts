import { sameCode } from '@/domain/codes'
import { RequestFailure, type Envelope, type Result } from '@/http'

/** The data that a service gives; nothing, and no word to the agent, when it gives none. */
export async function quietly<T>(call: Promise<Result<Envelope<T>> | void>) {
  try {
    const result = await call
    if (sameCode(result?.data?.code, 200)) return result!.data.data
  } catch (error) {
    if (!(error instanceof RequestFailure)) throw error
  }
}
