import { beforeEach, describe, expect, test, vi } from 'vitest'
import { chooseOption } from '@/domain/application/edit'
import { passInsurer } from '@/domain/application/insurerStep'
import {
  applicationRecord,
  handOver,
  interimFault,
  interimRecord,
  keepSavedId,
  leaveOthers,
  outdatedBy,
  pageAfterForm,
} from '@/domain/application/record'
import { idFor, personsKey } from '@/domain/submission/sent'
import { sale, type Sale } from '@/handover'
import { createPage } from '@/page'
import { prompts, toast } from '@/prompts'
import { pages } from '@/pages'
import { productService } from '@/services'
import { storage } from '@/storage'
import { applicant, formWith, idNumber, parameter, policy, risk, today, waiver } from './insureForm'

const valuesOf = ({ apiInsuredDataList }: { apiInsuredDataList: { itemId?: string; dataLabel: string }[] }) =>
  Object.fromEntries(apiInsuredDataList.map(({ itemId, dataLabel }) => [itemId, dataLabel]))

const kept = (...keys: (keyof Sale)[]) => keys.map((key) => sale[key].read())

beforeEach(() => storage.clear())

describe('the application record', () => {
  const address = applicant('appntAddress')
  const renewal = applicant('riskRenew', ['自动续保', '不续保'], { defValue: '自动续保:0' })

  test('has every answer without blanks, and that to the renewal only while it is asked', () => {
    const { form, set } = formWith([address, renewal], { birthday: '2000-01-01', computeResult: 100 })
    set({ appntAddress: '幸福路 1号　2 室', appntBirthday: '1980-01-01' })
    const record = applicationRecord(form, '1')
    expect(valuesOf(record)).toMatchObject({ appntAddress: '幸福路1号2室', riskRenew: '', relaToAppnt: '子女:32' })
    expect(record.apiInsuredDataList1.find(({ label }) => label === 'appntAddress')).toMatchObject({
      subValue: '幸福路 1号　2 室',
      dataLabel: '幸福路1号2室',
    })
    expect(record).toMatchObject({ id: '', productId: '1', isShowAmount: '1' })
    expect(record.apiRateComputeVO).toMatchObject({ birthday: '2000-01-01', computeResult: 100, computeResult2: false })

    form.productInfo.mainRisk!.lengthRiskLog = 'X'
    expect(valuesOf(applicationRecord(form)).riskRenew).toBe('自动续保:0')
  })

  test('is left for the pages that follow', () => {
    const riskClauses = [{ clauseName: '条款', ynRequire: true }]
    const { form } = formWith([], { clientData: '1,2', riskClauses })
    const record = applicationRecord(form)
    handOver(form, record, sale)
    expect(kept('showRiskInfo', 'clientData')).toEqual(['false', '1,2'])
    expect(sale.riskClauses.read()).toEqual(riskClauses)
    expect(sale.insureInfoData.read()).toEqual(record)
  })

  test.each([
    ['2026-06-18', '2030-01-01', '2026-06-17', ''],
    ['2026-06-18', '2030-01-01', '2026-06-18', '保单信息中的start已过'],
    ['2026-06-30', '2030-01-01', '2026-06-20', '投保人或被保人的年龄已变'],
    ['2026-06-30', '2026-06-18', '2026-06-18', '被保人信息中的insuredIdExpDate已过'],
    ['2026-06-30', '1', '2026-06-18', ''],
  ])('that begins %s, with an id until %s, is outdated on %s by "%s"', (start, insuredIdExpDate, day, reason) => {
    const { form, set } = formWith([policy('start', [], { dataType: 4, defType: '1001,1030' })])
    set({ start, insuredIdExpDate, insuredBirthday: '2020-06-20' })
    expect(outdatedBy(applicationRecord(form), today, day)).toBe(reason)
  })

  test.each([
    ['1', 1, 'd6fcb89b6ee646b6898236072827240d', '/pages/inform/d6fcb89b6ee646b6898236072827240d-1?pageType=0'],
    ['1', 0, 'd6fcb89b6ee646b6898236072827240d', '/pages/inform/d6fcb89b6ee646b6898236072827240d?pageType=0'],
    ['1', '1', 'other', '/pages/inform/other?pageType=0'],
    ['2', 1, 'other', '/pages/product/infoSubmit'],
    ['', 1, 'other', '/pages/product/infoSubmit'],
  ])('with notice kind %j and waiver %j product %s goes on to %s', (healthType, waived, id, page) => {
    const { form } = formWith([], { id, additionalRiskList: [waiver(waived)] })
    expect(pageAfterForm(form, healthType)).toBe(page)
  })
})

