import { usePhotoUpload } from '@/components/photos/usePhotoUpload'
import { useSigningAddress } from '@/components/photos/useSigningAddress'
import { showSigning } from '@/components/signing'
import { useSending } from '@/components/underwriting/useSending'
import type { ApplicationRecord } from '@/domain/application/record'
import { sameCode, type Code } from '@/domain/codes'
import { documentSlots, insuredTypes, isOther } from '@/domain/photos/documents'
import { submissionBody } from '@/domain/submission/body'
import type { NextStep, SubmissionReply } from '@/domain/submission/reply'
import { currentSale } from '@/handover'
import { reasonOf } from '@/http'
import type { Page } from '@/page'

const rules = { permits: ['6', 'T'], knownRelations: ['31', '32', '33'], beneficiaryCard: '3003' }

/** With all documents there, only the signature is left; or the underwriters have a say. */
function stepOf(reply: SubmissionReply): NextStep {
  if (sameCode(reply.type, 0)) return { to: 'signature', repeats: true, reply, accepted: true }
  return { to: sameCode(reply.type, 1) ? 'refusal' : 'underwriting', reply, accepted: false }
}

/** Photos without which the insurer doesn't decide: the application is submitted once more after them. */
function useUpload(page: Page, record: ApplicationRecord, insurer: Code) {
  const sale = currentSale()
  const getAddress = useSigningAddress(page)

  async function load() {
    const answers = record.apiInsuredDataList1.map((item) => ({ ...item, value: item.dataLabel }))
    const slots = documentSlots(sale.clientData.read(), answers, rules)
    return isOther(answers) ? slots : slots.filter(({ type }) => !insuredTypes.includes(type))
  }

  async function sign(id: string) {
    const address = await getAddress(id)
    if (address) showSigning(insurer, id, address)
  }

  const { verdict, once, submit, isAccepted } = useSending(page, record, insurer, {
    // As the first time, but without what was sent only for the first decision.
    body: (id) => ({ ...submissionBody(record, insurer, sale, id), signList: undefined, selfFlag: undefined }),
    refuse: (reason) => page.tell(reason, '提示'),
    stepOf,
    follow: async ({ to, reply }) => (to === 'signature' ? sign(reply.insureId) : page.tell(reasonOf(reply), '提示')),
    sign,
  })

  const upload = usePhotoUpload(page, { id: () => record.id, load, goOn: submit })
  const next = once(() => (isAccepted() ? submit() : upload.next()))

  return { upload: { ...upload, next }, verdict }
}

export function useFurtherPhotos(page: Page) {
  const { addInsureInfo } = currentSale()
  const record = addInsureInfo.read()
  // Nobody else may go on with it.
  page.onHide(addInsureInfo.remove)
  page.onUnload(addInsureInfo.remove)
  if (record) return useUpload(page, record, record.organCode)
}
