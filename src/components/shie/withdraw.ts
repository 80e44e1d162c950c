import { underNotice } from '@/components/underNotice'
import { carServer } from '@/config'
import { sameCode, type Code } from '@/domain/codes'
import type { QuoteRow } from '@/domain/shie/quotes'
import { http, succeeded, type Envelope } from '@/http'
import type { Page } from '@/page'
import { toast } from '@/prompts'

/**
 * Takes a quote back from the platform, and tells what became of it. False also when no reply came: the quote may be
 * withdrawn all the same, so whoever shows it asks for it anew in any case.
 */
export async function withdraw(page: Page, { priceItemId }: Pick<QuoteRow, 'priceItemId'>) {
  const refuse = (reason: string) => void page.tell(reason, '提示')
  const call = http.post<Envelope<{ resultCode: Code } | undefined>>(`${carServer}/shie/api/repeal`, {
    priceItemId,
  })

  const reply = await underNotice('撤回中', succeeded(call, undefined, refuse))
  if (!reply) return false
  const isWithdrawn = sameCode(reply.data?.resultCode, 0)
  if (isWithdrawn) toast('撤回成功', { duration: 2000, success: true })
  else refuse('撤回失败，请在订单中查看报价状态')
  return isWithdrawn
}
