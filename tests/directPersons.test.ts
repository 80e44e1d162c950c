import { beforeEach, describe, expect, it, test, vi } from 'vitest'
import { carChannel } from '@/carChannels'
import { followStep } from '@/components/directCars/followStep'
import { coversText, olderCovers } from '@/components/directCars/offer/olderTerms'
import { useOffer } from '@/components/directCars/offer/useOffer'
import { discounted } from '@/domain/directCars/discount'
import { enterIdNumber, personsFault, withCopies } from '@/domain/directCars/personForm'
import { priceIn } from '@/domain/directCars/prices'
import type { DirectQuote, Persons } from '@/domain/directCars/quote'
import { chosenInsurers } from '@/domain/directCars/requests'
import { canBeUnderwritten } from '@/domain/directCars/underwriting'
import { directQuote } from '@/handover'
import { navigateBack, navigateTo, pressBack, topPage } from '@/navigator'
import { usePrices } from '@/pages/index/accurateQuotation'
import { useCovers } from '@/pages/index/choicePlantedNew'
import { useInsurers } from '@/pages/index/insuranceCompany'
import { useUnderwriting } from '@/pages/index/insurer_1'
import { useCarPayment } from '@/pages/index/tsCarInfo'
import { useParticipants } from '@/pages/index/participant'
import { takePictures } from '@/platform/camera'
import { prompts } from '@/prompts'
import type { Demo } from '../demo'
import type { DirectOffer } from '../demo/cars/direct/offers'
import { rowsOf } from '../demo/store'
import { runPage, signIn, startApp } from './app'

vi.mock('@/platform/camera', () => ({ takePictures: vi.fn() }))
vi.mock('@/platform/picture', () => ({ readBase64: async (text: string) => text }))
const send = vi.hoisted(() => vi.fn())
vi.mock('@/platform/share', () => ({
  prepareCard: async (card: object) => () => send(card),
  preparePicture: async (address: string) => () => send(address),
}))
const openDialog = vi.hoisted(() => vi.fn())
vi.mock('@/frame/dialog', () => ({ openDialog, closeDialog() {} }))
const told = () => openDialog.mock.calls.map(([{ title, text }]) => [title, text])

let demo: Demo
beforeEach(async () => {
  openDialog.mockReset().mockResolvedValue(true)
  demo = startApp()
  await signIn(demo)
})

const settled = () => vi.waitFor(() => expect(topPage.value!.overlay.shown).toBe(false))
const route = () => topPage.value?.route

const sent = (path: string) =>
  vi
    .mocked(fetch)
    .mock.calls.filter(([address]) => String(address).includes(path))
    .map(([, init]) => JSON.parse(String(init!.body)))

/** The newest of the agent who has signed in. */
const offerOf = (channelCode: string) =>
  rowsOf(demo.directOffers, demo.agents[0]).find(({ record }) => record.channelInfo.channelCode === channelCode)!

const person = (prefix: string, name = '张伟') =>
  Object.fromEntries(
    Object.entries({
      Name: name,
      IdType: '1',
      IdCard: '130102198805120014',
      Sex: '男',
      Birthday: '1988-05-12',
      Phone: '19900000001',
      CardStartDate: '2018-05-12',
      CardEndDate: '2038-05-12',
      Email: 'a.b@norvane.com',
      Address: '中山东路1号',
      Area: '河北省:130000-石家庄市:130100',
      Native: '石家庄',
      Nation: '汉',
      Office: '长安分局',
      PostCode: '050000',
    }).map(([field, value]) => [prefix + field, value]),
  ) as Persons

const three = { ...person('owner'), ...person('holder', '王芳'), ...person('insured', '李娜') }
const nobodySame = { insuredIsOwner: false, applicantIsInsured: false }
const allSame = { insuredIsOwner: true, applicantIsInsured: true }

