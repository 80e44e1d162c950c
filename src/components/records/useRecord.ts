import type { Envelope, Result } from '@/http'
import { usePagedList } from '@/components/usePagedList'

/** One record that a service gives, as a list that holds it alone: what draws and reloads lists does so with it. */
export function useRecord<Record>(ask: () => Promise<Result<Envelope<Record | null>> | undefined>) {
  return usePagedList<Record>(
    async () => {
      const result = await ask()
      const record = result?.data?.data
      return result && { ...result, data: { ...result.data, data: { list: record ? [record] : [] } } }
    },
    { onlyFirst: true },
  )
}
