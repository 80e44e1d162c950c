import { usePhotoUpload, type Tile } from '@/components/photos/usePhotoUpload'
import { useSigningAddress } from '@/components/photos/useSigningAddress'
import { showSigning, signingCard } from '@/components/signing'
import { answered, type SavedApplication } from '@/domain/application/saved'
import type { Code } from '@/domain/codes'
import { answerTo, documentSlots, insuredTypes, type Answer } from '@/domain/photos/documents'
import { withStored } from '@/domain/photos/slot'
import { hasChangedHands, namesIn } from '@/domain/submission/sent'
import { oneAtATime } from '@/domain/timing'
import { currentSale } from '@/handover'
import { wanted } from '@/http'
import { insurerPhotos } from '@/insurers/photos'
import { isOnTop, navigateBack, switchTab } from '@/navigator'
import { toast } from '@/prompts'
import type { Page } from '@/page'
import { minePage } from '@/routes'
import { productService } from '@/services'
import { agreesToShare, shareLink } from '@/sharing'
import { useGuidedSigning } from './ta_upLoadFiles/useGuidedSigning'
import { useIdCardCheck } from './ta_upLoadFiles/useIdCardCheck'

const rules = { permits: ['14'] }

/** What a submitted application still needs: photos of documents, and then the signature. */
export function useSubmittedPhotos(page: Page) {
  const { insuredId: id = '', pageType, bnSLId: caseId = '', organCode } = page.query
  const sale = currentSale()
  /** To the list or payment that it was opened from. */
  let leadsBack = sale.ta_GoReturn.take() === 'true'
  sale.insuredInfo.remove()

  let insurer: Code = organCode
  let answers: Answer[] = []
  /** Nothing else leads on while one way is being taken. */
  const once = oneAtATime()
  const service = productService(page)
  const getAddress = useSigningAddress(page)
  const guided = useGuidedSigning(page, { id, caseId, getAddress, once })
  const { signing } = insurerPhotos(organCode)
  if (signing) guided.askConsent(organCode, signing)
  const checkIdCard = useIdCardCheck(page)

  async function load() {
    const reply = await service.post<SavedApplication>('/api/insured/insuredInfo', { insuredId: id })
    const saved = wanted(reply, reply?.data)
    if (!saved) return undefined
    const { clientData = '', apiInsuredItemList, apiProdInsuredClientList } = saved
    insurer = saved.organCode
    answers = apiInsuredItemList.map((item) => ({ ...item, value: item.defValue ?? '' }))

    const region = answerTo(answers, 'appntArea')
    const { further, signing } = insurerPhotos(insurer)
    if (signing) await guided.begin(insurer, signing, region)
    const person = namesIn(answered(saved))
    const asked = [...documentSlots(clientData, answers, rules), ...(further?.({ id, region, caseId }) ?? [])]
    const slots = asked.map((slot) => ({ ...slot, person }))
    // The service keeps the photos of the customer before.
    const own = hasChangedHands(sale.sent.read() ?? {}, id) ? (sale.photographed.read() ?? {}) : undefined
    const withPhotos = pageType === 'againPay' ? slots : withStored(slots, apiProdInsuredClientList, own)
    const isApplicant = await service.form<boolean>('/api/insured/insuredToAppnt', { insuredId: id })
    return isApplicant?.data === true ? withPhotos.filter(({ type }) => !insuredTypes.includes(type)) : withPhotos
  }

  const note = (type: string, person?: string) =>
    sale.photographed.write({ ...sale.photographed.read(), [type]: person })

  async function goOn() {
    if (insurerPhotos(insurer).signing) return guided.goOn()
    const address = await getAddress(id)
    if (address && isOnTop(page)) showSigning(insurer, id, address)
  }

  const upload = usePhotoUpload(page, {
    id: () => id,
    load: () => page.during(load()),
    check: async (tile: Tile) => !insurerPhotos(insurer).readsIdCards || checkIdCard(tile, answers),
    note,
    goOn,
    leave: () => (leadsBack ? navigateBack() : switchTab(minePage)),
  })

  /** Sends the customer a link, to sign on their own phone. */
  async function share() {
    if (!(await agreesToShare())) return
    const card = await page.during(signingCard(id))
    if (!card || !(await shareLink(page, card))) return
    await page.tell('已分享，请到我的->寿险保单中查看', '提示')
    leadsBack = false
    // Asks as back does, where photos would be lost.
    page.onBackPress.run()
  }
  const shareOnce = once(share)
  page.onBarButton(() => {
    if (upload.sending.value) return toast('照片正在上传，请稍后再分享')
    // The bar isn't covered while a card is read.
    if (!page.overlay.shown) shareOnce()
  })

  return { upload: { ...upload, next: once(upload.next) }, guided }
}
