import { beforeEach, describe, expect, it, test, vi } from 'vitest'
import { openSigning } from '@/components/signing'
import { sale } from '@/handover'
import remoteSignature from '@/insurers/804703/form'
import submission from '@/insurers/804703/submission'
import { navigateTo, openPages, pressBack, reLaunch, topPage } from '@/navigator'
import { useSignatures } from '@/pages/index/signViewAXTB'
import { useContainer } from '@/pages/web/container'
import type { LinkCard } from '@/platform/share'
import { minePage } from '@/routes'
import type { Demo } from '../demo'
import { hurry, notices, runPage, signIn, startApp } from './app'
import { submittedTo } from './submitted'

const { openDialog, share } = vi.hoisted(() => ({ openDialog: vi.fn(), share: vi.fn() }))
vi.mock('@/frame/dialog', () => ({ openDialog, closeDialog() {} }))
vi.mock('@/platform/share', () => ({ prepareCard: async (card: LinkCard) => () => share(card) }))

const site = 'https://signing.example'
const often = { interval: 2 }

let demo: Demo
beforeEach(async () => {
  hurry()
  openDialog.mockReset().mockResolvedValue(true)
  share.mockReset()
  demo = startApp()
  await signIn(demo)
})

const pressBarButton = (kind: string) => topPage.value!.onBarButton.run(0, kind)
const told = () => openDialog.mock.calls.map(([{ text }]) => text)

async function openWeb() {
  const container = runPage(useContainer)
  await vi.waitFor(() => expect(container.web.opened).not.toBe(''), often)
  container.events.moved(container.web.opened)
  return container
}

describe('the page on which an application is signed', () => {
  test.each([
    { insurer: '8001', address: `${site}/?id=7`, loaded: `${site}/?id=7&token=a token`, shared: /insurer\/signature/ },
    { insurer: '8021', address: `${site}/?id=7`, loaded: `${site}/?id=7&token=a token`, shared: /example\/\?id=7$/ },
    { insurer: '8021', address: `${site}/7`, loaded: `${site}/7?token=a token`, shared: /example\/7$/ },
  ])('of insurer $insurer knows the agent; the customer’s link doesn’t', async ({ insurer, address, ...expected }) => {
    const { id } = submittedTo(demo, insurer)
    sale.signUrl.write(address)
    reLaunch(`/pages/index/signView?organCode=${insurer}&insuredId=${id}`)
    const { web } = await openWeb()
    expect(web.opened).toBe(expected.loaded)
    expect(sale.signUrl.read()).toBe('')

    pressBarButton('share')
    await vi.waitFor(() => expect(topPage.value!.route).toBe(minePage), often)
    expect(share.mock.calls).toEqual([[expect.objectContaining({ href: expect.stringMatching(expected.shared) })]])
    expect(told()).toEqual(['是否分享到微信', '已分享，请到我的->寿险保单中查看'])
  })

  it.each([null, { path: '', title: '投保签名' }])('isn’t shared without a link for the customer: %j', async (data) => {
    reLaunch('/pages/index/signView?organCode=8001&insuredId=7')
    runPage(useContainer)
    vi.mocked(fetch).mockImplementation(async () => Response.json({ code: 200, data }))
    pressBarButton('share')
    await vi.waitFor(() => expect(notices).toContain('分享失败'))
    expect([share.mock.calls, told()]).toEqual([[], ['是否分享到微信']])
  })

  it('isn’t opened by a success without its address, which is told as a fault', async () => {
    reLaunch(minePage)
    vi.mocked(fetch).mockImplementation(async () => Response.json({ code: 200, message: '成功', data: null }))
    await openSigning(topPage.value!, '8001', '7')
    expect([told(), topPage.value!.route]).toEqual([['系统错误，请联系管理员。'], minePage])
  })

  it('loads nothing without an address; back leads to the orders nevertheless', async () => {
    reLaunch('/pages/index/signViewWithoutShare?organCode=8091&insuredId=7')
    const { web, loading } = runPage(useContainer)
    await vi.waitFor(() => expect(loading.value).toBe(false), often)
    expect(web.opened).toBe('')
    pressBack()
    expect(topPage.value!.route).toBe(minePage)
  })
})

