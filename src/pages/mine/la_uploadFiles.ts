import { usePhotoUpload } from '@/components/photos/usePhotoUpload'
import { prodSarverIP } from '@/config'
import type { ApplicationRecord } from '@/domain/application/record'
import type { SavedApplication } from '@/domain/application/saved'
import { sameCode } from '@/domain/codes'
import type { Answer } from '@/domain/photos/documents'
import { withStored } from '@/domain/photos/slot'
import { currentSale } from '@/handover'
import { $http, RequestFailure, succeeded, type Envelope } from '@/http'
import insurer from '@/insurers/8091/photos'
import { navigateTo, switchTab } from '@/navigator'
import { toast } from '@/prompts'
import type { Page } from '@/page'
import { minePage } from '@/routes'

type Sale = ReturnType<typeof currentSale>
const { documents, letter } = insurer.early
const letterPage = '/pages/mine/la_uploadFiles_henan'

const post = <Data>(path: string, body: Record<string, unknown>) =>
  succeeded($http.post<Envelope<Data>>(prodSarverIP + path, body))

async function firstSave(record: ApplicationRecord, sale: Sale) {
  const reply = await post<string>('/api/insured/preserve', { ...record })
  if (reply) sale.insureInfoData.write({ ...record, id: reply.data })
  return reply?.data
}

/** Whether the letter is wanted, too. Gives nothing without an answer; a refusal is one. */
async function asksForLetter() {
  try {
    const result = await $http.get<Envelope<boolean>>(prodSarverIP + '/lian/isHeNan')
    return sameCode(result?.data.code, 200) && result?.data.data === true
  } catch (error) {
    if (!(error instanceof RequestFailure)) throw error
    toast(error.errMsg)
  }
}

/**
 * The application in progress, or with an id a submitted one. One that was never saved is saved first. Gives nothing
 * when a service refuses or doesn't answer, which the agent is told.
 */
async function openApplication(sale: Sale, submittedId?: string) {
  const record = sale.insureInfoData.read()
  if (!submittedId && !record) return undefined
  const id = submittedId || record!.id || (await firstSave(record!, sale))
  if (!id) return undefined
  const saved = await post<SavedApplication>('/api/insured/insuredInfo', { insuredId: id })
  if (!saved) return undefined
  const { apiInsuredItemList, apiProdInsuredClientList } = saved.data
  const answers = submittedId
    ? apiInsuredItemList.map((item): Answer => ({ ...item, value: item.defValue ?? '' }))
    : record!.apiInsuredDataList1.map((item): Answer => ({ ...item, value: item.dataLabel }))
  return { id, answers, photos: apiProdInsuredClientList }
}

/** Photos that the insurer wants before the application is submitted, or in addition to a submitted one. */
export function useEarlyPhotos(page: Page) {
  const { insuredId, imgNum } = page.query
  const sale = currentSale()
  const submittedId = sale.ta_GoReturn.take() === 'true' ? insuredId : undefined
  sale.insuredInfo.remove()
  let id = ''
  let wantsLetter = false

  /** Those of the notice: to be taken, or taken when it was answered. */
  const noticePhotos = () =>
    imgNum ? Array.from({ length: Number(imgNum) }, () => '') : (sale.form.read()?.imgList ?? [])

  async function load() {
    const [application, answer] = await Promise.all([openApplication(sale, submittedId), asksForLetter()])
    if (!application || answer === undefined) return undefined
    id = application.id
    wantsLetter = answer
    return withStored(documents(application.answers, noticePhotos()), application.photos)
  }

  function goOn() {
    if (wantsLetter) return navigateTo(letterPage + (submittedId ? `?insuredId=${id}` : ''))
    end(submittedId)
  }

  return usePhotoUpload(page, { id: () => id, load: () => page.during(load()), goOn })
}

/** The letter that customers in some regions sign. Opened with the id of a submitted application. */
export function useLetterPhotos(page: Page) {
  const { insuredId } = page.query
  const sale = currentSale()
  let id = ''

  async function load() {
    const application = await openApplication(sale, insuredId)
    if (!application) return undefined
    id = application.id
    return withStored(letter.slots, application.photos)
  }

  const upload = usePhotoUpload(page, { id: () => id, load: () => page.during(load()), goOn: () => end(insuredId) })
  return { upload, introduction: letter.introduction }
}

function end(submittedId?: string) {
  if (submittedId) switchTab(minePage)
  else navigateTo('/pages/product/infoSubmit')
}
