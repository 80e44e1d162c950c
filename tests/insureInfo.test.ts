import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { createApp, nextTick, shallowRef, type Component } from 'vue'
import { enter } from '@/components/rows/line'
import TextRow from '@/components/rows/TextRow.vue'
import { fieldOf, valueOf } from '@/domain/application/form'
import { chooseOption } from '@/domain/application/edit'
import type { InsureItem } from '@/domain/application/items'
import type { ApplicationRecord } from '@/domain/application/record'
import type { SavedApplication } from '@/domain/application/saved'
import { typeAmount } from '@/domain/trial/changes'
import { choose, chosenOption, isSinglePayment, parametersOf } from '@/domain/trial/choices'
import { generalForm } from '@/domain/trial/handoff'
import { parameterType, type Product } from '@/domain/trial/product'
import { coversApplicant } from '@/domain/trial/riders'
import { shownTotal } from '@/domain/trial/total'
import { navigateBack, navigateTo, pressBack, topPage } from '@/navigator'
import { prompts } from '@/prompts'
import { pageKey } from '@/page'
import { loginPage } from '@/routes'
import { useInfoSubmit } from '@/pages/product/infoSubmit'
import { useInsureInfo } from '@/pages/product/insureInfo'
import InsureInfo from '@/pages/product/insureInfo.vue'
import { copyFirstAccount, copyFromApplicant } from '@/pages/product/insureInfo/copies'
import EntryConfirmation from '@/components/application/EntryConfirmation.vue'
import { noticeAnswers, webNoticeAnswers } from '@/pages/product/insureInfo/opening'
import { storage } from '@/storage'
import type { Demo } from '../demo'
import { products } from '../demo/sale/catalogue'
import { runPage, sentTo, settled, signIn, startApp, stopAging } from './app'
import { formWith, insured, policy } from './insureForm'
import { agree, fillIn, handOver, open, request } from './insurePage'

const { openDialog } = vi.hoisted(() => ({ openDialog: vi.fn() }))
vi.mock('@/frame/dialog', () => ({ openDialog, closeDialog() {} }))

const drawn = vi.hoisted((): string[] => [])
vi.mock('@/components/application/itemFeatures', async (original) => {
  const features = await original<typeof import('@/components/application/itemFeatures')>()
  const shownValue = (item: InsureItem) => (drawn.push(item.label), features.shownValue(item))
  return { ...features, shownValue }
})

const illness = '804abbf52a18408d8ea631a0a6552af1'
const childIllness = '78242bc9b1964654aa70e42a4b48c928'
const idNumber = '110101199003070011'
const childsBirthday = '2021-01-02'

let demo: Demo
beforeEach(async () => {
  stopAging()
  openDialog.mockReset().mockResolvedValue(true)
  demo = startApp()
  await signIn(demo)
})
afterEach(settled)

const told = () => openDialog.mock.calls.map(([{ text }]) => text)

