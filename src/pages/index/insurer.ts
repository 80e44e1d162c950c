import { reactive } from 'vue'
import { carChannel } from '@/carChannels'
import { useIssue } from '@/components/directCars/useIssue'
import { codeLine, type Line } from '@/components/rows/line'
import { ethnicGroups } from '@/domain/codes'
import {
  closePersons,
  copied,
  idTypes,
  olderFault,
  openPersons,
  periods,
  type OlderPersons,
} from '@/domain/directCars/older'
import { fieldOf, parties, type Party } from '@/domain/directCars/personForm'
import { sameIn } from '@/domain/directCars/persons'
import { wholeQuote, type DirectQuote, type Person } from '@/domain/directCars/quote'
import { readJson } from '@/domain/json'
import { oneAtATime } from '@/domain/timing'
import { directQuote } from '@/handover'
import { isOnTop, navigateTo, returnTo } from '@/navigator'
import type { Page } from '@/page'
import { hideBoard } from '@/platform/keyboard'
import { toast } from '@/prompts'

const noticeTime = 3000
const nations = ethnicGroups.map((name) => ({ code: name, name }))

/** What is asked of one of the persons. */
function linesOf({ prefix, name }: Party, asksIdCard = false): Line<OlderPersons>[] {
  const key = (field: keyof Person) => fieldOf(prefix, field)
  const usual = (field: keyof Person, title: string, hint: string, more: object = {}): Line<OlderPersons> => ({
    title,
    field: key(field),
    hint,
    ...more,
  })
  const ofIdCard = (line: Line<OlderPersons>) => ({ ...line, isAsked: () => asksIdCard })
  return [
    usual('Name', '姓名', `输入${name}姓名`),
    codeLine({ title: '证件类型', field: key('IdType'), codes: idTypes }),
    usual('IdCard', '证件号码', `输入${name}证件号`, { capitals: true }),
    usual('Phone', '手机号', `输入${name}手机号`, { keyboard: 'tel' }),
    ofIdCard(codeLine({ title: '民族', field: key('Nation'), codes: nations })),
    ofIdCard(usual('Office', '签证机关', '输入签证机关')),
    ofIdCard(usual('CardStartDate', '证件时间', '请选择证件有效起期', { kind: 'day', days: () => ({}) })),
    ofIdCard(codeLine({ title: '证件期限', field: `${prefix}Period`, codes: periods })),
    ofIdCard(usual('Email', '邮箱', '输入邮箱', { keyboard: 'email' })),
    usual('Address', '居住地址', '请输入居住地址'),
    ofIdCard(usual('Native', '籍贯', '请输入身份证地址')),
  ]
}

/** The persons of an offer, from which the older pages make the policy. */
export function useOlderPersons(page: Page) {
  const quote = wholeQuote(readJson(page.query.data || '{}') as Partial<DirectQuote>)
  const { older } = carChannel(quote.channelInfo.channelCode)
  const persons = reactive(openPersons(quote.carPersonInfo, older))
  const same = reactive(sameIn(quote.carPersonInfo))
  const blocks = parties.map((party) => ({ ...party, lines: linesOf(party, older.asksIdCard) }))
  const refuse = async (title: string) =>
    (await page.ask({ title, text: '是否返回首页' })) && returnTo('/pages/index/index')
  const insert = useIssue(page, refuse, '出单失败')

  async function next() {
    hideBoard()
    const all = copied(persons, same)
    const fault = olderFault(all, older)
    if (fault) return toast(fault, { duration: noticeTime })

    const offer = { ...quote, ...older.payment, carPersonInfo: closePersons(all) }
    if (!older.payment) return makePolicy(offer)
    directQuote.offer.write(offer)
    navigateTo('/pages/index/tsCarInfo', { data: JSON.stringify(offer) })
  }

  async function makePolicy(offer: DirectQuote) {
    const policyId = await insert(offer)
    if (policyId && isOnTop(page)) navigateTo('/pages/mine/upLoadFiles?policyId=' + policyId)
  }

  return { persons, same, blocks, next: oneAtATime()(next) }
}
