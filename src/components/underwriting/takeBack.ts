import { productServer } from '@/config'
import { sameCode } from '@/domain/codes'
import type { SentApplication } from '@/domain/submission/sent'
import { formBody, http, RequestFailure } from '@/http'
import { toast } from '@/prompts'
import type { Page } from '@/page'

/** Asks for an application that the underwriters have. Whatever they say to it, it can be changed once they answered. */
export async function takeBack(page: Page, insuredId: string): Promise<SentApplication['state'] | undefined> {
  const call = http.post(productServer + '/api/insured/peopleDeleteInsured', { insuredId }, formBody)
  try {
    const reply = await page.during(call)
    return reply && (sameCode(reply.data?.code, 200) ? 'back' : 'taken')
  } catch (error) {
    if (!(error instanceof RequestFailure)) throw error
    toast(error.errMsg)
  }
}