describe('a new application', () => {
  test('begins with the price of the product page, but without a waiver', async () => {
    const waiver = { riskId: 'w', riskCode: 'W', riskName: '豁免', exemptFlag: '1', insured: 1, parameterList: [] }
    await handOver(illness, { additionalRiskList: [waiver], birthday: '1995-02-03 00:00:00' })
    const { form, confirming, find } = await open()

    const [first] = sentTo('productComputeChange')
    expect(first).toMatchObject({ productId: illness, birthday: '1995-02-03', additionalRiskList: [{ insured: 0 }] })
    expect(first.insureBirthday).toBeUndefined()
    expect([valueOf(form, 'appntBirthday'), find('appntBirthday').isDisable]).toEqual(['1995-02-03', true])
    expect(form.productInfo.maxBirthday).toMatch(/^\d{4}-\d\d-\d\d$/)
    expect([form.istrialSuccess, confirming.value]).toEqual([true, true])
  })

  test('names the waiver that it dropped while it can be chosen again', async () => {
    await handOver(childIllness)
    const { form, trial, waiverToChoose } = await open()
    const { riskName } = form.productInfo.additionalRiskList!.find(coversApplicant)!
    expect(waiverToChoose.value).toBe(riskName)
    trial.toggle(trial.offeredRiders().find(coversApplicant)!)
    expect(waiverToChoose.value).toBeUndefined()
  })

  test('shows nothing without a product, and can be left', () => {
    navigateTo(generalForm)
    const { form } = runPage((page) => useInsureInfo(page, shallowRef(null)))
    expect([form.insureItemList, topPage.value!.overlay.shown]).toEqual([[], false])
  })

  test.each([
    ['did not come', () => demo.answer('selectInsureItem', 'refused', 1)],
    ['are none', () => vi.mocked(fetch).mockResolvedValueOnce(Response.json({ code: 200, data: [] }))],
  ])('whose fields %s can ask for them again', async (_, goWrong) => {
    await handOver(illness)
    goWrong()
    navigateTo(generalForm)
    const { form, failed, begin } = runPage((page) => useInsureInfo(page, shallowRef(null)))
    await vi.waitFor(() => expect(failed.value).toBe(true))
    await begin()
    expect([form.insureItemList.length > 0, failed.value]).toEqual([true, false])
  })

  test('comes back from the service as it was saved', async () => {
    await handOver(illness)
    const saving = await open()
    saving.fields.enter(saving.find('appntIdNo'), idNumber)
    await fillIn(saving)
    // A double tap.
    await Promise.all([saving.submission.save(), saving.submission.save()])
    expect([told(), prompts.toast]).toEqual([[expect.stringContaining('是否暂存')], '提交成功'])

    const { insuredId } = saving.form
    const saved = await request<{ apiRateComputeVO: Product }>('/api/insured/insuredInfo', { insuredId })
    storage.write('insuredInfo', saved)
    storage.set('informData', '[]')
    const { form, find, confirming } = await open('?pageType=1')
    expect([form.insuredId, form.productInfo.prodName]).toEqual([insuredId, saved.apiRateComputeVO.mainRisk!.riskName])
    expect([find('appntName').subValue, find('appntMaritalStatus').defValue]).toEqual(['王小明', '未婚'])
    expect(sentTo('productComputeChange')).toMatchObject([{ birthday: '1990-03-07' }])
    expect([storage.get('informData'), confirming.value]).toEqual(['', false])
  })

  test.each([
    [illness, '1990-01-01', ['1990-01-01', '']],
    // Insured is whoever applies, until the agent says otherwise: no child.
    [illness, childsBirthday, ['', '']],
    [childIllness, childsBirthday, ['', childsBirthday]],
  ])('of product %s for somebody born on %s is priced so until the form knows them', async (id, birthday, known) => {
    await handOver(id, { birthday })
    const { trial, premium, find } = await open()
    expect(['appntBirthday', 'insuredBirthday'].map((label) => find(label).subValue)).toEqual(known)
    trial.follow(typeAmount(trial.panel.product.mainRisk!, '200000'))
    await premium.settled()
    expect(sentTo('productComputeChange')).toMatchObject([{ birthday }, { birthday, mainRisk: { amount: '200000' } }])
  })
})