describe('the persons of a quote', () => {
  const company = { ownerIdType: '9', ownerLegal: '赵磊' }

  test.each<[string, Persons, channel: string, same: typeof allSame, fault: string | undefined]>([
    ['nothing', {}, '3', nobodySame, undefined],
    ['an owner without a name', { ownerName: '' }, '3', nobodySame, '请输入车主姓名'],
    ['a landline', { holderPhone: '0311123456' }, '3', nobodySame, '被保人手机号格式不正确'],
    ['the owner’s start of an id card', { ownerCardStartDate: '' }, '3', nobodySame, '请输入车主证件有效期起期'],
    [
      'an applicant’s number before the insured’s',
      { holderIdCard: '1', insuredIdCard: '1' },
      '3',
      nobodySame,
      '投保人证件号码格式不正确',
    ],
    [
      'the number of an insured who applies',
      { holderIdCard: '1' },
      '3',
      { ...allSame, insuredIsOwner: false },
      '被保人证件号码格式不正确',
    ],
    ['an e-mail in capitals', { insuredEmail: 'A@norvane.com' }, '3', nobodySame, '投保人邮箱格式不正确'],
    ['an e-mail with a short part', { ownerEmail: 'a@n.com' }, '3', nobodySame, '车主邮箱格式不正确'],
    ['no ethnic group', { ownerNation: '' }, '3', nobodySame, '请输入车主民族'],
    ['no ethnic group where nobody asks', { ownerNation: '', relationWithHolder: '2' }, '7', nobodySame, undefined],
    ['no postcode', { holderPostCode: '' }, '14', nobodySame, '请输入被保人邮编'],
    ['no relation', {}, '9', nobodySame, '请输入与被保人关系'],
    [
      'no relation of an applicant who is the insured',
      {},
      '7',
      { ...allSame, insuredIsOwner: false },
      '请输入与被保人关系',
    ],
    ['no relation of an owner who is everybody', {}, '9', allSame, undefined],
    ['a company without its nature', company, '9', nobodySame, '请输入单位性质'],
    [
      'a company with a number of its own kind',
      { ...company, ownerIdCard: '91130100MA0ABCDE1X' },
      '3',
      allSame,
      undefined,
    ],
  ])('are checked: %s', (_, change, channel, same, fault) => {
    const needs = carChannel(channel).persons
    expect(personsFault(withCopies({ ...three, ...change }, needs, same), needs, same)?.text).toBe(fault)
  })

  it('are copies of one another, with what they are', () => {
    const owner = { ...three, ...company }
    const { holderName, holderIdType, holderLegal, insuredName, ...all } = withCopies(owner, {}, allSame)
    expect([holderName, holderIdType, holderLegal, insuredName]).toEqual(['张伟', '9', '赵磊', '张伟'])
    // Nothing is left of the person who was entered there before.
    expect([all.holderBirthday, all.insuredOffice]).toEqual([undefined, undefined])
    // What else the service knows of them stays.
    const known = { ownerNumber: 7, relationWithHolder: 2 }
    expect(withCopies({ ...owner, ...known }, {}, allSame)).toMatchObject(known)
    expect(withCopies(owner, {}, { ...allSame, applicantIsInsured: false }).insuredName).toBe('李娜')
    // A company isn't the wife of the insured, whoever was to apply before.
    const applicant = { ...three, insuredIdType: '9', relationWithHolder: '2' }
    expect(withCopies(applicant, carChannel('7').persons, nobodySame).relationWithHolder).toBeUndefined()
  })

  it('take birthday and sex from a right id number only', () => {
    const persons: Persons = { ownerIdType: '1', ownerSex: '男' }
    enterIdNumber(persons, 'owner', '130102198805120015')
    expect(persons).toEqual({ ownerIdType: '1', ownerSex: '男', ownerIdCard: '130102198805120015' })
    enterIdNumber(persons, 'owner', '11010519491231002X')
    expect(persons).toMatchObject({ ownerBirthday: '1949-12-31', ownerSex: '女' })
  })
})

