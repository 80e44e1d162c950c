import { beforeEach, expect, it, vi } from 'vitest'
import { reactive } from 'vue'
import { useAgreements } from '@/components/application/useAgreements'
import { consentFault, consentSentence } from '@/domain/application/agreements'
import type { Product, RiskClause } from '@/domain/trial/product'
import { navigateTo, topPage } from '@/navigator'
import { prompts } from '@/prompts'
import { storage } from '@/storage'
import type { Demo } from '../demo'
import { signIn, startApp } from './app'

const form = '/pages/product/insureInfo'
const container = '/pages/product/webTo'
const clauses = (): RiskClause[] => [
  { clauseName: '主险条款', value: 'https://docs.example/1.pdf' },
  { clauseName: '附加险条款' },
  { clauseName: '投保规则', value: 'javascript:alert(1)' },
]
const marks = (documents: { ynRequire?: boolean }[]) => documents.map(({ ynRequire = false }) => ynRequire)

let demo: Demo
beforeEach(async () => {
  demo = startApp()
  await signIn(demo)
  navigateTo(form)
})

function open() {
  const product = reactive<Product>({ id: '78242bc9b1964654aa70e42a4b48c928', riskClauses: clauses() })
  return { product, ...useAgreements(() => product) }
}

it('opens texts in the popup and addresses as web pages; either counts as read, the box stays as it was', async () => {
  const { consent, popup, load, openAgreement } = open()
  const documents = [
    { protocolName: '投保须知', protocolContent: '<p>须知</p>' },
    { protocolName: '授权书', protocolContent: 'https://docs.example/2.html' },
    { protocolName: '声明', protocolContent: 'http 协议说明' },
    { protocolName: '确认书', protocolContent: null },
  ]
  vi.mocked(fetch).mockResolvedValueOnce(Response.json({ code: 200, data: documents }))
  await load()
  const [text, page, alike, blank] = consent.agreementArr

  openAgreement(text)
  expect(popup).toEqual({ shown: true, title: '投保须知', text: '<p>须知</p>' })
  popup.shown = false
  openAgreement(page)
  expect([popup.shown, topPage.value!.route, storage.get('webUrl')]).toEqual([false, container, page.protocolContent])
  expect(marks(consent.agreementArr)).toEqual([true, true, false, false])
  openAgreement(alike)
  expect(popup.text).toBe('http 协议说明')
  // Without a text the popup would list the clauses.
  openAgreement(blank)
  expect(popup).toMatchObject({ title: '确认书', text: '' })
  expect(consent.ifAllOnreadly).toBe(false)
  expect(consentSentence(consent.agreementArr)).toBe(
    '我已认真阅读产品条款、投保须知、授权书、声明、确认书、并同意下述协议约定。',
  )
})

it('counts all clauses as read once their list is open, until a new price brings them anew', async () => {
  const { product, consent, load, openClauses, openAgreement } = open()
  await load()
  consent.agreementArr.forEach(openAgreement)
  openClauses()
  expect(marks(product.riskClauses!)).toEqual([true, true, true])
  product.riskClauses = clauses()
  expect(marks(product.riskClauses)).toEqual([false, false, false])
  expect(marks(consent.agreementArr)).not.toContain(false)
})

it('opens a clause over its list, if it has the address of a web page', () => {
  const { product, popup, openClauses, openClause } = open()
  openClauses()
  product.riskClauses = clauses()
  const [document, nowhere, script] = product.riskClauses
  openClause(nowhere)
  openClause(script)
  expect(topPage.value!.route).toBe(form)
  openClause(document)
  expect([topPage.value!.route, storage.get('webUrl'), popup.shown]).toEqual([container, document.value, true])
  expect(marks(product.riskClauses)).toEqual([true, false, false])
})

it('says nothing when there are no agreements to be had', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const { consent, load } = open()
  demo.answer('/selectProtocol', 'refused', 1)
  await load()
  vi.mocked(fetch).mockRejectedValueOnce(new TypeError('offline'))
  await load()
  expect([consent.agreementArr, prompts.toast]).toEqual([[], ''])
})

const asked = () =>
  vi.mocked(fetch).mock.calls.filter(([address]) => String(address).endsWith('/selectProtocol')).length

it.each(['lost', 'http500', 'refused'] as const)(
  'asks once more for agreements whose reply was %s when the agent agrees, who has to read them then',
  async (how) => {
    vi.spyOn(console, 'error').mockImplementation(() => {})
    const { consent, load, settled } = open()
    demo.answer('/selectProtocol', how, 1)
    // The box is ticked before it is known.
    const loading = load()
    consent.ifAllOnreadly = true
    await loading
    await settled()
    expect(consentFault(consent)).toBe('请阅读投保须知')
    consent.ifAllOnreadly = false
    consent.ifAllOnreadly = true
    await settled()
    expect(asked()).toBe(2)
  },
)

it('lets nobody wait for minutes for agreements that never come', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const { consent, load, settled } = open()
  demo.answer('/selectProtocol', 'silent')
  load()
  consent.ifAllOnreadly = true
  const waited = vi.fn()
  settled().then(waited)
  await vi.advanceTimersByTimeAsync(45_000)
  expect([waited.mock.calls.length, asked()]).toEqual([1, 2])
})