describe('a saved application', () => {
  /** As the order lists open it. */
  async function reopen(change: (product: Product) => void = () => {}) {
    const { id } = demo.applications.find(({ state, productId }) => state === 'draft' && productId === illness)!
    const saved = await request<SavedApplication>('/api/insured/insuredInfo', { insuredId: id })
    const { mainRisk, additionalRiskList } = saved.apiRateComputeVO
    change({ id: illness, mainRisk, additionalRiskList })
    storage.write('insuredInfo', saved)
    storage.write('productInfo1', { mainRisk, additionalRiskList, insOrganCodeId: saved.organCode })
    return saved.apiRateComputeVO
  }

  test('shows what it cost, though there is no new price', async () => {
    const { computeResult } = await reopen()
    demo.answer('productComputeChange', 'refused', 1)
    const { form } = await open('?pageType=1')
    expect(shownTotal(form.productInfo)).toBe(computeResult)
  })

  test('without sex and birthday is priced for whom the id number tells', async () => {
    await reopen()
    const saved = storage.read<SavedApplication>('insuredInfo')!
    const values: Record<string, string> = { appntIdNo: '110101199003070046', appntSex: '', appntBirthday: '' }
    const apiInsuredItemList = saved.apiInsuredItemList.map((item) => ({
      ...item,
      defValue: values[item.label] ?? item.defValue,
    }))
    storage.write('insuredInfo', { ...saved, apiInsuredItemList })
    const { find } = await open('?pageType=1')
    expect([find('appntSex').defValue, find('appntBirthday').subValue]).toEqual(['女', '1990-03-07'])
    const [{ birthday, mainRisk }] = sentTo('productComputeChange')
    const [sex] = parametersOf(mainRisk, parameterType.insuredSex)
    expect([birthday, chosenOption(sex)?.name]).toEqual(['1990-03-07', '女'])
  })

  test('keeps to the riders that go with a single payment', async () => {
    await reopen(({ mainRisk }) => {
      const [periods] = parametersOf(mainRisk, parameterType.paymentPeriod)
      choose(periods, isSinglePayment)
    })
    const { trial } = await open('?pageType=1')
    const renewable = trial.offeredRiders().find(({ lengthRiskLog }) => lengthRiskLog === 'X')!
    trial.toggle(renewable)
    expect([prompts.toast, renewable.insured]).toEqual(['缴费期间/交费期间为“趸交”时，不可投保此险种。', 0])
  })

  test('keeps what the insurer’s web notice has said, but not unasked for somebody else', async () => {
    await reopen()
    const notice = [{ problemNo: '3', problemType: '0', problemStatus: '1', serialNumber: 'N1' }]
    storage.write('insuredInfo', { ...storage.read<SavedApplication>('insuredInfo'), apiHealthNoticeVoList: notice })
    storage.set('healthType', '2')
    const page = await open('?pageType=1')
    const known = page.find('appntIdNo').subValue
    const goOn = async (number: string) => {
      page.fields.enter(page.find('appntIdNo'), number)
      await fillIn(page)
      agree(page)
      openDialog.mockClear().mockResolvedValueOnce(false)
      await page.submission.next()
      return [told(), topPage.value!.route]
    }
    expect(await goOn(idNumber)).toEqual([[expect.stringContaining('如果换了人')], generalForm])
    expect(await goOn(known)).toEqual([[], '/pages/product/infoSubmit'])
    expect(storage.read('healthTypeWV')).toEqual(notice)
  })

  test('whose product can not be asked for can be opened again', async () => {
    await reopen()
    demo.answer('productDetailsInit', 'refused', 1)
    navigateTo(generalForm + '?pageType=1')
    const { form, failed, begin } = runPage((page) => useInsureInfo(page, shallowRef(null)))
    await vi.waitFor(() => expect(failed.value).toBe(true))
    await begin()
    expect([form.insureItemList.length > 0, failed.value]).toEqual([true, false])
  })
})

test('back asks first while there are answers that nobody has saved', async () => {
  await handOver(illness)
  const page = await open()
  const stays = async (answer: boolean) => {
    openDialog.mockReset().mockResolvedValueOnce(answer).mockResolvedValue(true)
    pressBack()
    await new Promise((resolve) => setTimeout(resolve))
    return [told().length, topPage.value!.route === generalForm]
  }
  page.fields.enter(page.find('appntIdNo'), idNumber)
  await page.premium.settled()
  expect(await stays(false)).toEqual([1, true])
  await page.submission.save()
  page.trial.follow(typeAmount(page.trial.panel.product.mainRisk!, '200000'))
  expect(await stays(false)).toEqual([1, true])
  await page.submission.save()
  expect(await stays(false)).toEqual([0, false])

  await open()
  expect(await stays(false)).toEqual([0, false])
  const left = await open()
  left.fields.enter(left.find('appntName'), '王小明')
  expect(await stays(true)).toEqual([1, false])
})