describe('the page that names them', () => {
  async function open(channelCode: string, persons: Persons = three) {
    const { carInfo, carRiskInfos } = structuredClone(offerOf('3').record)
    directQuote.covered.write({ carInfo, carRiskInfos, channelInfo: { channelCode }, carPersonInfo: persons })
    navigateTo('/pages/index/participant')
    const unit = runPage(useParticipants)
    await settled()
    return unit
  }

  it('asks the insurer in its own way, once, and hands on whose price is to be asked for', async () => {
    const { next } = await open('14', { ...person('owner'), ...person('holder'), ...person('insured', '李娜') })
    await Promise.all([next(), next()])
    const [request, ...more] = sent('/zhufeng/sendOffer')
    expect(more).toEqual([])
    expect(request.carPersonInfo).toMatchObject({
      ownerName: '张伟',
      holderName: '张伟',
      insuredName: '李娜',
      carInsuredRelation: 2,
      relationWithHolder: 1,
    })
    expect(route()).toBe('/pages/index/accurateQuotation')
    const query = JSON.parse(topPage.value!.query.data)
    expect(query).toMatchObject({ transId: offerOf('14').transId, list: [{ source: '14', QuoteGroup: '14' }] })
  })

  it('begins with an earlier quote’s persons as they were', async () => {
    const others = await open('3')
    await others.next()
    const [{ carPersonInfo }] = sent('/quote/postPrice')
    expect(carPersonInfo).toMatchObject({ ownerName: '张伟', holderName: '王芳', insuredName: '李娜' })

    // What was sent for copies, or what insurer 9 is told of them, doesn't count for others.
    const owner = { ...person('owner'), ...person('holder'), ...person('insured'), relationWithHolder: '0' }
    const { next, form } = await open('9', owner)
    expect(form.same).toEqual(allSame)
    Object.assign(form.same, nobodySame)
    await next()
    expect(prompts.toast).toBe('请输入被保人姓名')
    Object.assign(form.persons, three)
    await next()
    expect(prompts.toast).toBe('请输入与被保人关系')
  })

  it('stays where something is missing or refused, and can ask again', async () => {
    const { next, form } = await open('9', {})
    await next()
    expect(prompts.toast).toBe('请输入车主姓名')
    Object.assign(form.persons, three)
    demo.answer('/ctqueryQuote', 'lost', 1)
    await next()
    expect([route(), prompts.toast]).toEqual(['/pages/index/participant', expect.stringContaining('网络')])
    await next()
    expect(route()).toBe('/pages/index/accurateQuotation')
  })

  it('tells that the places didn’t come, and asks for them again', async () => {
    const { form } = await open('3', {})
    vi.mocked(fetch).mockResolvedValueOnce(Response.json({ code: 200, data: null }))
    expect(await form.lists.areas()).toEqual([])
    expect(prompts.toast).toContain('系统异常')
    expect(await form.lists.areas()).not.toEqual([])
  })

  it('reads the papers of a person: one side of an id card, or a licence', async () => {
    const path = Buffer.from([0xff, 0xd8, 0xff]).toString('base64')
    vi.mocked(takePictures).mockResolvedValue([{ path, size: 9 }])
    const release = vi.spyOn(URL, 'revokeObjectURL')
    const { form } = await open('3', {})
    const insured = form.blocks[1]
    await form.photograph(insured)
    expect(release).toHaveBeenCalledWith(path)
    expect(form.persons.holderCardEndDate).toBeTruthy()
    expect(form.persons.holderName).toBeUndefined()
    openDialog.mockResolvedValue(false)
    form.persons.holderPhone = '13900000001'
    await form.photograph(insured)
    expect(form.persons).toMatchObject({ holderName: expect.any(String), holderPhone: '13900000001' })
    // Whose phone that is isn't known once the papers are another person's.
    Object.assign(form.persons, { holderIdCard: '130104197911080032', holderName: '陈志强', relationWithHolder: '2' })
    await form.photograph(insured)
    expect(form.persons).toMatchObject({ holderName: expect.any(String), holderIdType: '1' })
    const { holderPhone, holderCardEndDate, relationWithHolder } = form.persons
    expect([holderPhone, holderCardEndDate, relationWithHolder]).toEqual([undefined, undefined, ''])
    // Nor is their number, where only the name can be read.
    vi.mocked(fetch).mockResolvedValueOnce(Response.json({ code: 200, data: { Name: '王小芳', IdCard: '' } }))
    await form.photograph(insured)
    expect([form.persons.holderName, form.persons.holderIdCard]).toEqual(['王小芳', undefined])
    form.persons.holderIdType = '9'
    await form.photograph(insured)
    expect(form.persons.holderLegal).toBeTruthy()
    expect(sent('Recognition').map(({ cardSide }) => cardSide)).toEqual(['back', 'front', 'front', 'front', ''])
  })
})

