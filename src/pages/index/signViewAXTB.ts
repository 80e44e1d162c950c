import { currentSale } from '@/handover'
import { currentSigners } from '@/insurers/804703/signers'
import { redirectTo } from '@/navigator'
import type { Page, Query } from '@/page'

/** Leads applicant and insured to their signatures, one after the other, and then on to the review. */
export function useSignatures(page: Page) {
  const { signUrlAX } = currentSale()
  const { signer, insuredFollows, passToInsured } = currentSigners()

  /** Opened with `types` once somebody has signed, with the signature, or was sent a link. */
  async function leadOn({ types, info }: Query) {
    if (types) {
      if (info) signer().signature.write(info)
      if (!insuredFollows()) return redirectTo('/pages/product/infoSubmit')
      await page.tell('投保人已签完或已分享，开始被保人签名。')
      passToInsured()
    }
    signUrlAX.write(signer().page.take())
    redirectTo('/pages/index/signViewAX')
  }

  page.onReady(() => leadOn(page.query))
}