test('back asks nothing where the application was submitted, unless it was changed since', async () => {
  await handOver('e4170b9d3c5f4a2e8d61f7a90c2b5836')
  const page = await open()
  await fillIn(page)
  agree(page)
  await page.submission.next()
  storage.set('appntMobileCode', 'true')
  await runPage(useInfoSubmit)!.submission.submit()
  expect(topPage.value!.route).toBe('/pages/product/payment')
  navigateBack(2)
  openDialog.mockReset().mockResolvedValue(false)

  const mobile = page.find('appntMobile')
  const before = mobile.defValue
  page.fields.enter(mobile, '13900139000')
  pressBack()
  await settled()
  expect([told(), topPage.value!.route]).toEqual([['离开后，未保存的内容将丢失。'], generalForm])
  page.fields.enter(mobile, before)
  pressBack()
  expect([told().length, topPage.value!.route]).toEqual([1, loginPage])
})

test('a slow first price does not take the place of the one for the id number typed meanwhile', async () => {
  await handOver(illness)
  const answered = vi.mocked(fetch).getMockImplementation()!
  let release = () => {}
  const released = new Promise<void>((resolve) => (release = resolve))
  vi.mocked(fetch).mockImplementation((address, init) => {
    const isFirst = String(address).endsWith('productComputeChange') && sentTo('productComputeChange').length === 1
    return isFirst ? released.then(() => answered(address, init)) : answered(address, init)
  })
  navigateTo(generalForm)
  vi.mocked(fetch).mockClear()
  const { form, fields, premium } = runPage((page) => useInsureInfo(page, shallowRef(null)))
  await vi.waitFor(() =>
    expect([form.insureItemList.length > 0, sentTo('productComputeChange').length]).toEqual([true, 1]),
  )
  fields.enter(fieldOf(form, 'appntIdNo')!, idNumber)
  await premium.settled()
  const { computeResult } = form.productInfo
  release()
  await settled()
  expect(form.productInfo).toMatchObject({ computeResult, birthday: '1990-03-07' })
})

test('a sign-in that ends while the form is priced leads to the sign-in page, and nothing else is said', async () => {
  await handOver(illness)
  const { premium } = await open()
  prompts.toast = ''
  vi.mocked(fetch).mockResolvedValueOnce(Response.json({ code: 401 }))
  premium.recompute()
  await premium.settled()
  expect([topPage.value!.route, prompts.toast]).toEqual([loginPage, '登录已失效，请重新登录'])
})