describe('prices', () => {
  const quoted = { quoteStatus: 1, mtplPremium: 855, motorPremium: '1200.5', taxPremium: undefined }
  const data = { fromId: 7, businessStatus: 1, carRiskInfos: quoted }

  test.each([
    ['the sum of what is there', { code: 200, data }, '2055.50', '7'],
    ['a refusal that knows the offer', { code: 500, data }, '报价失败', '7'],
    ['no quote yet', { code: 200, data: { ...data, carRiskInfos: { quoteStatus: -1 } } }, '未报价', '7'],
    [
      'a state as text',
      { code: 200, data: { ...data, carRiskInfos: { ...quoted, quoteStatus: '1' } } },
      '报价失败',
      '7',
    ],
    ['a look-up that failed', { code: 200, data: { ...data, businessStatus: 0 } }, '报价失败', '7'],
    ['a text', { code: 200, data: '排队中' }, '报价失败', ''],
    ['nothing', undefined, '报价失败', ''],
  ])('are told from the reply: %s', (_, reply, text, quoteId) => {
    expect(priceIn(reply)).toMatchObject({ text, quoteId })
  })

  it('come for each insurer by itself, and can be asked for again', async () => {
    const { transId, record } = offerOf('5')
    demo.answer('/getPriceInfo', 'lost', 1)
    const list = ['3', '5'].map((source) => ({ source, QuoteGroup: source }))
    navigateTo('/pages/index/accurateQuotation', { data: JSON.stringify({ ...record.carInfo, transId, list }) })
    const { rows, ask, open } = runPage(usePrices)
    expect(rows.map(({ price }) => price)).toEqual([undefined, undefined])
    await vi.waitFor(() => expect(rows.every(({ price }) => price)).toBe(true), { timeout: 3000 })
    expect(rows.map(({ price }) => price!.isQuoted)).toEqual([false, true])
    await ask(rows[0])
    expect(rows[0].price!.isQuoted).toBe(true)
    open(rows[1])
    expect(topPage.value!.query.quoteId).toBe(record.quoteId)
  })
})

describe('several insurers', () => {
  it('are asked together, first those that always are', async () => {
    directQuote.toSpread.write(offerOf('3').record)
    navigateTo('/pages/index/insuranceCompany')
    const { data: rows, send } = runPage(useInsurers)
    await settled()
    await send()
    expect(prompts.toast).toBe('请选择报价公司')
    rows.value!.find(({ source }) => source === '5')!.isChosen = true
    rows.value!.find(({ source }) => source === '3')!.isChosen = true
    await send()
    expect(sent('/quote/postPrice')[0].channelInfo.channelCode).toBe('3,5')
    const { list, transId } = JSON.parse(topPage.value!.query.data)
    expect([list[1], transId]).toEqual([{ source: '5', QuoteGroup: '5', channelName: '泰康' }, offerOf('5').transId])
    const always = { source: '4', SubmitGroup: '1', isChosen: true }
    expect(chosenInsurers([{ source: '3', isChosen: true }, { source: '5' }, always])).toMatchObject([
      { source: '4', SubmitGroup: '4' },
      { source: '3' },
    ])
  })
})

