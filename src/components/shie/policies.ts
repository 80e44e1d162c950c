import { usePagedList } from '@/components/usePagedList'
import { carServer, networkTimeout } from '@/config'
import type { Code } from '@/domain/codes'
import { oneAtATime } from '@/domain/timing'
import { http, type Envelope } from '@/http'
import { downloadDocument } from '@/platform/documents'
import { showSuccess, toast } from '@/prompts'

interface Policy {
  /** What it covers. */
  insuranceTip?: string
  policyNo?: string
  /** Its address, without the scheme. */
  epolicyLink: string
}

/** The electronic policies of one car order at a time. */
export function usePolicies() {
  const policies = usePagedList<Policy, { orderId?: Code }, Policy[]>(
    ({ orderId }) =>
      http.get<Envelope<Policy[] | null>>(`${carServer}/shie/api/electricFile/${encodeURIComponent(String(orderId))}`),
    { rows: (policies) => policies, total: () => undefined },
  )
  function load(orderId: Code) {
    policies.clear()
    return policies.start({ orderId })
  }
  return { policies, load }
}

const once = oneAtATime()

/** Keeps a policy on the phone and opens it. */
export const openPolicy = ({ epolicyLink, policyNo = '电子保单' }: Policy) =>
  once(async () => {
    toast('正在下载……', { duration: networkTimeout.download })
    const address = `${new URL(carServer).protocol}//${epolicyLink}`
    const tellWhy = (error: unknown) => console.error('policy', error)
    const open = await downloadDocument(address, `${policyNo.replaceAll('/', '-')}.pdf`).catch(tellWhy)
    if (!open) return toast('文件下载失败')
    await showSuccess('下载成功', 2000)
    await open().catch(tellWhy)
  })()