describe('"下一步"', () => {
  test.each([
    ['1', `/pages/inform/${illness}`],
    ['2', '/pages/product/infoSubmit'],
    ['', '/pages/product/infoSubmit'],
  ])('with notice kind %j leads to %s, with the price of what was typed last', async (healthType, next) => {
    await handOver(illness)
    storage.set('healthType', healthType)
    const page = await open('?impartcode=3-7&serialNumber=N1')
    agree(page)
    // The new price brings its clauses unread.
    page.fields.enter(page.find('appntIdNo'), idNumber)
    await page.submission.next()
    expect([told(), topPage.value!.route]).toEqual([['请阅读产品条款'], generalForm])

    await fillIn(page)
    agree(page)
    await page.submission.next()
    expect([told().slice(1), topPage.value!.route]).toEqual([[], next])
    expect(storage.read('insureInfoData')).toMatchObject({ apiRateComputeVO: { birthday: '1990-03-07' } })
    const answers = storage.read<{ problemNo: string }[]>('healthTypeWV')?.map(({ problemNo }) => problemNo)
    expect(answers).toEqual(healthType === '2' ? ['3', '7'] : undefined)
  })

  test('leads nobody else on unasked with what the insurer’s web notice has said of the last customer', async () => {
    await handOver(illness)
    storage.set('healthType', '2')
    const page = await open('?impartcode=3-7&serialNumber=N1')
    const goOn = async (name: string, number: string) => {
      page.fields.enter(page.find('appntName'), name)
      page.fields.enter(page.find('appntIdNo'), number)
      await fillIn(page)
      agree(page)
      openDialog.mockClear().mockResolvedValueOnce(false)
      await page.submission.next()
      const { route } = topPage.value!
      if (route !== generalForm) navigateBack()
      return [told(), route]
    }
    const passes = [[], '/pages/product/infoSubmit']
    expect(await goOn('王小明', '110101199003070046')).toEqual(passes)
    // A mistyped number.
    expect(await goOn('王小明', idNumber)).toEqual(passes)
    expect(await goOn('李小红', '110101199003070046')).toEqual([[expect.stringContaining('如果换了人')], generalForm])
    expect(await goOn('王小明', idNumber)).toEqual(passes)
  })

  test.each([
    ['come', 1, [['请阅读投保须知'], generalForm]],
    ['fail', 2, [[], '/pages/product/infoSubmit']],
  ] as const)('waits for agreements that are asked for once more, and %s', async (_, times, outcome) => {
    vi.spyOn(console, 'error').mockImplementation(() => {})
    demo.answer('/selectProtocol', 'lost', times)
    await handOver(illness)
    const page = await open()
    await fillIn(page)
    agree(page)
    await page.submission.next()
    expect([told(), topPage.value!.route]).toEqual(outcome)
  })

  test('waits for the price of what was changed after a phone call while agreements were on their way', async () => {
    vi.spyOn(console, 'error').mockImplementation(() => {})
    demo.answer('/selectProtocol', 'lost', 1)
    await handOver(illness)
    const page = await open()
    await fillIn(page)
    let answer: (reply: Response) => void
    vi.mocked(fetch).mockReturnValueOnce(new Promise((resolve) => (answer = resolve)))
    agree(page)
    const goingOn = page.submission.next()
    await nextTick()
    page.trial.follow(typeAmount(page.trial.panel.product.mainRisk!, '200000'))
    answer!(Response.json({ code: 200, data: [] }))
    await goingOn
    expect([told(), topPage.value!.route]).toEqual([['请阅读产品条款'], generalForm])
  })

  test('sells nothing whose price comes without a premium, until it is asked for again', async () => {
    await handOver(illness)
    const page = await open()
    await fillIn(page)
    agree(page)
    const mainRisk = { ...page.form.productInfo.mainRisk, premium: null }
    vi.mocked(fetch).mockResolvedValueOnce(Response.json({ code: 200, data: { productRateVO: { mainRisk } } }))
    page.premium.recompute()
    await page.submission.next()
    expect([prompts.toast, topPage.value!.route]).toEqual(['保费试算失败，请重试', generalForm])
    page.premium.repeat()
    await page.premium.settled()
    agree(page)
    await page.submission.next()
    expect(topPage.value!.route).not.toBe(generalForm)
  })

  test('sells no choices that the service refuses, but shows what it made of them', async () => {
    await handOver(illness)
    const page = await open()
    await fillIn(page)
    agree(page)
    const mainRisk = { ...page.form.productInfo.mainRisk, amount: 50000, premium: null }
    const data = { productRateVO: { mainRisk }, validateMsg: '保额过高' }
    vi.mocked(fetch).mockResolvedValueOnce(Response.json({ code: 200, data }))
    page.premium.recompute()
    await page.submission.next()
    expect([prompts.toast, page.form.productInfo.mainRisk?.amount]).toEqual(['保额过高', 50000])
    expect(topPage.value!.route).toBe(generalForm)
  })

  test('waits until the agent has seen what became of an amount', async () => {
    await handOver(illness)
    const page = await open()
    await fillIn(page)
    agree(page)
    page.trial.follow(typeAmount(page.trial.panel.product.mainRisk!, '5'))
    await page.submission.next()
    expect([told(), topPage.value!.route]).toEqual([[expect.stringContaining('保额不得')], generalForm])
    agree(page)
    await page.submission.next()
    expect(topPage.value!.route).not.toBe(generalForm)
  })

  test('sells a form that lay open for two days at the age and from the first day of today', async () => {
    await handOver('f862b193334048cd80bac7b06421a100')
    const page = await open()
    await fillIn({ ...page, usualBirthday: '1997-01-02' })
    agree(page)
    const { computeResult } = page.form.productInfo
    vi.setSystemTime(new Date(2027, 0, 3, 9))
    await page.submission.next()
    await page.submission.next()
    const passed = ['投保人信息中的证件有效期止期已过，请重新选择', '保单信息中的保单生效日已过，现改为2027-01-04']
    expect(told()).toEqual(passed)
    // The new price brings its clauses unread.
    agree(page)
    const end = page.find('appntIdExpDate')
    enter(page.fields.lineOf(end), end, '2036-01-01')
    await page.submission.next()
    expect([told().slice(2), topPage.value!.route]).toEqual([[], '/pages/product/infoSubmit'])
    const { apiRateComputeVO, apiInsuredDataList1 } = storage.read<ApplicationRecord>('insureInfoData')!
    expect(apiRateComputeVO.computeResult).not.toBe(computeResult)
    expect(apiInsuredDataList1.find(({ label }) => label === 'startDate')!.subValue).toBe('2027-01-04')

    vi.setSystemTime(new Date(2027, 0, 4, 9))
    await runPage(useInfoSubmit)!.submission.submit()
    expect(told().slice(2)).toEqual([expect.stringContaining('保单生效日已过')])
  })

  test('tells when the app lacks the product’s notice', async () => {
    await handOver(illness)
    storage.set('healthType', '1')
    const page = await open()
    await fillIn(page)
    agree(page)
    page.form.productInfo.id = 'newer'
    await page.submission.next()
    await vi.waitFor(() => expect(told()).toEqual(['当前版本没有该产品的健康告知，请更新App后再投保']))
    expect(topPage.value!.route).toBe(generalForm)
  })

  test('tells when the insurer of the application can not be reached', async () => {
    await handOver('c2f7bb7a29da475b86d78567506bfc90')
    const page = await open()
    await fillIn(page)
    agree(page)
    const answered = vi.mocked(fetch).getMockImplementation()!
    vi.mocked(fetch).mockImplementation(async (address, init) =>
      String(address).endsWith('/signature') ? new Response('', { status: 502 }) : answered(address, init),
    )
    await page.submission.next()
    expect([told(), prompts.toast, topPage.value!.route]).toEqual([[], '系统异常，请联系管理员。', generalForm])
  })

  test('does not ask the insurer’s question once the agent has gone back', async () => {
    await handOver(products.find(({ insOrganCodeId }) => insOrganCodeId === '8004')!.id)
    const page = await open()
    await fillIn(page)
    // A relative of the agent, by her name.
    page.fields.enter(page.find('appntName'), '林芳')
    agree(page)
    const answered = vi.mocked(fetch).getMockImplementation()!
    vi.mocked(fetch).mockImplementation((address, init) => {
      if (String(address).endsWith('onlineTryCompute')) navigateBack()
      return answered(address, init)
    })
    // It would wait for the answer for ever.
    page.submission.next()
    await vi.waitFor(() => expect(sentTo('onlineTryCompute')).toHaveLength(1))
    await settled()
    expect([told(), storage.get('xintaiSelfFlag')]).toEqual([[], ''])
  })

  test('leads nowhere once the agent has gone back', async () => {
    await handOver(illness)
    const { submission } = await open()
    const ending = submission.next()
    navigateBack()
    const { route: shown } = topPage.value!
    await ending
    expect([told(), topPage.value!.route]).toEqual([[], shown])
  })

  test.each([
    ['an unknown reason', async () => Response.json({ code: 300 }), '保费试算失败，请重试', false],
    ['a reason', async () => Response.json({ code: 300, message: '暂停销售' }), '暂停销售', false],
    ['no connection', () => Promise.reject(new TypeError('offline')), '网络连接失败，请检查网络', true],
  ])('waits for a price after %s', async (_, reply, text) => {
    await handOver(illness)
    const { form, premium, submission, find, fields } = await open()
    const { computeResult } = form.productInfo
    vi.mocked(fetch).mockImplementationOnce(reply)
    fields.enter(find('appntIdNo'), idNumber)
    prompts.toast = ''
    await submission.next()
    expect([prompts.toast, form.productInfo.computeResult, premium.missed.value]).toEqual([text, computeResult, true])

    premium.repeat()
    await premium.settled()
    expect([form.computeTip, premium.missed.value, form.productInfo.birthday]).toEqual(['', false, '1990-03-07'])
  })
})