describe('an offer', () => {
  async function open(change: (record: DirectQuote) => void = () => {}) {
    const { id, record } = offerOf('9')
    change(record)
    navigateTo('/pages/index/InsuranceCompanyOfferDetailsNew', { quoteId: id })
    const offer = runPage((page) => useOffer(page, '/pages/index/choicePlantedNew'))
    await settled()
    return offer
  }

  it('is applied for once the agent has agreed', async () => {
    const offer = await open()
    openDialog.mockResolvedValueOnce(false)
    await offer.apply()
    expect(directQuote.offer.read()).toBeUndefined()
    await offer.apply()
    expect(route()).toBe('/pages/index/insurer_1')
    expect(directQuote.offer.read()?.quoteId).toBe(offerOf('9').id)
  })

  it('shows what became of it to whoever comes back from its payment', async () => {
    const offer = await open()
    await offer.apply()
    offerOf('9').record.carRiskInfos.submitStatus = 1
    navigateBack()
    await settled()
    expect(canBeUnderwritten(offer.quote.carRiskInfos)).toBe(false)
  })

  it('is not applied for without a quote', async () => {
    const offer = await open(({ carRiskInfos }) => Object.assign(carRiskInfos, { quoteStatus: 0, sumPremium: 0 }))
    expect(offer.isPriced).toBe(false)
    await offer.apply()
    expect([prompts.toast, directQuote.offer.read()]).toEqual(['报价成功后才能投保', undefined])
  })

  it('begins again with its covers, or with the licence of a car that nobody knows', async () => {
    ;(await open()).quoteAgain()
    expect([route(), topPage.value!.query.icod]).toEqual(['/pages/index/choicePlantedNew', '1'])
    expect(directQuote.toCover.read()?.carRiskInfos.kindList?.length).toBeGreaterThan(0)
    ;(await open(({ carInfo }) => void (carInfo.engineNo = ''))).quoteAgain()
    expect(route()).toBe('/pages/index/perfectTravelInfo')
    expect(directQuote.found.read()).toHaveProperty('quoteId')
  })

  it('can be loaded again', async () => {
    demo.answer('/selectQuoteInfo', 'refused', 1)
    const offer = await open()
    expect(offer.state).toBe('failed')
    await offer.load()
    expect(offer.state).toBe('ready')
  })

  it('can be underwritten while nobody has', () => {
    const states = [undefined, '', -1, '9', 0, 1, '2', 8]
    expect(states.filter((submitStatus) => canBeUnderwritten({ submitStatus }))).toEqual([undefined, '', -1, '9'])
  })

  it('tells older covers by their amounts, and glass by where it comes from', () => {
    const riskList = [
      { name: '车损险', type: '1', flag: 1, amt: '1', premium: 900, kindFlag: 1, kindAmt: 1, kindPremium: 90 },
      { name: '三者险', type: '2', flag: 1, amt: '500000' },
      { name: '玻璃险', type: '7', flag: '1', amt: '1', glassType: '1' },
      { name: '倒车镜', type: '11', flag: 1, amt: '20', glassType: '2' },
      { name: '盗抢险', type: '5', flag: 0, amt: '0' },
    ]
    expect(coversText({ riskList })).toBe('车损险(投保)、三者险(50万)、玻璃险(国产)、倒车镜(进口)')
    const rows = olderCovers({ riskList, buJiMianSumPremium: 90 })
    expect(rows.map(({ extent }) => extent)).toEqual(['投保', '50万', '国产', '进口20%', ''])
    expect(rows.at(-1)).toMatchObject({ subtitle: '车损险不计免赔(投保)90', premium: '90' })
  })

  it('costs less by what the agent gives back', () => {
    const risks = { sumPremium: 3000, motorPremium: 2000, mtplPremium: 900 }
    const rates = { motor: '10', mtpl: '', isTaxed: false }
    expect(discounted(risks, rates)).toEqual({ discount: '200.00', price: '2800.00' })
    expect(discounted(risks, { ...rates, mtpl: '1', isTaxed: true })).toEqual({ discount: '197.17', price: '2802.83' })
  })
})

