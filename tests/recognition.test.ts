import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { useRecognition } from '@/components/application/useRecognition'
import type { Beneficiary } from '@/domain/application/beneficiaries'
import { idTypesOf } from '@/domain/application/beneficiaryLists'
import { lockToIdNumbers } from '@/domain/application/choices'
import type { InsureForm } from '@/domain/application/form'
import { isWrongNumber } from '@/domain/application/formats'
import { fillFromCard, fillFromClient, readableCards, registerFault } from '@/domain/application/recognition'
import { hasWrongNumber } from '@/domain/application/textChecks'
import { navigateTo, topPage } from '@/navigator'
import { prompts } from '@/prompts'
import { takePictures } from '@/platform/camera'
import type { Demo } from '../demo'
import { signIn, startApp } from './app'
import { applicant, formWith, idNumber, insured, policy } from './insureForm'

vi.mock('@/platform/camera', () => ({ takePictures: vi.fn() }))

const number = idNumber('1988-05-12', '女')
const front = { Name: '李静', IdCard: number, Sex: '女', Birthday: '1988-05-12', Native: '学院路1号' }
const before = { insuredName: '王芳', insuredIdNo: '1', insuredBirthday: '1990-01-01', insuredIdExpDate: '2030-01-01' }

const childOf = (insurer: string) => formWith([policy('newAccName')], { insOrganCodeId: insurer })
const entryOf = (values: Partial<Beneficiary> = {}) => ({
  entry: { id: 'module_1', ...values },
  idTypes: idTypesOf(''),
})

describe('a card', () => {
  it('names a person by its front, whose id may end on another day than the one before', () => {
    const { form, find, set, isAsked } = formWith([insured('insuredAddress')])
    set({ ...before, insuredIdType: '出生证明:3', insuredIdExpDate: '2' })
    expect(isAsked('insuredIdExpDate')).toBe(false)
    fillFromCard(form, 'insured', 'front', front)
    expect(find('insuredName').subValue).toBe('李静')
    expect(find('insuredIdNo').subValue).toBe(number)
    expect(find('insuredIdType')).toMatchObject({ subValue: '身份证:0', defValue: '身份证', selIndex: 0 })
    expect(find('insuredSex')).toMatchObject({ subValue: '女:1', defValue: '女', selIndex: 1 })
    expect(find('insuredBirthday').subValue).toBe('1988-05-12')
    expect(find('insuredAddress').subValue).toBe('学院路1号')
    expect([find('insuredIdExpDate').subValue, isAsked('insuredIdExpDate')]).toEqual(['', true])
    expect(find('appntName').subValue).toBe('')
  })

  it('tells by its back how long it is valid, and nothing else', () => {
    const { form, find, set } = formWith()
    set(before)
    fillFromCard(form, 'insured', 'back', { CardStartDate: '2020-01-02', CardEndDate: '2040-01-02' })
    const labels = ['Name', 'IdNo', 'Birthday', 'IdStartDate', 'IdExpDate', 'IdType']
    expect(labels.map((label) => find('insured' + label).subValue)).toEqual([
      ...['王芳', '1', '1990-01-01', '2020-01-02', '2040-01-02', '身份证:0'],
    ])
  })

  it('leaves what could not be read, and marks a number that can not be right', () => {
    const { form, find, set } = formWith()
    set(before)
    fillFromCard(form, 'insured', 'front', { Name: '', IdCard: number.slice(1) })
    expect([find('insuredName').subValue, find('insuredSex').subValue]).toEqual(['王芳', ''])
    expect(hasWrongNumber(form, find('insuredIdNo'))).toBe(true)
  })

  it.each([
    ['8000', '', ''],
    ['8091', '1', '李静'],
  ])('insurer %s: a household register ends "%s", the account is that of "%s"', (insurer, end, holder) => {
    const { form, find } = childOf(insurer)
    fillFromCard(form, 'appnt', 'household', front)
    expect(find('appntIdType').subValue).toBe('户口本:2')
    expect([find('appntIdExpDate').subValue, find('newAccName').subValue]).toEqual([end, holder])
  })

  it('fills in a beneficiary', () => {
    const { form } = formWith()
    const person = entryOf({ idExpDate: '1', showIdExp: false, phone: '13900000001' })
    fillFromCard(form, person, 'front', front)
    expect(person.entry).toEqual({
      id: 'module_1',
      phone: '13900000001',
      name: '李静',
      idNo: number,
      birthday: '1988-05-12',
      sex: '女:1',
      sexP: '女',
      idType: '身份证:0',
      idTypeP: '身份证',
      area: '学院路1号',
      idExpDate: '',
      showIdExp: true,
    })
  })

  it.each([
    ['8000', '2008-06-15', false],
    ['8000', '2007-06-15', '年龄超过18岁不能选择户口簿'],
    ['8091', '2010-06-15', false],
    ['8091', '2009-06-15', '年龄超过16岁不能选择户口簿'],
  ])('insurer %s, a household register of somebody born %s: %s', (insurer, Birthday, fault) => {
    vi.useFakeTimers({ now: new Date(2026, 5, 15), toFake: ['Date'] })
    expect(registerFault(childOf(insurer).form, { Birthday })).toBe(fault)
  })

  it('can be a household register where the form and the insurer take one', () => {
    const withRegister = ['front', 'back', 'household']
    const { form, find } = formWith()
    expect(readableCards(form, 'appnt')).toEqual(withRegister)
    find('appntIdType').optValues.splice(2, 1)
    expect(readableCards(form, 'appnt')).toEqual(['front', 'back'])
    expect(readableCards(form, entryOf())).toEqual(withRegister)
    expect(readableCards(childOf('8091').form, entryOf())).toEqual(['front', 'back'])
  })
})

