import { beforeEach, describe, expect, test, vi } from 'vitest'
import type { ApplicationRecord } from '@/domain/application/record'
import { submissionBody } from '@/domain/submission/body'
import { nextStep, pageOf } from '@/domain/submission/reply'
import { beginSale, sale } from '@/handover'
import { navigateTo, pressBack, topPage } from '@/navigator'
import { prompts } from '@/prompts'
import { useSubmittedPhotos } from '@/pages/mine/ta_upLoadFiles'
import { useInfoSubmit } from '@/pages/product/infoSubmit'
import { signOut } from '@/session'
import type { Demo } from '../demo'
import { hurry, runPage, signIn, startApp } from './app'
import { leaveApplication } from './record'

const { openDialog } = vi.hoisted(() => ({ openDialog: vi.fn() }))
vi.mock('@/frame/dialog', () => ({ openDialog, closeDialog() {} }))
const openBrowser = vi.hoisted(() => vi.fn())
vi.mock('@/platform/systemBrowser', () => ({ openBrowser }))

const review = '/pages/product/infoSubmit'
const uploads = '/pages/mine/ta_upLoadFiles'

let demo: Demo
beforeEach(async () => {
  hurry()
  openDialog.mockReset().mockResolvedValue(true)
  openBrowser.mockReset().mockResolvedValue(true)
  demo = startApp()
  demo.applications = []
  await signIn(demo)
})

/** An application that waits on its review page; the applicant's phone is confirmed. */
async function open(productId: string) {
  const record = await leaveApplication(productId)
  sale.appntMobileCode.write('true')
  navigateTo(review)
  vi.mocked(fetch).mockClear()
  const { submission } = runPage(useInfoSubmit)!
  return { record, ...submission }
}

const sent = (path: string) =>
  vi
    .mocked(fetch)
    .mock.calls.filter(([address]) => String(address).includes(path))
    .map(([address, init]) => ({ address: String(address), body: init?.body && String(init.body) }))
const submitted = () => sent('/addInsureInfo').map(({ body }) => JSON.parse(body!))
const told = () => openDialog.mock.calls.map(([{ text }]) => text)

describe('insurers get the number of a choice', () => {
  const answer = (problemNo: string, problemText: string, problemStatus = '1') => ({
    problemNo,
    problemText,
    problemStatus,
    problemType: '0',
  })
  test.each([
    ['8001', [answer('D2', '1#张三'), answer('D3', '3'), answer('1', '1')], ['2#张三', '4', '1']],
    ['8021', [answer('2-001', '20#5'), answer('1-001', '12#2'), answer('1-002a', '5')], ['20#5', '12#3', '5']],
    [
      '8021',
      [answer('2-001', '12#2'), answer('SD-02', '0#李四#7'), answer('HN-03', '', '0')],
      ['12#3', '1#李四#7', ''],
    ],
    ['8005', [answer('P501', '12#'), answer('P501', '', '0')], ['12#1', '']],
    ['8018', [answer('1', '1')], ['1']],
  ])('%s, of %j', (insurer, answers, texts) => {
    const record = { id: '', apiHealthNoticeVoList: answers } as unknown as ApplicationRecord
    const before = structuredClone(record)
    const textsSent = () =>
      submissionBody(record, insurer, sale).apiHealthNoticeVoList.map(({ problemText }) => problemText)
    expect([textsSent(), textsSent(), record]).toEqual([texts, texts, before])
  })
})

test('insurer 8091 gets the answers of applicant and insured with their remarks, of this sale only', () => {
  const record = { apiHealthNoticeVoList: [] } as unknown as ApplicationRecord
  const answersSent = () => submissionBody(record, '8091', sale).apiHealthNoticeVoList
  sale.form.remove()
  expect(answersSent()).toEqual([])
  sale.form.write({
    insuremessage: ['I01A_I01A09_1/旅行'],
    insuredmessage: ['I01B_I01B27/50/3.2'],
    toutextarea: '旅行;',
    beitextarea: '',
    imgList: [],
  })
  expect(answersSent()).toEqual([
    { problemType: 0, problemNo: 'I01A', serialNumber: 'I01A09', problemText: '1/旅行' },
    { problemType: 1, problemNo: 'I01B', serialNumber: 'I01B27', problemText: '/50/3.2' },
    { problemType: -1, problemNo: 0, serialNumber: 1, problemText: '旅行;' },
    { problemType: -1, problemNo: 0, serialNumber: 2, problemText: '' },
  ])
})

