import { usePhotoUpload } from '@/components/photos/usePhotoUpload'
import { productServer } from '@/config'
import { sameCode } from '@/domain/codes'
import { currentSale } from '@/handover'
import { http, isRefusal, reasonOf, RequestFailure, type Envelope } from '@/http'
import insurer from '@/insurers/8091/photos'
import { isOnTop, navigateTo, switchTab } from '@/navigator'
import { toast } from '@/prompts'
import type { Page } from '@/page'
import { minePage } from '@/routes'
import { useApplication } from './la_uploadFiles/useApplication'

const { documents, letter } = insurer.early
const letterPage = '/pages/mine/la_uploadFiles_henan'

/** Whether the letter is wanted, too. Gives nothing without an answer; a refusal is one, a fault isn't. */
async function asksForLetter() {
  try {
    const result = await http.get<Envelope<boolean>>(productServer + '/lian/isHeNan')
    if (!result) return undefined
    if (isRefusal(result)) return false
    if (sameCode(result.data.code, 200)) return result.data.data === true
    toast(reasonOf(result.data))
  } catch (error) {
    if (!(error instanceof RequestFailure)) throw error
    toast(error.errMsg)
  }
}

/** Photos that the insurer wants before the application is submitted, or in addition to a submitted one. */
export function useEarlyPhotos(page: Page) {
  const { insuredId, imgNum } = page.query
  const sale = currentSale()
  const submittedId = sale.ta_GoReturn.take() === 'true' ? insuredId : undefined
  const { id, load, update, note } = useApplication(page, submittedId)
  let wantsLetter = false

  /** Those of the notice: to be taken, or taken when it was answered. */
  const noticePhotos = () =>
    imgNum ? Array.from({ length: Number(imgNum) }, () => '') : (sale.form.read()?.imgList ?? [])

  async function loadAll() {
    const [slots, answer] = await Promise.all([load((answers) => documents(answers, noticePhotos())), asksForLetter()])
    wantsLetter = answer === true
    return answer === undefined ? undefined : slots
  }

  async function goOn() {
    await update()
    if (!isOnTop(page)) return
    if (wantsLetter) return navigateTo(letterPage + (submittedId ? `?insuredId=${submittedId}` : ''))
    end(submittedId)
  }

  return usePhotoUpload(page, { id, load: () => page.during(loadAll()), note, goOn })
}

/** The letter that customers in some regions sign. Opened with the id of a submitted application. */
export function useLetterPhotos(page: Page) {
  const { insuredId } = page.query
  const { id, load, note } = useApplication(page, insuredId)
  const upload = usePhotoUpload(page, { id, load: () => load(letter.slots), note, goOn: () => end(insuredId) })
  return { upload, introduction: letter.introduction }
}

function end(submittedId?: string) {
  if (submittedId) switchTab(minePage)
  else navigateTo('/pages/product/infoSubmit')
}
