import { usePhotoUpload } from '@/components/photos/usePhotoUpload'
import { useSigningAddress } from '@/components/photos/useSigningAddress'
import { showSigning } from '@/components/signing'
import { useVerdict } from '@/components/underwriting/useVerdict'
import { prodSarverIP } from '@/config'
import { oneAtATime } from '@/domain/checks'
import { sameCode } from '@/domain/codes'
import { documentSlots, insuredTypes, isOther } from '@/domain/photos/documents'
import { submissionBody } from '@/domain/submission/body'
import type { SubmissionReply } from '@/domain/submission/reply'
import { sale } from '@/handover'
import { $http, RequestFailure, type Envelope } from '@/http'
import { isOnTop } from '@/navigator'
import { toast } from '@/prompts'
import type { Page } from '@/page'
import { storage } from '@/storage'

const rules = { permits: ['6', 'T'], knownRelations: ['31', '32', '33'], beneficiaryCard: '3003' }

/** Photos without which the insurer doesn't decide: the application is submitted once more after them. */
export function useFurtherPhotos(page: Page) {
  const record = sale.addInsureInfo.read()
  const clientData = sale.clientData.read()
  const insurer = record?.organCode
  const getAddress = useSigningAddress(page)
  const once = oneAtATime()
  const verdict = useVerdict(page, insurer, { once, resubmit: submit, sign })
  /** Under which the application was accepted. */
  let acceptedId = ''

  async function load() {
    page.uncover()
    if (!record) return undefined
    const answers = record.apiInsuredDataList1.map((item) => ({ ...item, value: item.dataLabel }))
    const slots = documentSlots(clientData, answers, rules)
    return isOther(answers) ? slots : slots.filter(({ type }) => !insuredTypes.includes(type))
  }

  /** As the first time, but without what was sent only for the first decision. */
  const body = () => ({ ...submissionBody(record!, insurer, storage), signList: undefined, selfFlag: undefined })

  async function submit() {
    const call = $http.post<Envelope<SubmissionReply>>(prodSarverIP + '/api/insured/addInsureInfo', body())
    const result = await page.during(call).catch((error) => {
      if (!(error instanceof RequestFailure)) throw error
      toast('投保信息提交失败')
    })
    if (!result || !isOnTop(page)) return
    const { code, message, data: reply } = result.data
    if (!sameCode(code, 200)) return page.tell(message || result.errMsg, '提示')
    if (sameCode(reply.type, 1)) return page.tell(reply.message ?? '', '提示')

    sale.informData.remove()
    if (!sameCode(reply.type, 0)) {
      verdict.step.value = { to: 'underwriting', reply, accepted: false }
      return
    }
    acceptedId = reply.insureId
    await sign(acceptedId)
  }

  async function sign(id: string) {
    const address = await getAddress(id)
    if (address && isOnTop(page)) showSigning(insurer, id, address)
  }

  const upload = usePhotoUpload(page, { id: () => record!.id, load, goOn: submit })

  // Nobody else may go on with it.
  page.onHide(sale.addInsureInfo.remove)
  page.onUnload(sale.addInsureInfo.remove)

  /** An accepted application lacks nothing but the signature. */
  const next = once(() => (acceptedId ? sign(acceptedId) : upload.next()))

  return { record, upload: { ...upload, next }, verdict }
}
