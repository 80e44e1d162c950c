import { nextTick, toRaw } from 'vue'
import type { useAgreements } from '@/components/application/useAgreements'
import { useNoticed } from '@/components/application/useNoticed'
import { leadTo } from '@/components/leadTo'
import { sameCode } from '@/domain/codes'
import { submissionFault } from '@/domain/application/checks'
import type { Fault, InsureForm, NoticeAnswer } from '@/domain/application/form'
import type { InsureItem } from '@/domain/application/items'
import { passInsurer, type StepTools } from '@/domain/application/insurerStep'
import { personsOf, type Persons } from '@/domain/application/persons'
import {
  applicationRecord,
  handOver,
  interimFault,
  interimRecord,
  keepSavedId,
  leaveOthers,
  pageAfterForm,
} from '@/domain/application/record'
import { answered } from '@/domain/application/saved'
import { renewDay } from '@/domain/application/shown'
import { todayText } from '@/domain/date'
import { oneAtATime } from '@/domain/timing'
import { currentSale } from '@/handover'
import { hasPage, isOnTop, navigateTo } from '@/navigator'
import type { Page } from '@/page'
import { hideBoard } from '@/platform/keyboard'
import { productService } from '@/services'

interface Application {
  form: InsureForm
  agreements: ReturnType<typeof useAgreements>
  /** What the insurer's web notice said. */
  webNotice: NoticeAnswer[]
  /** Once the price is the one for what stands in the form. */
  settled: () => Promise<unknown>
  /** How often the agent was told something about their entries. */
  told: () => number
  /** What stands in the form can't be lost any more. */
  keep: () => void
}

/** What a refusal can name, as it stands on screen. Fields are numbered anew on each page; a beneficiary's id is unique. */
export const rowId = (page: Page, { id }: NonNullable<Fault['at']>) =>
  String(id).startsWith('module_') ? String(id) : `field-${page.id}-${id}`

/** The ways out of the form: "暂存" and "下一步". */
export function useWaysOut(page: Page, { form, agreements, webNotice, settled, told, keep }: Application) {
  /** While one way out is being taken, none begins. */
  const once = oneAtATime()
  const sale = currentSale()
  const { toast } = sale
  const { consent } = agreements
  const service = productService(page)

  /** The field that still has the keyboard counts, with all that follows from it. */
  async function finishEntry() {
    hideBoard()
    await settled()
    // A page behind the form may have saved the application meanwhile.
    form.insuredId ||= sale.insureInfoData.read()?.id ?? ''
    leaveOthers(form, sale.sent.read() ?? {})
  }

  /** Leads to what is to be put right. */
  async function refuse({ text, brief, at }: Fault) {
    if (brief) return toast(text)
    await page.tell(text)
    if (!at) return
    const isThere = ({ id, beneficiaryList }: InsureItem) =>
      [id, ...beneficiaryList.map(({ id }) => id)].includes(at.id)
    const section = form.insureItemList.find(({ moduleList }) => moduleList.some(isThere))
    if (section) section.showInfo = true
    await nextTick()
    leadTo(document.getElementById(rowId(page, at)))
  }

  async function save() {
    await finishEntry()
    if (!isOnTop(page)) return
    const fault = interimFault(form, todayText())
    if (fault) return refuse(fault)
    if (!(await page.ask({ title: '暂存提醒', text: '暂存功能会更新投保人已有暂存数据，是否暂存' }))) return
    const reply = await service.post<string>('/api/insured/preserve', interimRecord(form), '投保信息提交失败')
    if (!reply) return
    keepSavedId(form, reply.data)
    keep()
    toast('提交成功', { success: true })
  }

  const insurersTools: StepTools = { ...service, sale, toast, ask: page.ask, tell: page.tell }

  const bothOf = ({ applicant, insured }: Persons) => ({ applicant, insured })
  const saved = sameCode(page.query.pageType, 1) && sale.insuredInfo.read()
  const isNoticeTheirs = useNoticed(page, saved ? bothOf(personsOf(answered(saved))) : undefined)

  async function next() {
    const before = told()
    hideBoard()
    // After a phone call the agent can change the form meanwhile: the price comes last.
    await page.during(agreements.settled())
    await finishEntry()
    // What the last entry has given the agent to read comes first.
    if (!isOnTop(page) || told() !== before) return
    // As plain data: to note what is read of a form on screen takes a phone longer than to check it.
    const entered = toRaw(form)
    const fault = renewDay(form) ?? submissionFault({ form: entered, consent, today: todayText(), sale })
    if (fault) return refuse(fault)
    const healthType = sale.healthType.read()
    if (sameCode(healthType, 2) && !(await isNoticeTheirs(bothOf(personsOf(form))))) return
    const record = applicationRecord(entered, sale.productInfo1.read()?.isShowAmount)
    handOver(entered, record, sale)
    if (sameCode(healthType, 2)) sale.healthTypeWV.write(webNotice)
    const { insOrganCodeId } = form.productInfo
    const address = await passInsurer(insOrganCodeId, record, pageAfterForm(form, healthType), insurersTools)
    if (!address || !isOnTop(page)) return
    if (hasPage(address)) navigateTo(address)
    else page.tell('当前版本没有该产品的健康告知，请更新App后再投保')
  }

  return { save: once(save), next: once(next) }
}