test('places that could not be had are asked for again', async () => {
  await handOver(illness)
  const answered = vi.mocked(fetch).getMockImplementation()!
  vi.mocked(fetch).mockImplementation((address, init) =>
    String(address).endsWith('selectArea') ? Promise.reject(new TypeError('offline')) : answered(address, init),
  )
  const { fields } = await open()
  expect(await fields.pageHelp.homeRegions()).toEqual([])
  vi.mocked(fetch).mockImplementation(answered)
  expect(await fields.pageHelp.homeRegions()).not.toEqual([])
})

test('the banks of the last chosen way to pay are offered, whichever reply is the slower', async () => {
  await handOver('af4b7919000442a3b60e161469a9e6da')
  const { fields, find } = await open()
  const answered = vi.mocked(fetch).getMockImplementation()!
  let release = () => {}
  const released = new Promise<void>((resolve) => (release = resolve))
  vi.mocked(fetch).mockImplementationOnce((...request) => released.then(() => answered(...request)))
  fields.pick(find('payType'), 0)
  fields.pick(find('payType'), 1)
  const names = () => find('bank').optValues.map(({ name }) => name)
  await vi.waitFor(() => expect(names()).not.toContain('邮政储蓄银行'))
  release()
  await settled()
  expect(names()).not.toContain('邮政储蓄银行')
})

