import { prodSarverIP } from '@/config'
import { $http, formBody, RequestFailure } from '@/http'
import { toast } from '@/prompts'
import type { Page } from '@/page'

/** Takes an application back from the underwriters. Whatever they say to it, it can be changed once they answered. */
export async function takeBack(page: Page, insuredId: string) {
  try {
    return await page.during($http.post(prodSarverIP + '/api/insured/peopleDeleteInsured', { insuredId }, formBody))
  } catch (error) {
    if (!(error instanceof RequestFailure)) throw error
    toast(error.errMsg)
  }
}