describe('underwriting', () => {
  async function open(channelCode: string, change: (offer: DirectOffer) => void = () => {}) {
    const offer = offerOf(channelCode)
    offer.record.carPersonInfo = { ...three, relationWithHolder: '2' }
    offer.record.carInfo.licenseNo = '冀A12345'
    offer.record.carRiskInfos.policyType = 0
    change(offer)
    directQuote.offer.write(offer.record)
    navigateTo('/pages/index/insurer_1')
    const unit = runPage(useUnderwriting)
    await settled()
    return { offer, ...unit }
  }
  const byHand = ({ record }: DirectOffer) => void (record.carInfo.licenseNo = '冀A12346')

  const pay = '/pages/index/tsCarInfo'
  const mine = '/pages/mine/index'
  test.each([
    ['3', pay, []],
    ['5', pay, []],
    ['6', pay, []],
    ['14', pay, []],
    ['4', mine, [['提示', '请投保人查收短信']]],
    ['7', '/pages/mine/yzCar_upLoadFiles', []],
    ['9', '/pages/mine/ctCar_upLoadFiles', []],
  ])('of insurer %s leads to %s', async (channelCode, target, messages) => {
    const { next, offer } = await open(channelCode)
    await next()
    expect([route(), told()]).toEqual([target, messages])
    expect(directQuote.offer.read()?.quoteId).toBe(offer.id)
  })

  it.each(['3', '4', '6', '7', '14'])('by insurer %s isn’t repeated by a browser', async (channelCode) => {
    const { next } = await open(channelCode)
    vi.mocked(fetch).mockClear()
    await next()
    const { calls, results } = vi.mocked(fetch).mock
    const replies = await Promise.all(results.map(({ value }) => value))
    const connections = calls.map(([, init], position) => [
      init!.credentials,
      replies[position].headers.get('connection'),
    ])
    expect(new Set(connections.map(String))).toEqual(new Set(['omit,close']))
  })

  it.each([
    ['14', 'payment', '/zhufeng/sendUnderwrite', pay],
    ['7', 'photos', '/yzChannel/carProposalSave/', '/pages/mine/yzCar_upLoadFiles'],
  ])('by insurer %s happens once for who comes back from the %s and changes nothing', async (code, _, path, target) => {
    const { quote, next } = await open(code)
    await next()
    navigateBack()
    await next()
    expect([route(), sent(path).length]).toEqual([target, 1])
    expect(directQuote.offer.read()).toBeTruthy()
    navigateBack()
    quote.carRiskInfos.policyType = 2
    await next()
    expect(sent(path)).toHaveLength(2)
  })

  it('isn’t left unawares', async () => {
    const { next } = await open('3')
    const usual = vi.mocked(fetch).getMockImplementation()!
    vi.mocked(fetch).mockImplementationOnce(async (...request) => {
      await undefined
      pressBack()
      return usual(...request)
    })
    openDialog.mockResolvedValueOnce(false)
    await next()
    expect([told(), route()]).toEqual([[[undefined, expect.stringContaining('正在核保')]], pay])
  })

  it.each([
    ['was lost', 'lost'],
    ['was a fault', 'http500'],
    ['came after the agent had left', 'normal'],
  ] as const)('isn’t asked for again before a look at the offer where its reply %s', async (_, reply) => {
    const { id: quoteId } = offerOf('3')
    navigateTo('/pages/index/InsuranceCompanyOfferDetailsNew', { quoteId })
    const offer = runPage((page) => useOffer(page, ''))
    const begin = async () => {
      await settled()
      await offer.apply()
      return runPage(useUnderwriting).next
    }
    const next = await begin()
    demo.answer('/againSubmitInfo', reply, 1)
    const underwriting = next()
    const hasLeft = reply === 'normal'
    if (hasLeft) navigateBack()
    await underwriting

    openDialog.mockImplementation(async ({ buttons }) => !buttons)
    await (hasLeft ? await begin() : next)()
    await settled()
    expect(told().at(-1)![1]).toContain('可能已经核保')
    expect([route(), sent('/againSubmitInfo').length]).toEqual(['/pages/index/InsuranceCompanyOfferDetailsNew', 1])
    expect(canBeUnderwritten(offer.quote.carRiskInfos)).toBe(reply === 'http500')
  })

  it('again with something changed doesn’t hide that the offer may have its policy already', async () => {
    const { quote, next } = await open('6')
    const pays = async () => {
      await next()
      const { payment } = runPage(useCarPayment)
      payment.submit()
      await settled()
    }
    demo.answer('/quote/insertPolicy', 'lost', 1)
    await pays()
    navigateBack()
    quote.carRiskInfos.policyType = 2
    openDialog.mockReset().mockResolvedValue(false)
    await pays()
    expect(told().at(-1)![1]).toContain('保单可能已经生成')
    expect(sent('/quote/insertPolicy')).toHaveLength(1)
  })

  it('goes to insurer 7 with the persons on screen, also where the reply to others was lost', async () => {
    const { next, form } = await open('7')
    await next()
    navigateBack()
    const { ownerPhone } = form.persons
    for (const phone of ['13900000009', ownerPhone]) {
      form.persons.ownerPhone = phone
      demo.answer('/yzChannel/carProposalSave/:id', phone === ownerPhone ? 'normal' : 'lost', 1)
      await next()
    }
    expect(sent('/carProposalSave/').at(-1).carOwner.insuredMobilePhone).toBe(ownerPhone)
    expect(route()).toBe('/pages/mine/yzCar_upLoadFiles')
  })

  it('of insurer 7 begins with the persons as the agent left them, also if they went back or quoted again', async () => {
    const { id: quoteId, record } = offerOf('7')
    const openOffer = async () => {
      navigateTo('/pages/index/InsuranceCompanyOfferDetailsNew', { quoteId })
      const offer = runPage((page) => useOffer(page, '/pages/index/choicePlantedNew'))
      await settled()
      return offer
    }
    const offer = await openOffer()
    await offer.apply()
    const { form } = runPage(useUnderwriting)
    form.same.insuredIsOwner = false
    Object.assign(form.persons, { holderName: '王芳' })
    navigateBack()
    const insuredIsAnother = ['王芳', { insuredIsOwner: false, applicantIsInsured: true }]
    const begun = () => {
      const { persons, same } = runPage(useUnderwriting).form
      return [persons.holderName, same]
    }
    await offer.apply()
    expect(begun()).toEqual(insuredIsAnother)

    navigateBack()
    offer.quoteAgain()
    runPage(useCovers)
    // A new offer: so far the insurer knows the car alone.
    record.carPersonInfo = {}
    await (await openOffer()).apply()
    expect(begun()).toEqual(insuredIsAnother)
  })

  test.each([
    ['3', '人工核保提示', ''],
    ['4', '人工核保提示', ''],
    ['6', '人核保提示', '核保附件'],
    ['14', '核保提示', '人核中'],
  ])('by hand of insurer %s ends at the agent’s own page', async (channelCode, title, text) => {
    const { next, offer } = await open(channelCode, byHand)
    await next()
    expect(told()).toEqual([[title, expect.stringContaining(text)]])
    expect([route(), offer.policyState]).toEqual([mine, '1'])
  })

  it.each(['3', '4', '6', '14'])('goes nowhere while insurer %s says nothing, then to a look', async (channelCode) => {
    const { next } = await open(channelCode)
    vi.mocked(fetch).mockImplementation(async () => Response.json({ code: 200, data: null }))
    await next()
    expect([route(), told()]).toEqual(['/pages/index/insurer_1', [['核保提示', '未收到核保结果，请稍后重试']]])
    await next()
    expect(told().slice(1)[0][1]).toContain('可能已经核保')
  })

  it.each(['refused', 'lost'] as const)('by insurer 4 has passed though its SMS was %s', async (reply) => {
    const { next } = await open('4')
    demo.answer('/generateSmsCode', reply)
    await next()
    expect([route(), told().at(-1)![1]]).toEqual([mine, expect.stringContaining('核保已通过')])
  })

  it('sends insurer 7 the persons as they were entered here', async () => {
    const { next, form, offer } = await open('7')
    Object.assign(form.same, nobodySame)
    form.persons.relationWithHolder = '2'
    form.persons.holderName = '王小芳'
    await next()
    const [{ carOwner, holder, insure }] = sent('/carProposalSave/')
    expect([carOwner.insuredName, holder.insuredName, insure.insuredName]).toEqual(['张伟', '王小芳', '李娜'])
    expect(carOwner).toMatchObject({ itemCityCode: '130100', itemDistrictCode: '', carAppliRelation: '1' })
    expect(holder).toMatchObject({ carAppliRelation: 3, carInsuredRelation: 2, relationWithHolder: '2' })
    expect(topPage.value!.query.quoteId).toBe(offer.id)
  })

  it('tells a refusal in a dialog, its hints in lines of their own, and can be asked for again', async () => {
    const { next } = await open('3')
    const usual = vi.mocked(fetch).getMockImplementation()!
    const message = '不予承保商业险提示:缺资料交强险提示:重复投保'
    vi.mocked(fetch).mockImplementationOnce(async () => Response.json({ code: 400, message }))
    await next()
    expect(told()).toEqual([[undefined, '不予承保\n商业险提示:\n缺资料\n交强险提示:\n重复投保']])
    vi.mocked(fetch).mockImplementation(usual)
    await next()
    expect(route()).toBe(pay)
  })

  it('wants to know which policy insurer 4 makes: in Beijing only an electronic one', async () => {
    const { next, quote, policyType } = await open('4', ({ record }) => {
      record.carRiskInfos.policyType = undefined
      record.carInfo.cityCode = '110100'
    })
    await next()
    expect(prompts.toast).toBe('请选择保单类型')
    const options = 'options' in policyType ? policyType.options(quote.carRiskInfos) : []
    expect(options.map(({ name }) => name)).toEqual(['电子保单'])
    if ('choose' in policyType) (policyType.choose as (covers: object, position: number) => void)(quote.carRiskInfos, 0)
    await next()
    expect(sent('/transTempPolicy')).toEqual([expect.objectContaining({ netSales1: 1, email: 'a.b@norvane.com' })])
  })

  const payer = { quoteId: '7', licenseNo: '冀A12345', insuredName: '李娜', insuredPhone: '13900000001' }
  const card = {
    title: '车险保单支付链接',
    summary: '尊贵的投保人:李娜,您有一个车牌号为:冀A12345的保单需要支付',
    href: expect.stringMatching(/\/carCTPay\/index\.html\?quoteId=7&insuredPhone=13900000001$/),
  }
  test.each([
    ['a card', { kind: 'link', ...payer } as const, expect.objectContaining(card)],
    ['a picture', { kind: 'sign', picture: 'data:,' } as const, 'data:,'],
  ])('sends the customer %s by which to pay, and ends', async (_, step, shared) => {
    openDialog.mockImplementation(async ({ title }) => title !== '签名选择')
    navigateTo('/pages/index/insurer_1')
    await followStep(topPage.value!, step)
    expect(send).toHaveBeenLastCalledWith(shared)
    expect([told().at(-1)![1], route()]).toEqual(['支付成功后，请到出单记录中查看保单状态。', mine])
  })

  it('says so where an insurer has no way to it', async () => {
    const { next } = await open('32')
    await next()
    expect([route(), prompts.toast]).toEqual(['/pages/index/insurer_1', '该保险公司暂不支持在线核保'])
  })
})
