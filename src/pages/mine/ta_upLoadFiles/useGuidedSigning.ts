import { ref, shallowRef } from 'vue'
import type { useSigningAddress } from '@/components/photos/useSigningAddress'
import { showSigning } from '@/components/signing'
import type { Code } from '@/domain/codes'
import type { oneAtATime } from '@/domain/timing'
import { currentSale, webUrl, type Clause } from '@/handover'
import { wanted } from '@/http'
import type { GuidedSigning } from '@/insurers/photos'
import { isOnTop, redirectTo, reLaunch } from '@/navigator'
import { toast } from '@/prompts'
import type { Page } from '@/page'
import { createQrCodeImg } from '@/platform/qr'
import { productService } from '@/services'
import { openWeb } from '@/web'

interface Application {
  id: string
  /** By which the insurer knows it, if it is a case already. */
  caseId: string
  getAddress: ReturnType<typeof useSigningAddress>
  once: ReturnType<typeof oneAtATime>
}

interface ReadClause extends Clause {
  isRead: boolean
}

/**
 * The way to the signature for insurers that lead there themselves: where they want it by a page for the agent; then a
 * case is recorded on audio and video, and whoever signs another application agrees to do so electronically.
 */
export function useGuidedSigning(page: Page, { id, caseId, getAddress, once }: Application) {
  const sale = currentSale()
  const insurer = shallowRef<Code>()
  const rule = shallowRef<GuidedSigning>()
  const asksConsent = ref(false)
  /** The picture with which the recording begins. */
  const recordingCode = ref('')
  const clauses = ref<ReadClause[]>((sale.riskClauses.read() ?? []).map((clause) => ({ ...clause, isRead: false })))
  let agentArea: string | undefined

  /** Opened for an application that lacks only the signature. */
  function askConsent(code: Code, signing: GuidedSigning) {
    insurer.value = code
    rule.value = signing
    asksConsent.value = true
  }

  /** Takes over an application whose applicant lives in that region. */
  async function begin(code: Code, signing: GuidedSigning, region: string) {
    insurer.value = code
    rule.value = signing
    agentArea = signing.agentArea(region)
    // Customers can't be sent a link for what comes first.
    if (agentArea || caseId) page.bar.buttons = []
    if (!page.query.bnDslSignYN) return
    agentArea = undefined
    await goOn()
  }

  const getSignature = () => getAddress(id, rule.value!.gateway + '/getSignHtml', { signType: '0' })

  /** The agent has been told when there is none. */
  async function getPage(name: string, query: Record<string, string>) {
    const path = `${rule.value!.gateway}/${name}`
    const reply = await productService(page).get<string>(path, { insuredId: id, ...query })
    const address = wanted(reply, reply?.data)
    if (!address || !isOnTop(page)) return false
    webUrl.write(address)
    return true
  }

  async function goOn() {
    if (agentArea) {
      const query = { areaType: agentArea, insuredCode: caseId }
      if (await getPage('getAgentHtml', query)) reLaunch(`/pages/product/webToTab?signsAgent=${id}`)
      return
    }
    const address = await getSignature()
    if (!address || !isOnTop(page)) return
    sale.signUrl.write(address)
    if (caseId) recordingCode.value = createQrCodeImg(caseId, { size: 300 })
    else asksConsent.value = true
  }

  async function consent() {
    const address = await getSignature()
    if (address && isOnTop(page)) showSigning(insurer.value, id, address)
  }

  function read(clause: ReadClause) {
    if (!clause.value) return toast('该条款暂无文件，请联系管理员')
    clause.isRead = true
    openWeb(clause.value)
  }

  async function finishRecording() {
    const unread = clauses.value.findIndex(({ isRead }) => !isRead)
    if (unread >= 0) return toast(`请阅读第${unread + 1}条产品条款`)
    if (await getPage('getFreeHtml', {})) redirectTo('/pages/product/webTo')
  }

  return {
    rule,
    asksConsent,
    recordingCode,
    clauses,
    askConsent,
    begin,
    goOn,
    read,
    consent: once(consent),
    finishRecording: once(finishRecording),
  }
}
