import { beforeEach, describe, expect, it, vi } from 'vitest'
import { carChannel } from '@/carChannels'
import { closePersons, copied, olderFault, openPersons } from '@/domain/directCars/older'
import type { DirectQuote } from '@/domain/directCars/quote'
import { directQuote } from '@/handover'
import { navigateBack, navigateTo, topPage } from '@/navigator'
import { useOlderPersons } from '@/pages/index/insurer'
import { usePolicyAddress } from '@/pages/index/tsCollectAddress'
import { prompts } from '@/prompts'
import { minePage } from '@/routes'
import type { Demo } from '../demo'
import { runPage, signIn, startApp } from './app'

const { openDialog, sharePicture } = vi.hoisted(() => ({ openDialog: vi.fn(), sharePicture: vi.fn() }))
vi.mock('@/frame/dialog', () => ({ openDialog, closeDialog() {} }))
vi.mock('@/sharing', async (actual) => ({ ...(await actual<object>()), sharePicture }))

let demo: Demo
beforeEach(async () => {
  openDialog.mockReset().mockResolvedValue(true)
  sharePicture.mockReset().mockResolvedValue(true)
  demo = startApp()
  await signIn(demo)
})

const rowOf = (channelCode: string) =>
  demo.directOffers.find(
    ({ agentCode, record }) => agentCode === demo.agents[0].agentCode && record.channelInfo.channelCode === channelCode,
  )!
const offerOf = (channelCode: string): DirectQuote => structuredClone(rowOf(channelCode).record)
const told = () => openDialog.mock.calls.map(([{ title, text }]) => [title, text])
const place = [
  { name: '河北省', code: '130000' },
  { name: '石家庄市', code: '130100' },
]

describe('the older page of persons', () => {
  function open(channelCode: string, persons = {}) {
    const offer = offerOf(channelCode)
    Object.assign(offer.carPersonInfo, persons)
    navigateTo('/pages/index/insurer', { data: JSON.stringify(offer) })
    return runPage(useOlderPersons)
  }

  it('begins with the persons whom the offer names', () => {
    expect(open('3').same).toEqual({ insuredIsOwner: true, applicantIsInsured: true })
    expect(open('3', { insuredName: '王芳' }).same).toEqual({ insuredIsOwner: true, applicantIsInsured: false })
  })

  it('makes copies with all that is known of a person, and the end of an id card', () => {
    const { older } = carChannel('3')
    const persons = { ...openPersons({ ownerName: '张伟', holderSex: '女' }, older), ownerCardStartDate: '2020-02-29' }
    const all = copied({ ...persons, ownerPeriod: '5' }, { insuredIsOwner: true, applicantIsInsured: true })
    expect(closePersons(all)).toMatchObject({
      holderName: '张伟',
      insuredName: '张伟',
      insuredNation: '汉',
      ownerCardEndDate: '2025-03-01',
      insuredCardEndDate: '2025-03-01',
    })
    expect(all).not.toHaveProperty('holderSex')
    expect(closePersons({ ...persons, ownerPeriod: '长期' }).ownerCardEndDate).toBe('9999-12-01')
  })

  it.each([
    [{ ownerName: '' }, '车主姓名为空'],
    [{ ownerIdCard: '130102' }, '车主证件号有误'],
    [{ insuredPhone: '12900000000' }, '投保人手机号有误'],
    [{ holderOffice: '' }, '被保人发证机关为空'],
    [{ ownerPeriod: '' }, '车主证件有效区间为空'],
    [{ insuredEmail: 'Zhang@norvane.example' }, '投保人邮箱格式不正确'],
  ])('says what is wrong: %j', (wrong, fault) => {
    const { older } = carChannel('3')
    const periods = { ownerPeriod: '5', holderPeriod: '5', insuredPeriod: '5' }
    const persons = { ...offerOf('3').carPersonInfo, ...periods }
    expect(olderFault(persons, older)).toBeUndefined()
    expect(olderFault({ ...persons, ...wrong }, older)).toBe(fault)
  })

  it('leads to the payment where that makes the policy', async () => {
    const { persons, next } = open('3')
    await next()
    expect(prompts.toast).toBe('车主证件有效区间为空')
    persons.ownerPeriod = '20'
    await next()
    expect(topPage.value?.route).toBe('/pages/index/tsCarInfo')
    expect(directQuote.offer.read()?.carPersonInfo.holderCardEndDate).toBe('2038-05-12')

    await open('5').next()
    expect(directQuote.offer.read()).toMatchObject({ isCode: true, carPersonInfo: offerOf('5').carPersonInfo })
  })

  it('makes the policy once, or leads back to where a quote begins', async () => {
    const answer = vi.fn(async () => Response.json({ code: 400, message: '保单已存在' }))
    const usual = vi.mocked(fetch).getMockImplementation()!
    vi.mocked(fetch).mockImplementation((address, init) =>
      String(address).endsWith('insertPolicy') ? answer() : usual(address, init),
    )
    navigateTo('/pages/index/index')
    const start = topPage.value
    await open('4').next()
    await vi.waitFor(() => expect(topPage.value).toBe(start))
    expect(told()).toEqual([['保单已存在', '是否返回首页']])

    const { next } = open('4')
    answer.mockRejectedValueOnce(new TypeError('lost'))
    await next()
    expect(prompts.toast).toBe('出单失败')
    answer.mockResolvedValueOnce(Response.json({ code: 200, data: { policyId: '7' } }))
    await next()
    expect(told().at(-1)![1]).toContain('出单记录')
    expect(topPage.value).toMatchObject({ route: '/pages/mine/upLoadFiles', query: { policyId: '7' } })
    expect(answer).toHaveBeenCalledTimes(3)
  })
})