test.each([
  [{ type: 0, prodType: '7' }, `${uploads}?insuredId=9`],
  [{ type: '0', prodType: 4 }, '/pages/product/payment?id=9&type=1&prodType=4'],
  [{ type: 4, prodType: 4 }, `${uploads}?insuredId=9&bnSLId=C1`],
  [{ type: '', prodType: 4 }, 'underwriting'],
  [{ type: 0, prodType: '' }, 'orders'],
])('an answer of %j leads to %s', (codes, destination) => {
  const step = nextStep({ ...codes, insureId: '9', message: 'C1' })
  expect(pageOf(step) ?? step.to).toBe(destination)
})

describe('"提交"', () => {
  test('waits for the code that the applicant was sent', async () => {
    const { mobile, submit } = await open('5f660e14eb2342e88e5c0404ccef60e5')
    sale.appntMobileCode.write('false')
    await submit()
    await mobile.verify()
    expect([mobile.open.value, prompts.toast]).toEqual([true, '请先获取验证码'])

    demo.answer('/api/send/sendMessage', 'lost', 1)
    await mobile.code.get()
    mobile.typed.value = '12345'
    await mobile.verify()
    expect(prompts.toast).toBe('请输入六位验证码')
    mobile.typed.value = demo.codes.get('13800138000')!
    await mobile.verify()
    expect([mobile.open.value, mobile.passes(), submitted()]).toEqual([false, true, []])

    beginSale()
    await submit()
    expect([mobile.open.value, prompts.toast]).toEqual([false, '投保信息已失效，请返回重新填写'])
  })

  test('submits once, however often it is tapped, and goes on to the documents', async () => {
    const { record, submit } = await open('804abbf52a18408d8ea631a0a6552af1')
    await Promise.all([submit(), submit(), submit()])
    const [body, ...more] = submitted()
    expect([body.productId, body.apiInsuredDataList1, more]).toEqual([record.productId, undefined, []])
    const [{ id, state }] = demo.applications
    expect([state, topPage.value]).toMatchObject(['submitted', { route: uploads, query: { insuredId: id } }])
  })

  test('can be repeated when the service says no', async () => {
    const { submit } = await open('804abbf52a18408d8ea631a0a6552af1')
    demo.answer('/addInsureInfo', 'refused', 1)
    await submit()
    expect([topPage.value!.route, prompts.toast]).toEqual([review, expect.stringContaining('拒绝')])
    await submit()
    expect([topPage.value!.route, told().at(-1)]).toEqual([uploads, '请确认信息是否正确'])
  })

  test('says something also where the insurer refuses without a reason', async () => {
    const { submit } = await open('804abbf52a18408d8ea631a0a6552af1')
    vi.mocked(fetch).mockResolvedValueOnce(Response.json({ code: 200, data: { type: 1, message: null } }))
    await submit()
    expect([told().at(-1), topPage.value!.route]).toEqual(['系统异常，请联系管理员。', review])
  })

  const noAnswers = { 'no data': { code: 200, data: null }, 'no id': { code: 200, data: { type: 0, prodType: 1 } } }
  test.each(['lost', '500', 'http500', 'no data', 'no id'] as const)(
    'asks before an application goes out again that may have arrived: %s',
    async (kind) => {
      const { record, submit } = await open('804abbf52a18408d8ea631a0a6552af1')
      if (kind in noAnswers) vi.mocked(fetch).mockResolvedValueOnce(Response.json(noAnswers[kind as 'no data']))
      else demo.answer('/addInsureInfo', kind as 'lost', 1)
      await submit()
      expect(told().at(-1)).toContain('可能已经提交')
      expect([topPage.value!.route, sale.insureInfoData.read()]).toEqual([review, record])

      openDialog.mockResolvedValueOnce(false)
      await submit()
      expect(told().at(-1)).toContain('投保人王小明、被保人王小明的投保单可能已经提交')
      expect(topPage.value!.route).toBe('/pages/mine/myOrdersNew')
      // Also where the agent has gone back to the form meanwhile.
      navigateTo(review)
      await runPage(useInfoSubmit)!.submission.submit()
      expect([topPage.value!.route, submitted().length]).toEqual([uploads, 2])
    },
  )

  test('lets the agent leave an open submission only knowingly', async () => {
    const { submit } = await open('804abbf52a18408d8ea631a0a6552af1')
    let arrive = () => {}
    const answered = vi.mocked(fetch).getMockImplementation()!
    vi.mocked(fetch).mockImplementationOnce(async (address, init) => {
      await new Promise<void>((resolve) => (arrive = resolve))
      return answered(address, init)
    })
    const submission = submit()
    await vi.waitFor(() => expect(submitted()).toHaveLength(1))
    openDialog.mockResolvedValueOnce(false)
    pressBack()
    await vi.waitFor(() => expect(openDialog).toHaveBeenCalledTimes(2))
    expect(topPage.value!.route).toBe(review)
    pressBack()
    await vi.waitFor(() => expect(topPage.value!.route).not.toBe(review))
    const left = topPage.value
    arrive()
    await submission
    expect([topPage.value, prompts.toast]).toEqual([left, expect.stringContaining('全部投保单列表')])
  })

  test('submits anew, under the new id, what has been recorded', async () => {
    const { verdict, submit } = await open('b4e5e7e42f854cad8382ffca5f3f2f68')
    await submit()
    const { title, yes } = verdict.popup.value!
    await yes.run()
    const [first, second] = submitted()
    expect([title, first.id, first.selfFlag, second.id]).toEqual(['信泰双录提示', '', 'N', demo.applications[0].id])
    expect([topPage.value!.route, demo.applications.length]).toEqual([uploads, 1])
  })

  test('changes an accepted application when the agent has gone back, and makes no second one', async () => {
    const { submit } = await open('392ceadf0f814114bcaa3f4dbccd3a96')
    await submit()
    navigateTo(review)
    const again = runPage(useInfoSubmit)!
    await again.submission.submit()
    expect(told().at(-1)).toBe('投保人王小明、被保人王小明的投保单已提交过，是否按现在的信息重新提交？')
    expect([submitted().length, demo.applications.length]).toEqual([2, 1])

    demo.applications[0].state = 'paid'
    navigateTo(review)
    await runPage(useInfoSubmit)!.submission.submit()
    expect([prompts.toast, topPage.value!.route]).toEqual(['保费已支付，投保单不能再修改', review])
  })

  test.each(['appntIdNo', 'insuredIdNo'])(
    'leaves an accepted application alone once its %s is another',
    async (key) => {
      const { record, submit } = await open('392ceadf0f814114bcaa3f4dbccd3a96')
      await submit()
      const [{ id }] = demo.applications
      const answers: Record<string, string> = { relaToAppnt: '子女:32', [key]: '11010119920708002X' }
      const apiInsuredDataList1 = record.apiInsuredDataList1.map((item) => ({
        ...item,
        subValue: answers[item.label] ?? item.subValue,
      }))
      const apiInsuredDataList = record.apiInsuredDataList.map((data) => ({ ...data, id: 'row of the first' }))
      sale.insureInfoData.write({ ...record, id, apiInsuredDataList, apiInsuredDataList1 })
      navigateTo(review)
      await runPage(useInfoSubmit)!.submission.submit()
      const { id: sentAs, apiInsuredDataList: rows } = submitted()[1]
      expect([told().at(-1), sentAs, rows[0].id, demo.applications.length]).toEqual([
        '请确认信息是否正确',
        '',
        undefined,
        2,
      ])
    },
  )

  test('takes an application back from the underwriters to change it', async () => {
    const { verdict, submit } = await open('eb4bb847c440427cbddf89b2dc030307')
    await submit()
    await verdict.popup.value!.no!.run()
    await vi.waitFor(() => expect(demo.applications).toMatchObject([{ state: 'draft' }]))
    expect([verdict.popup.value, topPage.value!.route]).toEqual([undefined, review])
    await submit()
    expect([told().at(-1), demo.applications.length]).toEqual(['请确认信息是否正确', 1])
  })

  test.each([
    ['keeps the photos of an application in which an id number was corrected', '王小明', true],
    ['wants new photos of an application that has become another customer’s', '李四', false],
  ])('%s', async (_, appntName, areKept) => {
    const { record, verdict, submit } = await open('eb4bb847c440427cbddf89b2dc030307')
    await submit()
    await verdict.popup.value!.no!.run()
    const [application] = demo.applications
    await vi.waitFor(() => expect(application.state).toBe('draft'))
    application.photos = { 1: { content: new Uint8Array(), contentType: 'image/jpeg', imgInfo: '' } }

    const answers: Record<string, string> = { appntIdNo: '11010119920708002X', appntName }
    const apiInsuredDataList1 = record.apiInsuredDataList1.map((item) => ({
      ...item,
      subValue: answers[item.label] ?? item.subValue,
    }))
    sale.insureInfoData.write({ ...record, id: application.id, apiInsuredDataList1 })
    navigateTo(review)
    await runPage(useInfoSubmit)!.submission.submit()
    navigateTo(uploads, { insuredId: application.id })
    const { upload } = runPage(useSubmittedPhotos)
    await vi.waitFor(() => expect(upload.state.value).toBe('ready'))
    expect(upload.tiles.value.some(({ stored }) => stored)).toBe(areKept)
  })

  test('leaves an application alone that the underwriters keep, once it is for somebody else', async () => {
    const { record, verdict, submit } = await open('eb4bb847c440427cbddf89b2dc030307')
    await submit()
    demo.answer('/peopleDeleteInsured', 'refused', 1)
    await verdict.popup.value!.no!.run()
    const apiInsuredDataList1 = record.apiInsuredDataList1.map((item) =>
      item.label === 'appntIdNo' ? { ...item, subValue: '11010119920708002X' } : item,
    )
    sale.insureInfoData.write({ ...record, id: demo.applications[0].id, apiInsuredDataList1 })
    navigateTo(review)
    await runPage(useInfoSubmit)!.submission.submit()
    expect([submitted()[1].id, demo.applications.length]).toEqual(['', 2])
  })

  test('keeps what insurer 8004 has asked: the documents depend on it, whoever was sold to since', async () => {
    const { submit } = await open('c940131af6404857a998efe639edbc30')
    sale.xintaiSelfFlag.write('N')
    // The next sale begins before the reply has come.
    const answer = vi.mocked(fetch).getMockImplementation()!
    vi.mocked(fetch).mockImplementationOnce((...request) => (beginSale(), answer(...request)))
    await submit()
    const lastDocuments = async () => {
      navigateTo(uploads, { insuredId: demo.applications[0].id })
      const { upload } = runPage(useSubmittedPhotos)
      await vi.waitFor(() => expect(upload.state.value).toBe('ready'))
      return upload.tiles.value.slice(-3).map(({ type }) => type)
    }
    sale.xintaiSelfFlag.write('Y')
    expect(await lastDocuments()).toEqual(['331', '332', '335'])
    signOut()
    await signIn(demo)
    expect(await lastDocuments()).toEqual(['331', '332', '335'])
  })

  test('leaves the record as it is where more documents are wanted', async () => {
    const { record, submit } = await open('50e7aa236e2b43dd8e31ebbc809d5e5c')
    await submit()
    const [{ id }] = demo.applications
    expect(sale.addInsureInfo.read()).toMatchObject({ ...record, id, organCode: '8021' })
    expect(topPage.value!.route).toBe('/pages/mine/ax_upLoadFiles')
    // Whoever goes back submits no second one.
    pressBack()
    await submit()
    expect([submitted()[1].id, demo.applications.length]).toEqual([id, 1])
  })

  test('opens the address of the payment, and only that the next time', async () => {
    const { submit } = await open('e3da7dcfc97a4fd9b75b0fdd55a8a97c')
    openBrowser.mockResolvedValue(false)
    await submit()
    await submit()
    expect([submitted().length, sent('/DaDi/PayUrl').length]).toEqual([1, 2])
    expect(told()).toEqual(['请确认信息是否正确', '提交成功，请支付。'])
    expect(openBrowser).toHaveBeenLastCalledWith(
      expect.stringMatching(/&name=%E5%9C%A8%E7%BA%BF%20%E6%94%AF%E4%BB%98$/),
    )
  })

  test('sends both signatures: one given here, one on the customer’s own phone', async () => {
    const { record, submit } = await open('c2f7bb7a29da475b86d78567506bfc90')
    sale.AXinsuredStr.write('%2Fa%3Bb.png;%E6%9D%8E')
    sale.appntShearAX.write('true')
    await submit()
    const idNumber = record.apiInsuredDataList1.find(({ label }) => label === 'appntIdNo')!.dataLabel
    expect(sent('queryRedis').map(({ address }) => address.split('?')[1])).toEqual([`appntIdNo=${idNumber}`])
    expect(submitted()[0].signList).toEqual([
      { clientDataType: '902', clientDataPath: '/a;b.png', signTxt: '李' },
      { clientDataType: '901', clientDataPath: `/signature/${idNumber}.png`, signTxt: `${idNumber};已签名` },
    ])
    expect(topPage.value!.route).toBe('/pages/product/payAX')
  })

  test('leads to the signature, whose address is kept without the agent’s token', async () => {
    const { submit } = await open('392ceadf0f814114bcaa3f4dbccd3a96')
    await submit()
    expect(topPage.value).toMatchObject({ route: '/pages/index/signView', query: { organCode: '8021' } })
    expect(sale.signUrl.read()).toMatch(/signature\?name=/)
    expect(sale.signUrl.read()).not.toContain('a token')
  })
})