describe('a saved customer', () => {
  const client = {
    clientName: '李静',
    clientIdType: 0,
    clientCard: number,
    clientGender: '1',
    clientBirthday: '1988-05-12',
    clientCardValidity: '2031-01-01',
    clientPhone: '13900000001',
    clientAddress: '学院路1号',
  }

  it('fills in the applicant', () => {
    const { form, find, set } = formWith([applicant('appntMobile'), applicant('appntEmail')])
    set({ appntEmail: 'old@a.cn' })
    fillFromClient(form, 'appnt', client)
    const labels = ['Name', 'IdType', 'IdNo', 'Sex', 'Birthday', 'IdExpDate', 'Mobile', 'Email']
    expect(labels.map((label) => find('appnt' + label).subValue)).toEqual([
      ...['李静', '身份证:0', number, '女:1', '1988-05-12', '2031-01-01', '13900000001', 'old@a.cn'],
    ])
  })

  it.each([
    ['王芳', ['', '', '']],
    ['李静', ['old@a.cn', '北京市:11', '2020-01-02']],
  ])('has nothing of who was entered before, be it by a card: %s', (name, kept) => {
    const fillIn = [
      (form: InsureForm) => fillFromClient(form, 'appnt', client),
      (form: InsureForm) => fillFromCard(form, 'appnt', 'front', front),
    ]
    for (const fill of fillIn) {
      const { form, find, set } = formWith([applicant('appntEmail'), applicant('appntArea')])
      set({ appntName: name, appntIdNo: '1' })
      set({ appntEmail: 'old@a.cn', appntArea: '北京市:11', appntIdStartDate: '2020-01-02' })
      fill(form)
      expect(['Email', 'Area', 'IdStartDate'].map((subject) => find('appnt' + subject).subValue)).toEqual(kept)
    }
  })

  it('mixes no two persons where a record or a card lacks the name, the number or the birthday', () => {
    const { form, find, set } = formWith()
    const shown = () => ['Name', 'IdNo', 'Birthday'].map((subject) => find('appnt' + subject).subValue)
    set({ appntName: '王芳', appntIdNo: '130102199001010029', appntBirthday: '1990-01-01' })
    fillFromCard(form, 'appnt', 'front', { ...front, IdCard: '' })
    expect(shown().slice(0, 2)).toEqual([front.Name, ''])
    set({ appntName: '王芳', appntIdNo: '130102199001010029', appntBirthday: '1990-01-01' })
    fillFromClient(form, 'appnt', { ...client, clientName: '', clientBirthday: '' })
    lockToIdNumbers(form)
    expect(shown()).toEqual(['', number, '1988-05-12'])
  })

  it('lacks no sex and birthday of a beneficiary that the id number tells', () => {
    const person = entryOf()
    fillFromClient(formWith().form, person, { ...client, clientGender: undefined, clientBirthday: '' })
    expect(person.entry).toMatchObject({ sex: '女:1', birthday: '1988-05-12' })
  })

  it.each([
    ['8001', '1'],
    ['8021', '2020-01-01'],
  ])('is a beneficiary whose household register ends at insurer %s on "%s"', (insurer, end) => {
    const person = { ...entryOf(), idTypes: idTypesOf(insurer) }
    fillFromClient(childOf(insurer).form, person, { ...client, clientIdType: 4, clientCardValidity: '2020-01-01' })
    expect(person.entry).toMatchObject({ idTypeP: '户口本', idExpDate: end })
  })

  it('is marked where the number can not be that of an id card', () => {
    const { form, find } = formWith()
    const beneficiary = entryOf()
    for (const person of ['appnt', beneficiary] as const) {
      fillFromClient(form, person, { ...client, clientCard: number.slice(1) })
    }
    fillFromClient(form, 'insured', { ...client, clientIdType: 3, clientCard: 'A1' })
    const { idType, idNo } = beneficiary.entry
    const marked = ['appntIdNo', 'insuredIdNo'].map((label) => hasWrongNumber(form, find(label)))
    expect([...marked, isWrongNumber(idType, idNo)]).toEqual([true, false, true])
  })

  it('leaves number and sex empty when the form does not know the id type', () => {
    const { form, find, set } = formWith()
    set({ appntIdNo: '1', appntSex: '男:0' })
    const person = entryOf({ idNo: '1', sex: '男:0', sexP: '男' })
    for (const whose of ['appnt', person] as const) fillFromClient(form, whose, { ...client, clientIdType: 'X' })
    expect([find('appntIdNo').subValue, find('appntSex').subValue, find('appntName').subValue]).toEqual([
      '',
      '',
      '李静',
    ])
    expect(person.entry).toMatchObject({ idNo: '', sex: '', sexP: '', name: '李静' })
    expect(person.entry).not.toHaveProperty('area')
  })

  it.each([
    ['an id card', '', 0, true],
    ['a birth certificate', '2', 3, false],
  ])('who is the insured, with %s: the id ends "%s"', (_, end, clientIdType, asked) => {
    const { form, find, isAsked } = formWith()
    fillFromClient(form, 'insured', { ...client, clientIdType })
    expect([find('insuredIdExpDate').subValue, isAsked('insuredIdExpDate')]).toEqual([end, asked])
  })

  it('who is chosen for the insured is priced, for a beneficiary is not', async () => {
    const { form, find } = formWith()
    const priced = vi.fn()
    const { customers, chooseCustomer } = useRecognition(topPage.value!, form, priced)
    const beneficiary = entryOf()
    for (const [person, chosen, prices] of [
      ['insured', { clientName: '李静' }, 1],
      ['appnt', undefined, 1],
      [beneficiary, { clientName: '王芳' }, 1],
    ] as const) {
      const done = chooseCustomer(person)
      customers.close(chosen)
      await done
      expect(priced).toHaveBeenCalledTimes(prices)
    }
    expect([find('insuredName').subValue, find('appntName').subValue]).toEqual(['李静', ''])
    expect(beneficiary.entry).toMatchObject({ name: '王芳' })
  })
})