describe('applicant and insured', () => {
  const form = '/pages/product/insureInfo'
  const signature = (name: string) => `${name}.png;${name}`

  /** Asks for the signatures as the form does, which stays below. */
  async function begin(addresses: Record<string, string>) {
    navigateTo(form)
    const reply = { code: 200, data: addresses }
    const tools = { form: async () => reply } as unknown as Parameters<typeof remoteSignature.step>[2]
    const route = await remoteSignature.step({ apiInsuredDataList1: [] } as never, undefined as never, tools)
    navigateTo(route as string)
  }

  /** Whoever's turn it is signs in the app, or gets a link. */
  async function act(how: 'signs' | 'getsLink', name: string) {
    const { web, events } = await openWeb()
    expect(web.opened).toBe(`${site}/${name}`)
    const answer = { type: 'navigateTo', url: `/pages/index/signViewAXTB?types=1&info=${signature(name)}` }
    if (how === 'signs') events.message({ data: [answer] })
    else pressBarButton('share')
    await vi.waitFor(() => expect(topPage.value!.route).toBe('/pages/index/signViewAXTB'), often)
  }

  async function leadOn(to: string) {
    runPage(useSignatures)
    await vi.waitFor(() => expect(topPage.value!.route).toBe(to), often)
  }

  const signView = '/pages/index/signViewAX'
  const review = '/pages/product/infoSubmit'
  const applicant = { appntUrl: `${site}/A`, appntShareUrl: `${site}/A/link` }
  const both = { ...applicant, insuredUrl: `${site}/B`, insuredShareUrl: `${site}/B/link` }

  test.each([
    { addresses: applicant, steps: ['signs'], signatures: [signature('A'), ''], links: [] },
    { addresses: both, steps: ['signs', 'signs'], signatures: [signature('A'), signature('B')], links: [] },
    { addresses: both, steps: ['getsLink', 'signs'], signatures: ['', signature('B')], links: ['A'] },
    { addresses: both, steps: ['getsLink', 'getsLink'], signatures: ['', ''], links: ['A', 'B'] },
  ] as const)('sign one after the other: $steps', async ({ addresses, steps, signatures, links }) => {
    await begin(addresses)
    for (const [turn, step] of steps.entries()) {
      await leadOn(signView)
      await act(step, 'AB'[turn])
    }
    await leadOn(review)
    expect([sale.AXappentStr.read(), sale.AXinsuredStr.read()]).toEqual(signatures)
    const sent = [sale.appntShearAX.read() && 'A', sale.insuredShearAX.read() && 'B'].filter(Boolean)
    expect(sent).toEqual(links)
    expect(share.mock.calls.map(([{ href }]) => href)).toEqual(links.map((name) => `${site}/${name}/link`))
    // Back from the review leads to the form, not to a page that was signed.
    expect(openPages.value.map(({ route }) => route).slice(-2)).toEqual([form, review])
  })

  test.each([
    { addresses: applicant, signed: [], missing: '投保人' },
    { addresses: both, signed: ['A'], missing: '被保人' },
    { addresses: applicant, signed: ['A'], missing: undefined },
  ])('are both needed before the application is submitted: $signed of $addresses', async (given) => {
    await begin(given.addresses)
    if (given.signed.length) sale.AXappentStr.write(signature('A'))
    const toast = vi.fn()
    const isReady = await submission.prepare({ apiInsuredDataList1: [] } as never, { toast } as never)
    expect(isReady).toBe(!given.missing)
    if (given.missing) expect(toast).toHaveBeenCalledWith(expect.stringContaining(`${given.missing}尚未签名`))
  })
})
