import { payOutside } from '@/components/saleEnd'
import { openSigning } from '@/components/signing'
import { prodSarverIP } from '@/config'
import { sameCode, type Code } from '@/domain/codes'
import { pageOf, type NextStep, type PayService } from '@/domain/submission/reply'
import { $http, formBody, succeeded, type Envelope } from '@/http'
import { isOnTop, navigateTo, reLaunch } from '@/navigator'
import { toast } from '@/prompts'
import type { Page } from '@/page'

const pause = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds))

/** An address, or with another type why there is none. */
interface PayReply {
  type: Code
  message: string
}

/** Leads the agent on from a submitted application. */
export function useNextStep(page: Page, insurer: Code) {
  /** The address to open, encoded; the agent has been told when there is none. */
  const payAddresses: Record<PayService, (id: string) => Promise<string | void>> = {
    async payUrl(id) {
      const call = $http.get<Envelope<{ path: string }>>(prodSarverIP + '/api/insured/getPayUrl', { id })
      return (await page.during(succeeded(call)))?.data?.path
    },
    huaHai: (id) => readAddress($http.get(prodSarverIP + '/api/insured/getHuaHaiPayUrl', { id })),
    daDi: (id) => readAddress($http.post(prodSarverIP + '/DaDi/PayUrl', { insuredId: id }, formBody)),
  }

  async function readAddress(call: ReturnType<typeof $http.get<Envelope<PayReply>>>) {
    const reply = await page.during(succeeded(call))
    if (!reply?.data) return
    const { type, message } = reply.data
    if (sameCode(type, 0)) return encodeURI(message)
    toast(message)
  }

  async function go(step: NextStep) {
    const { to, reply } = step
    const { insureId: id, message = '' } = reply
    switch (to) {
      case 'documents':
        return reLaunch(pageOf(step)!)
      case 'furtherDocuments':
      case 'insurersDocuments':
      case 'payment':
      case 'cardPayment':
        return navigateTo(pageOf(step)!)
      case 'signature':
        return openSigning(page, insurer, id)
      case 'payAddress':
        return payOutside(page, encodeURI(message))
      case 'payUrl':
      case 'huaHai':
      case 'daDi':
        return payOutside(page, await payAddresses[to](id))
      case 'orders':
        return toast('投保单已提交，请到全部投保单列表查看')
      case 'refusal':
        return page.tell(message, '提示')
    }
  }

  return async function follow(step: NextStep) {
    if (step.toast) toast(step.toast)
    if (step.tells) await page.tell(step.tells, '提示')
    if (step.pause) await pause(step.pause)
    if (isOnTop(page)) await go(step)
  }
}