describe('the address of a policy', () => {
  function open(channelCode: string, licenseNo?: string) {
    const offer = offerOf(channelCode)
    if (licenseNo) rowOf(channelCode).record.carInfo.licenseNo = licenseNo
    directQuote.offer.write(offer)
    navigateTo('/pages/index/tsCollectAddress')
    const unit = runPage(usePolicyAddress)
    Object.assign(unit.address, { postCode: '050000', addrInfo: '中山东路118号' })
    const line = unit.lines.find(({ field }) => field === 'addrCode')!
    if (line.kind === 'place') line.choose(unit.address, place)
    return unit
  }

  it.each([
    [{ addrCode: '' }, '请将收件人地址填写'],
    [{ phone: '1390000' }, '手机号格式不正确'],
    [{ postCode: '05000' }, '邮编格式不正确'],
  ])('is complete: %j', async (wrong, fault) => {
    const { address, next } = open('3')
    Object.assign(address, wrong)
    await next()
    expect([prompts.toast, directQuote.offer.read()]).toEqual([fault, undefined])
  })

  it('goes along to the payment', async () => {
    await open('3').next()
    expect(topPage.value?.route).toBe('/pages/index/tsCarInfo')
    expect(directQuote.offer.read()?.addressInfo).toMatchObject({ addrCode: '河北省:130000-石家庄市:130100' })
  })

  it('stays out of the next quote when its reply comes late', async () => {
    const sending = open('3').next()
    navigateBack()
    await sending
    expect(directQuote.offer.read()).toBeUndefined()
  })

  it('leads insurer 7 to its documents', async () => {
    await open('7').next()
    const { quoteId } = offerOf('7')
    expect(topPage.value).toMatchObject({ route: '/pages/mine/yzCar_upLoadFiles', query: { quoteId } })
  })

  it('lets customers of insurer 4 sign on a picture, and tells who underwrites by hand', async () => {
    openDialog.mockResolvedValueOnce(false)
    await open('4').next()
    expect(told()[0]).toEqual(['签名选择', '核保成功，请选择签名方式'])
    expect(sharePicture.mock.lastCall![1]).toMatch(/^data:image\/png;base64,iVBOR/)
    expect(topPage.value?.route).toBe(minePage)

    await open('4', '冀A12346').next()
    expect(told().at(-1)).toEqual(['人工核保提示', expect.stringContaining('核保附件中进行上传')])
    expect(topPage.value?.route).toBe(minePage)
  })
})
