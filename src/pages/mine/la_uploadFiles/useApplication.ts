import type { SavedApplication } from '@/domain/application/saved'
import type { Answer } from '@/domain/photos/documents'
import { personsIn, withStored, type PhotoSlot } from '@/domain/photos/slot'
import { currentSale } from '@/handover'
import { wanted } from '@/http'
import insurer from '@/insurers/8091/photos'
import { isOnTop } from '@/navigator'
import type { Page } from '@/page'
import { productService } from '@/services'

const { documents, letter } = insurer.early

const savedAnswers = ({ apiInsuredItemList }: SavedApplication) =>
  apiInsuredItemList.map((item): Answer => ({ ...item, value: item.defValue ?? '' }))

/** The draft that is being made, or was made last. */
let making: Promise<unknown> = Promise.resolve()

/**
 * To what photos belong: the application in progress, which is saved as a draft for them, or with an id a submitted one.
 * The agent can still go back and insure somebody else: a photo counts only while its person has the same id number.
 */
export function useApplication(page: Page, submittedId = '') {
  const sale = currentSale()
  const service = productService(page)
  const draftId = () => sale.insureInfoData.read()?.id ?? ''
  let id = submittedId
  let isNew = false

  const opened = sale.insuredInfo.read()
  if (opened && !submittedId) {
    const answers = savedAnswers(opened)
    sale.photographed.write(personsIn([...documents(answers, []), ...letter.slots(answers)]))
  }
  sale.insuredInfo.remove()

  async function save() {
    const reply = await service.post<string>('/api/insured/preserve', { ...sale.insureInfoData.read() })
    const draft = wanted(reply, reply?.data)
    // What was changed meanwhile stays.
    const record = sale.insureInfoData.read()
    if (draft && record) sale.insureInfoData.write({ ...record, id: draft })
  }

  async function makeDraft() {
    isNew = !draftId()
    if (isNew && isOnTop(page)) await save()
    return draftId()
  }

  /** Whoever leaves and comes back before the reply gets the same draft. */
  function keepDraft() {
    const made = making.then(makeDraft, makeDraft)
    making = made
    return made
  }

  /** Gives nothing when a service refuses or doesn't answer, which the agent is told. */
  async function load(slotsFor: (answers: Answer[]) => PhotoSlot[]) {
    id ||= await keepDraft()
    if (!id) return undefined
    const reply = await service.post<SavedApplication>('/api/insured/insuredInfo', { insuredId: id })
    const saved = wanted(reply, reply?.data)
    if (!saved) return undefined
    const { apiProdInsuredClientList: photos } = saved
    if (submittedId) return withStored(slotsFor(savedAnswers(saved)), photos)
    const answers = sale.insureInfoData.read()?.apiInsuredDataList1 ?? []
    const slots = slotsFor(answers.map((item) => ({ ...item, value: item.dataLabel })))
    return withStored(slots, photos, sale.photographed.read() ?? {})
  }

  /** What was corrected since goes into the draft once the photos are those of its persons. */
  async function update() {
    if (!submittedId && !isNew) await save()
  }

  /** Takes down whom the photo shows that the service has. */
  function note(type: string, person?: string) {
    if (!submittedId) sale.photographed.write({ ...sale.photographed.read(), [type]: person })
  }

  return { id: () => id, load, update, note }
}