describe('a picture', () => {
  const png = new Uint8Array([0x89, 0x50, 0x4e, 0x47, 1, 2, 3])
  const filled = vi.fn()
  let demo: Demo

  beforeEach(async () => {
    demo = startApp()
    await signIn(demo)
    navigateTo('/pages/product/detail')
  })
  afterEach(() => void vi.clearAllMocks())

  /** The next picture that the agent chooses, and what becomes of it unless the services are to read it. */
  function choosePicture(content: Uint8Array<ArrayBuffer>, end?: Response | Error) {
    vi.mocked(takePictures).mockImplementationOnce(async () => {
      vi.mocked(fetch).mockResolvedValueOnce(new Response(new Blob([content], { type: 'image/png' })))
      if (end instanceof Error) vi.mocked(fetch).mockRejectedValueOnce(end)
      else if (end) vi.mocked(fetch).mockResolvedValueOnce(end)
      return [{ path: 'blob:picture', size: 9 }]
    })
  }

  function start() {
    const fixture = formWith([policy('accNo')])
    const page = topPage.value!
    const tell = vi.spyOn(page, 'tell').mockResolvedValue()
    const recognition = useRecognition(page, fixture.form, filled)
    const readCard = (position: number) => {
      recognition.readIdCard('appnt')
      recognition.sheet.close(position)
    }
    return { ...fixture, ...recognition, readCard, tell }
  }

  it('of an id card fills in the person, who is then priced', async () => {
    const { form, find, readCard } = start()
    choosePicture(png)
    readCard(0)
    await vi.waitFor(() => expect(filled).toHaveBeenCalledOnce())
    expect(hasWrongNumber(form, find('appntIdNo'))).toBe(false)
    expect(find('appntIdNo').subValue).toMatch(/^\d{17}[\dX]$/)
    const [, { headers, body }] = vi.mocked(fetch).mock.lastCall as [string, RequestInit]
    expect(headers).toEqual({ token: 'a token' })
    expect([...(body as FormData).keys()]).toEqual(['cardType', 'idType', 'file'])
  })

  it('of a bank card is told as it was read and entered without blanks', async () => {
    const { find, readBankCard, tell } = start()
    choosePicture(png)
    readBankCard(find('accNo'))
    await vi.waitFor(() => expect(tell).toHaveBeenCalledOnce())
    const [read, title] = tell.mock.lastCall!
    expect([read.split(' ').length, title]).toEqual([5, '您的银行卡号为'])
    expect(find('accNo').subValue).toBe(read.replaceAll(' ', ''))
  })

  it('of a household register is refused for somebody who is too old', async () => {
    const { find, readCard, tell } = start()
    choosePicture(png, Response.json({ code: 200, data: { ...front, Birthday: '1988-05-12' } }))
    readCard(2)
    await vi.waitFor(() => expect(tell).toHaveBeenCalledWith('年龄超过18岁不能选择户口簿'))
    expect([find('appntName').subValue, filled.mock.calls]).toEqual(['', []])
  })

  it.each([
    ['that shows no card', new Uint8Array([1]), undefined, '未识别到证件，请重新拍摄'],
    ['that is read without a result', png, Response.json({ code: 200, data: null }), '系统异常，请联系管理员。'],
    ['that is refused without a reason', png, Response.json({ code: 400 }), '上传失败'],
    ['that gets no answer', png, new TypeError('offline'), '网络连接失败，请检查网络'],
  ])('%s fills in nothing, says so and uncovers the page', async (_, content, reply, text) => {
    const { find, readCard } = start()
    choosePicture(content, reply)
    readCard(0)
    await vi.waitFor(() => expect(prompts.toast).toBe(text))
    await vi.waitFor(() => expect(topPage.value!.overlay.shown).toBe(false))
    expect([find('appntName').subValue, filled.mock.calls]).toEqual(['', []])
  })
})