describe('what the page is opened with', () => {
  test.each([
    ['2', { impartcode: '3-7', serialNumber: 'N1' }, ['3', '7']],
    ['2', { impartcode: '' }, []],
    ['2', {}, []],
    ['1', { impartcode: '3-7' }, []],
  ])('for notice kind %s, %o names the points %j', (healthType, query, points) => {
    storage.set('healthType', healthType)
    const answers = webNoticeAnswers(query)
    expect(answers.map(({ problemNo }) => problemNo)).toEqual(points)
    if (points.length) expect(answers[0]).toMatchObject({ problemType: '0', problemStatus: '1', serialNumber: 'N1' })
  })

  test.each(['[{"problemNo":"1"}]', encodeURIComponent('[{"problemNo":"1"}]')])('answers are read from %s', (text) => {
    expect(noticeAnswers({ informData: text })).toEqual([{ problemNo: '1' }])
  })
  test.each(['', '[{', '{}', '%'])('%j holds no answers', (informData) => {
    expect(noticeAnswers({ informData })).toEqual([])
  })
})

describe('copying', () => {
  test('takes the region along with the address, and leaves it with the phone', () => {
    const person = (key: string) => [key + 'Address', key + 'Area', key + 'Mobile'].map((label) => insured(label))
    const { form, find, set } = formWith([...person('appnt'), ...person('insured')])
    set({ appntAddress: '某路1号', appntArea: '北京市', appntMobile: '138' })
    copyFromApplicant(form, find('insuredMobile'))
    expect(['Mobile', 'Area'].map((subject) => find('insured' + subject).subValue)).toEqual(['138', ''])
    copyFromApplicant(form, find('insuredAddress'))
    expect(['Address', 'Area'].map((subject) => find('insured' + subject).subValue)).toEqual(['某路1号', '北京市'])
  })

  test.each([
    ['8021', ['工商银行:0', '62220', '']],
    ['8091', ['工商银行:0', '62220', '王小明']],
  ])('takes over the first account of insurer %s', (insOrganCodeId, copied) => {
    const banks = ['bank', 'secBankCode'].map((label) => policy(label, ['工商银行', '农业银行']))
    const accounts = ['accNo', 'newAccName', 'secBankAccNo', 'accName'].map((label) => policy(label))
    const { form, find, set } = formWith([...banks, ...accounts], { insOrganCodeId })
    chooseOption(find('bank'), 0)
    set({ accNo: '62220', newAccName: '王小明' })
    copyFirstAccount(form)
    expect(['secBankCode', 'secBankAccNo', 'accName'].map((label) => find(label).subValue)).toEqual(copied)
    expect(find('secBankCode').selIndex).toBe(0)
  })
})

