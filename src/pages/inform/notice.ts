import { nextTick, reactive, ref, shallowRef } from 'vue'
import { leadTo } from '@/components/leadTo'
import { useAnswering } from '@/components/notice/useAnswering'
import { useTyped } from '@/components/underWay'
import { isSame, personsOf, type Persons } from '@/domain/application/persons'
import { answered } from '@/domain/application/saved'
import { sameCode } from '@/domain/codes'
import { firstAnswers, restoredAnswers } from '@/domain/notice/answering'
import { noticeFault, rowsOf, type Asked, type NoticeFault } from '@/domain/notice/checks'
import type { Notice, Section } from '@/domain/notice/notice'
import { answersIn, noticeRecords } from '@/domain/notice/records'
import { currentSale, type Sale } from '@/handover'
import { loadNotice, noticeRoutes } from '@/insurers/notices'
import { navigateTo } from '@/navigator'
import { toast } from '@/prompts'
import { shown, type Page, type Query } from '@/page'
import { hideBoard } from '@/platform/keyboard'

const lost = '投保信息已失效，请返回重新填写'

/** How many questions come with one frame: the first screen doesn't wait for eighty. */
const portion = 3

/** The row of a question on screen. */
export const rowId = (page: Page, { section, number }: Asked) => `notice-${page.id}-${section.key}-${number}`

/** The answers that a reopened application was saved with. */
function savedAnswers(notice: Notice, { pageType }: Query, sale: Sale) {
  const saved = sameCode(pageType, 1) && sale.insuredInfo.read()
  if (!saved || !Array.isArray(saved.apiHealthNoticeVoList)) return
  return { answers: answersIn(notice, saved.apiHealthNoticeVoList), persons: personsOf(answered(saved)) }
}

/** What the same persons have answered before, where the insurer lets it stand. */
function openingAnswers(notice: Notice, query: Query, sale: Sale, persons: Persons) {
  const given = notice.restores && (sale.informData.read() ?? savedAnswers(notice, query, sale))
  if (!given) return firstAnswers(notice)
  const stand = ({ whose }: Section) => {
    // The agent has answered about both.
    const about = whose === 'agent' ? (['applicant', 'insured'] as const) : [whose]
    return about.every((person) => isSame(given.persons[person], persons[person]))
  }
  return restoredAnswers(notice, (section, code) => (stand(section) ? given.answers[section.key]?.[code] : undefined))
}

function nameOf({ whose }: Section, { applicant, insured }: Persons) {
  return { applicant: applicant.name, insured: insured.name, agent: '' }[whose]
}

/** An insurer's health notice: what it asks, and the answers so far. */
function openNotice(page: Page, sale: Sale, notice: Notice, persons: Persons) {
  const answers = reactive(openingAnswers(notice, page.query, sale, persons))
  const asked = notice.sections.map((section) => ({ section, rows: rowsOf(section, answers) }))
  let count = 0
  const sections = asked
    .filter(({ rows }) => rows.length)
    .map(({ section, rows }) => {
      const before = count
      count += rows.length
      return { section, person: nameOf(section, persons), rows, before }
    })
  return { notice, answers, answering: useAnswering(page, notice, answers), sections, count }
}

export function useNotice(page: Page) {
  const sale = currentSale()
  const opened = shallowRef<ReturnType<typeof openNotice>>()
  /** How many questions are drawn. */
  const drawn = ref(portion)
  const missed = ref('')
  const isRead = ref(false)
  /** Sections whose rows are put away. */
  const folded = reactive(new Set<string>())

  const keep = useTyped(page, () => opened.value?.answers)

  page.onLoad(async () => {
    const application = sale.insureInfoData.read()
    if (!application) return (missed.value = lost)
    const { id, insurer } = noticeRoutes.find(({ route }) => route === page.route)!
    const noticeOf = await loadNotice(insurer)
    const persons = personsOf(application)
    const riders = application.apiRateComputeVO.additionalRiskList ?? []
    opened.value = openNotice(page, sale, noticeOf({ id, persons, riders }), persons)
    keep()
  })

  /** Draws one portion after the other. */
  async function drawOn() {
    for (; drawn.value < opened.value!.count; drawn.value += portion) await shown()
  }

  function toggle({ key }: Section) {
    hideBoard()
    if (!folded.delete(key)) folded.add(key)
  }

  async function refuse({ text, at }: NoticeFault) {
    toast(text)
    if (!at) return
    folded.delete(at.section.key)
    drawn.value = Infinity
    await nextTick()
    const row = document.getElementById(rowId(page, at))
    // A long question may be higher than the screen, and further entries follow its own details.
    leadTo(row?.querySelector<HTMLElement>('[data-incomplete]') ?? row)
  }

  function next() {
    const { notice, answers, answering } = opened.value!
    if (!answering.leaveField()) return
    if (!isRead.value) return toast('请勾选我已阅读健康告知项全部内容')
    const fault = noticeFault(notice, answers)
    if (fault) return refuse(fault)
    const application = sale.insureInfoData.read()
    if (!application) return toast(lost)
    if (notice.restores) {
      sale.informData.write({ answers, persons: personsOf(application) })
      keep()
    }
    sale.insureInfoData.write({ ...application, apiHealthNoticeVoList: noticeRecords(notice, answers) })
    navigateTo(notice.next ?? '/pages/product/infoSubmit')
  }

  return { opened, drawn, drawOn, missed, isRead, folded, toggle, next }
}