describe('the interim save', () => {
  const answers = {
    appntIdType: '身份证:0',
    appntIdNo: idNumber('1980-01-01'),
    appntBirthday: '1980-01-01',
    insuredIdNo: idNumber('2015-01-01'),
    insuredBirthday: '2015-01-01',
  }

  test('keeps what is hidden, and both birthdays', () => {
    const { form, set } = formWith([], { birthday: '2000-01-01' })
    set({ ...answers, insuredName: '王 大宝', relaToAppnt: '本人:00' })
    const record = interimRecord(form)
    expect(valuesOf(record).insuredName).toBe('王大宝')
    expect(record.apiRateComputeVO).toMatchObject({ birthday: '1980-01-01', insureBirthday: '2015-01-01' })
  })

  const idFault = (person: string) => ({ text: `请输入正确的${person}证件号`, at: expect.anything() })
  test.each([
    [{}, undefined],
    [{ appntIdNo: '' }, idFault('投保人')],
    [{ appntIdNo: 'E1234567X' }, idFault('投保人')],
    [{ appntIdNo: 'E1234567X', appntIdType: 1 }, undefined],
    [{ appntIdNo: 'E1234567-', appntIdType: 1 }, idFault('投保人')],
    [{ appntIdNo: '', appntIdType: 1 }, idFault('投保人')],
    [{ appntBirthday: '2008-06-16' }, { text: '投保人年龄不能小于18岁', brief: true }],
    [{ insuredIdNo: '' }, idFault('被保人')],
    [{ insuredIdNo: '', relaToAppnt: 0 }, undefined],
  ])('with %j: %j', (changes, fault) => {
    const { form, find, set } = formWith()
    set(answers)
    for (const [label, value] of Object.entries(changes)) {
      if (typeof value === 'number') chooseOption(find(label), value)
      else set({ [label]: value })
    }
    expect(interimFault(form, today)).toEqual(fault)
    form.computeTip = '保费有误'
    expect(interimFault(form, today)).toEqual({ text: '保费有误', brief: true })
  })

  test('names a new application, not a reopened one', () => {
    const { form } = formWith()
    keepSavedId(form, 17)
    keepSavedId(form, undefined)
    expect([applicationRecord(form).id, interimRecord(form).id]).toEqual(['17', '17'])
    form.reopened = true
    keepSavedId(form, 18)
    expect(form.insuredId).toBe('17')
  })
})

test('a form whose application was submitted goes on as a new one for other persons only', () => {
  const { form, find, set } = formWith()
  set({ appntIdNo: '11010119900307001x', insuredIdNo: '1' })
  Object.assign(form, { insuredId: '17', reopened: true })
  find('appntName').dataId = 'row'
  const sent = { [personsKey(form)]: { id: '17', state: 'taken' as const } }
  const kept = () => [form.insuredId, find('appntName').dataId, form.reopened]

  set({ appntName: '王小名', appntIdNo: '11010119900307001X ' })
  leaveOthers(form, sent)
  expect(kept()).toEqual(['17', 'row', true])
  set({ insuredIdNo: '2' })
  leaveOthers(form, sent)
  expect(kept()).toEqual(['', undefined, false])
})

test('an application that was taken back leaves its place to whoever went out in it since', () => {
  const sent = { first: { id: '17', state: 'back' as const }, second: { id: '17', state: 'taken' as const } }
  expect(['first', 'second', 'third'].map((persons) => idFor(sent, '17', persons))).toEqual(['', '17', ''])
})