function mount(component: Component, values: Record<string, unknown>) {
  const root = document.createElement('div')
  createApp(component, values).provide(pageKey, topPage.value!).mount(root)
  return root
}

test('the text before the form can be closed after three seconds on screen', async () => {
  vi.useFakeTimers()
  navigateTo(generalForm)
  const page = topPage.value!
  page.begin()
  document.body.innerHTML = '<div id="app"></div>'
  mount(EntryConfirmation, { html: '请阅读' })
  const button = document.querySelector('button')!
  const after = async (seconds: number) => {
    await vi.advanceTimersByTimeAsync(seconds * 1000)
    return [button.textContent!.trim(), button.disabled]
  }
  expect(await after(1)).toEqual(['请您认真阅读后并确认(2)', true])
  page.hide()
  expect(await after(5)).toEqual(['请您认真阅读后并确认(2)', true])
  page.show()
  expect(await after(1)).toEqual(['请您认真阅读后并确认(1)', true])
  expect(await after(1)).toEqual(['确认', false])
})

test('a text counts once its field is left, and goes when it is refused', async () => {
  const left = vi.fn()
  const root = mount(TextRow, { title: '年收入', text: '', onLeave: left })
  const input = root.querySelector('textarea')!
  input.value = ' 二十 '
  input.dispatchEvent(new Event('input'))
  expect(left).not.toHaveBeenCalled()
  input.dispatchEvent(new Event('blur'))
  await nextTick()
  expect([left.mock.calls, input.value]).toEqual([[['二十']], ''])
  input.dispatchEvent(new Event('blur'))
  expect(left).toHaveBeenCalledOnce()
})

test('an answer redraws its own row and those it calls for, among two hundred', async () => {
  await handOver('17c58d896d784275856104c8819955a2')
  document.body.innerHTML = '<div id="app"></div>'
  navigateTo(generalForm)
  const root = mount(InsureInfo, {})
  topPage.value!.begin()
  const source = () => root.querySelector<HTMLElement>('[aria-label="收入来源"]')!
  await vi.waitFor(() => expect(source()).not.toBeNull())
  expect(new Set(drawn).size).toBeGreaterThan(150)

  source().click()
  await nextTick()
  drawn.length = 0
  const other = [...document.querySelectorAll<HTMLElement>('[role=option]')].at(-1)!
  other.click()
  await nextTick()
  expect(source().textContent).toContain('其他')
  expect(new Set(drawn)).toEqual(new Set(['appntIncome', 'appntIncomeNote']))
})