describe('the insurer of an application', () => {
  const next = '/pages/product/infoSubmit'

  /** Answers the step's request with `reply`, or not at all. */
  async function pass(insurer: string, reply?: object) {
    const period = { ...parameter(7, ['5-5年', '10-10年']), name: '缴费期间', selectIndex: 1 }
    const { form, set } = formWith([], {
      mainRisk: risk([period], { riskCode: 'M', premium: 10 }),
      additionalRiskList: [risk([], { riskCode: 'A', insured: 0 }), risk([], { riskCode: 'B', insured: '1' })],
    })
    set({ appntName: '王小明' })
    const request = vi.fn<typeof fetch>(async () => {
      if (!reply) throw new TypeError('offline')
      return Response.json({ code: 200, data: {}, ...reply })
    })
    vi.stubGlobal('fetch', request)
    prompts.toast = ''
    const ask = vi.fn(async () => false)
    const tell = vi.fn()
    const tools = { ...productService(createPage('', pages['/pages/login/login'], {})), sale, toast, ask, tell }
    const page = await passInsurer(insurer, applicationRecord(form), next, tools)
    const [[address, init] = []] = request.mock.calls
    return {
      page,
      asked: address && [String(address), String(init!.body)],
      ask,
      told: tell.mock.lastCall ?? prompts.toast,
    }
  }

  test('usually has no say', async () => {
    const { page, asked } = await pass('8021')
    expect([page, asked]).toEqual([next, undefined])
  })

  test('8004 tries it with the risks that are taken', async () => {
    sale.xintaiSelfFlag.write('Y')
    const { page, asked } = await pass('8004', { data: { Flag: '1' } })
    expect([page, ...kept('xintaiSelfFlag')]).toEqual([next, ''])
    expect(asked![0]).toMatch(/\/xinTai\/onlineTryCompute$/)
    expect(JSON.parse(asked![1])).toMatchObject({
      productId: '1',
      riskDetailList: [
        { riskCode: 'M', mainRiskCode: 'M', prem: 10, payEndYear: '10', optionsMap: { '10-10年': '10-10年' } },
        { riskCode: 'B', mainRiskCode: 'M', payEndYear: '' },
      ],
    })
  })

  test('8004 may have a question', async () => {
    const Msg = { DRAgentRelated: 'Y', DRAgentRelatedQuestion: '是否本人？' }
    const { page, ask } = await pass('8004', { data: { Flag: 1, Msg } })
    expect(ask).toHaveBeenCalledWith({ title: '信息', text: '是否本人？', buttons: ['否', '是'] })
    expect([page, ...kept('xintaiSelfFlag')]).toEqual([next, 'N'])
  })

  test.each([
    ['8004', { data: { Flag: 0, Desc: '不予承保' } }, ['不予承保']],
    ['8004', { data: null }, ['在线试算失败，暂时无法投保!']],
    ['8004', { code: 400, message: '超时' }, ['在线试算失败，暂时无法投保!超时']],
    ['8004', undefined, '在线试算报错'],
    ['804703', { code: 400, message: '超时' }, '超时'],
    ['804703', { data: null }, '没有取到签名页面，请重试'],
    ['804703', undefined, '网络连接失败，请检查网络'],
  ])('%s keeps the form open after %j', async (insurer, reply, message) => {
    const { page, told } = await pass(insurer, reply)
    expect(page).toBeUndefined()
    expect(told).toEqual(message)
  })

  test('804703 lets it be signed first, without what an earlier signature left', async () => {
    const earlier = ['insuredUrlAX', 'insuredShareUrl', 'appntShearAX', 'AXappentStr'] as const
    earlier.forEach((key) => sale[key].write('old'))
    const data = { appntUrl: 'a', appntShareUrl: 'b', insuredUrl: '' }
    const { page, asked } = await pass('804703', { data })
    expect(page).toBe('/pages/index/signViewAXTB')
    expect(kept('appntUrlAX', 'appntShareUrl', 'AXsignType', ...earlier)).toEqual(['a', 'b', '0', '', '', '', ''])
    const signers = { appntName: '王小明', insuredName: '', relaToAppnt: '子女:32', appntIdNo: '', insuredIdNo: '' }
    expect(asked![0]).toMatch(/\/api\/insured\/signature$/)
    expect(Object.fromEntries(new URLSearchParams(asked![1]))).toEqual(signers)
  })
})
