import { beforeEach, describe, expect, it, test, vi } from 'vitest'
import { enter } from '@/components/rows/line'
import { isRight } from '@/components/shie/rules'
import type { Code } from '@/domain/codes'
import type { CarModel } from '@/domain/shie/carModel'
import { usualTax } from '@/domain/shie/carTax'
import { takeOrder } from '@/domain/shie/earlierOrder'
import { emptyParty, emptyQuoteForm, type QuoteForm, type Vehicle } from '@/domain/shie/quoteForm'
import type { ChosenPackage } from '@/domain/shie/quotes'
import { packageRequest } from '@/domain/shie/requests'
import { dictionaryOf } from '@/domain/shie/settings'
import { carQuote, carSettings, lastCity } from '@/handover'
import { navigateBack, navigateTo, offeredByAll, pressBack, topPage } from '@/navigator'
import { useVehicleDetails } from '@/pages/shie/collectVehicleDetailInfo'
import { useVehicleInfo } from '@/pages/shie/collectVehicleInfo'
import { useCovers } from '@/pages/shie/converage'
import { organizationLines, partyLines } from '@/pages/shie/collectVehicleInfo/lines'
import { prompts } from '@/prompts'
import type { Demo } from '../demo'
import { coverKinds, dictionary } from '../demo/cars/settings'
import { runPage, signIn, startApp } from './app'

const openDialog = vi.hoisted(() => vi.fn())
vi.mock('@/frame/dialog', () => ({ openDialog, closeDialog() {} }))
const told = () => openDialog.mock.calls.map(([{ text }]) => text)

const formPage = '/pages/shie/collectVehicleInfo'
const detailPage = '/pages/shie/collectVehicleDetailInfo'

let demo: Demo
beforeEach(async () => {
  openDialog.mockReset().mockResolvedValue(true)
  demo = startApp()
  await signIn(demo)
  carSettings.dictionary.write(dictionary as never)
  lastCity.write({ cityName: '石家庄市', cityCode: '130100' })
})

async function settled() {
  await vi.waitFor(() => expect(topPage.value!.overlay.shown).toBe(false))
}

async function openForm(query: string, values?: Record<string, string>) {
  navigateTo(formPage + query, values)
  const unit = runPage(useVehicleInfo)
  await settled()
  return unit
}

async function openDetails(form: QuoteForm = filledForm()) {
  carQuote.form.write(form)
  navigateTo(detailPage)
  const unit = runPage(useVehicleDetails)
  await settled()
  return unit
}

function filledForm() {
  const form = emptyQuoteForm()
  const { carInfo, ownerInfo } = form
  Object.assign(carInfo, {
    licenseNo: '冀A12345',
    frameNo: 'LSVAA2180N2154357',
    engineNo: 'EA1',
    autoModelName: '帕萨特',
  })
  Object.assign(carInfo, { firstRegisterDate: '2024-01-10', issueDate: '2024-01-13' })
  const mobile = '13900001234'
  Object.assign(ownerInfo, { name: '陈志强', idCard: '130104197911080032', mobile, address: '裕华西路66号' })
  return form
}

describe('a plate', () => {
  it('brings what an earlier order knows, with codes that are named and covers that go on', async () => {
    const { form, next } = await openForm('?licenseNo=冀A54357')
    const [{ form: earlier }] = demo.carQuotes
    expect(form.carInfo).toMatchObject({ frameNo: earlier.carInfo.frameNo, isTrans: 1, isTransLabel: '非过户车' })
    expect(form.ownerInfo).toMatchObject({ name: earlier.ownerInfo.name, idType: 1, idTypeLabel: '身份证' })

    form.ownerInfo.name = '陈强'
    await next()
    expect(topPage.value!.route).toBe(detailPage)
    const stored = carQuote.form.read()!
    expect(stored.coverageList).toMatchObject(earlier.coverageList!)
    expect(stored.ciBeginDate).toBe(earlier.ciBeginDate)
    expect(stored.applicantInfo.name).toBe('陈强')
  })

  it('does not lend the code and the price of its model to another one that is typed', async () => {
    const { form, vehicle, next } = await openForm('?licenseNo=冀A54357')
    enter(
      vehicle.find(({ title }) => title === '品牌型号')!,
      form.carInfo,
      '本田CR-V',
    )
    await next()
    const details = runPage(useVehicleDetails)
    await settled()
    await details.next()
    expect(told()).toEqual(['请选择车型'])
  })

  it('is looked up where the agent quoted last, or else in the first city', async () => {
    lastCity.write({ cityName: '济南市', cityCode: '370100' })
    const { form } = await openForm('?licenseNo=冀A54357')
    expect([told(), form.carInfo.licenseNo]).toEqual([['未查询到该车牌信息，请拍照识别或者人工输入'], '冀A54357'])
    lastCity.remove()
    await openForm('?licenseNo=冀A54357')
    const asked = vi.mocked(fetch).mock.calls.map(([address]) => String(address).split('/').at(-2))
    expect(asked).toEqual(['370100', '130100'])
  })

  it.each(['', '冀A1234', '新车', '冀A12345678'])('"%s" is none to look up', async (plate) => {
    const { form, vehicle } = await openForm('')
    form.carInfo.licenseNo = plate
    vehicle[0].helps![0].run(form.carInfo)
    expect(told()).toEqual(['请输入正确的车牌号'])
    expect(fetch).not.toHaveBeenCalled()
  })

  it('gives way to "新车" and comes back', async () => {
    const { form, isNewCar, chooseNewCar } = await openForm('?licenseNo=新车')
    expect([isNewCar.value, form.carInfo.licenseNo, told()]).toEqual([true, '新车', []])
    chooseNewCar(false)
    expect(form.carInfo.licenseNo).toBe('')
    form.carInfo.licenseNo = '冀A12345'
    chooseNewCar(true)
    expect(form.carInfo.licenseNo).toBe('新车')
    chooseNewCar(false)
    expect(form.carInfo.licenseNo).toBe('冀A12345')
  })
})

test('an order that did not come can be asked for again', async () => {
  const [{ orderId }] = demo.carQuotes
  demo.answer(`/orderDetail/${orderId}`, 'lost', 1)
  const { form, state, loadOrder } = await openForm(`?orderId=${orderId}`)
  expect(state.value).toBe('failed')
  await loadOrder()
  expect([state.value, form.carInfo.licenseNo]).toEqual(['ready', '冀A54357'])
})

test('what the later pages were told stays when the agent comes back to the first; the tax follows the model', async () => {
  carSettings.covers.write(coverKinds as never)
  const { form, next } = await openForm('?licenseNo=冀A54357')
  await next()
  const details = runPage(useVehicleDetails)
  await settled()
  Object.assign(details.form.carInfo, { usageAttribute: '3', usageAttributeLabel: '营业' })
  pressBack()
  expect(form.carInfo.usageAttribute).toBe('3')
  await next()
  await runPage(useVehicleDetails).next()
  const openCovers = () => {
    navigateTo('/pages/shie/converage')
    return runPage(useCovers)
  }
  const { covers, next: confirmCovers } = openCovers()
  covers[1].value = { value: '3000000', label: '300万' }
  confirmCovers()
  while (topPage.value!.route !== formPage) navigateBack()

  form.ownerInfo.mobile = '13911112222'
  await next()
  expect(carQuote.form.read()).toMatchObject({ carInfo: { usageAttribute: '3' }, ownerInfo: { mobile: '13911112222' } })
  const again = openCovers()
  expect(again.covers[1].value).toMatchObject({ value: '3000000' })
  // Nor is it lost if they go back before they have gone on.
  again.covers[1].value = { value: '1000000', label: '100万' }
  pressBack()
  expect(topPage.value!.route).toBe(detailPage)
  expect(openCovers().covers[1].value).toMatchObject({ value: '1000000' })

  // A model may have been picked for an insurer meanwhile: the pages below go on with it.
  const covering = openCovers()
  offeredByAll<(model: object) => void>(topPage.value!, 'takeModel').forEach((take) =>
    take({ brandName: '宋PLUS', energyType: '1' }),
  )
  covering.covers[0].amount = '189900'
  covering.next()
  while (topPage.value!.route !== formPage) navigateBack()
  await next()
  const { terms, covers: others } = openCovers()
  expect(terms.carTaxInfo).toMatchObject({ vvTaxState: 4, vvTaxStateLabel: '免税车', relifReason: 'M6' })
  expect(others[0].amount).toBe('')
})

test('a province has lists of its own, whether its codes come as texts or as numbers', () => {
  const row = (category: Code, provinceCode?: Code) => ({
    category,
    provinceCode,
    effectProviceCode: provinceCode,
    value: '1',
    label: '',
    type: 1,
    enable: 1,
  })
  const [common, own, other] = [row(5), row('5', 130000), row(4)]
  expect(dictionaryOf([common, own, other], '130100')).toEqual([own, other])
  expect(dictionaryOf([common, { ...own, effectProvinceCode: 130000 }, other], 370100)).toEqual([common, other])
})

test('of an order without an applicant or covers nothing stays that the form had before', () => {
  const form = { ...filledForm(), coverageList: [{ coverageCode: '10501' }] }
  form.applicantInfo.name = '赵磊'
  const { carInfo, ownerInfo } = filledForm()
  takeOrder(form, { carInfo, ownerInfo, sameToCarOwner: false }, dictionary as never)
  expect(form).toMatchObject({ sameToCarOwner: false, coverageList: undefined, applicantInfo: { name: '' } })
  // Whom it names may be somebody else.
  takeOrder(form, { carInfo, ownerInfo, insuredInfo: { ...emptyParty(), name: '赵磊' } }, dictionary as never)
  expect(form).toMatchObject({ sameToCarOwner: true, sameToApplicant: false })
})

test.each([
  ['an id card', { idType: '1', idCard: '13010419791108003X' }, true],
  ['an id card with a letter too many', { idType: 1, idCard: '13010419791108003XX' }, false],
  ['a passport', { idType: '2', idCard: 'E12345678' }, true],
  ['an organisation', { idType: '30', idCard: '91130100MA07X1Y25B' }, true],
  ['a new mobile number', { mobile: '16600001234' }, true],
  ['a mobile number that is too short', { mobile: '1390000123' }, false],
  ['a code that the dictionary does not name', { idTypeLabel: '' }, false],
])('%s is checked by what it is', (_name, values, isAccepted) => {
  const owner = { ...filledForm().ownerInfo, ...values }
  expect(
    isRight(
      partyLines(() => [], '车主'),
      owner,
    ),
  ).toBe(isAccepted)
})

test.each([
  ['whose number is corrected', { idCard: '130104197911080024' }, true],
  ['who is somebody else', { idCard: '370202199912120135', name: '赵磊' }, false],
])('of an owner %s the form sends what it does not show: %s', async (_name, typed, isSent) => {
  const unseen = { email: 'seller@norvane.example', birthday: '1979-11-08', idCardEndDate: '2029-11-08' }
  const owner = { ...filledForm().ownerInfo, ...unseen }
  carQuote.form.write({ ...filledForm(), ownerInfo: owner })
  const { form, next } = await openForm('?dataEmit=1')
  Object.assign(form.ownerInfo, typed)
  await next()
  expect(carQuote.form.read()!.ownerInfo).toEqual({ ...(isSent ? owner : filledForm().ownerInfo), ...typed })
})

test('only an organisation needs somebody who answers for it', () => {
  const lines = organizationLines(() => [], '投保人')
  const { applicantInfo } = emptyQuoteForm()
  expect(isRight(lines, applicantInfo)).toBe(true)
  const passing = [21, '24', 25, '30'].filter((idType) => isRight(lines, { ...applicantInfo, idType }))
  expect(passing).toEqual([])
})

test('who is the same as the owner has nothing of the one before', async () => {
  const form = filledForm()
  const seller = { name: '赵磊', idCard: '370202199912120135', mobile: '13911112222', birthday: '1999-12-12' }
  for (const party of [form.applicantInfo, form.insuredInfo]) Object.assign(party, seller)
  carQuote.form.write(form)
  const { form: changed, next } = await openForm('?dataEmit=1')
  await next()
  const { applicantInfo, insuredInfo } = carQuote.form.read()!
  expect([applicantInfo, insuredInfo]).toEqual([{ ...emptyParty(), name: '陈志强' }, emptyParty()])
  // What stands there without a number and a name isn't known to be another person's.
  Object.assign(changed.applicantInfo, { name: '', mobile: '13911112222' })
  await next()
  expect(carQuote.form.read()!.applicantInfo).toMatchObject({ name: '陈志强', mobile: '13911112222' })
  changed.applicantInfo.name = '赵磊'
  await next()
  expect(carQuote.form.read()!.applicantInfo.mobile).toBe('')
})

test('the form leads on only when all that it asks is answered', async () => {
  carQuote.form.write({ ...filledForm(), cityCode: '130100' })
  const { form, next } = await openForm('?dataEmit=1')
  const refused = async (change: () => unknown) => {
    change()
    await next()
    return topPage.value!.route === formPage
  }
  expect(await refused(() => (form.sameToCarOwner = false))).toBe(true)
  form.sameToCarOwner = true
  expect(await refused(() => (form.carInfo.isTrans = '2'))).toBe(true)
  expect(told()).toEqual(['请填写正确的必填项', '请填写正确的必填项'])
  expect(await refused(() => (form.carInfo.transDate = '2025-03-01'))).toBe(false)
  expect(carQuote.form.read()).toMatchObject({ cityCode: '130100', carInfo: { defaultModelName: '帕萨特' } })
})

const ways = ['dataEmit=1', 'type=1', 'licenseNo=冀A54357']
test.each(ways)('the quote stays as it was when the agent gives up another one (%s)', async (way) => {
  carQuote.form.write(filledForm())
  carQuote.parkedForm.write(filledForm())
  const { form, next } = await openForm(`?${way}`)
  form.ownerInfo.mobile = '13911112222'
  await next()
  expect(carQuote.form.read()!.ownerInfo.mobile).toBe('13911112222')
  navigateBack()
  pressBack()
  prompts.questions.shift()!.resolve(true)
  await vi.waitFor(() => expect(carQuote.form.read()).toEqual(filledForm()))
})

test.each(['typed', 'looked up'])('another car that is %s has none of the dates of the one before', async (way) => {
  const starts = { ciBeginDate: '2027-01-01 15:00:00', ciDateAtOnce: true }
  carQuote.form.write({ ...filledForm(), ...starts })
  const { form, vehicle, next } = await openForm('?dataEmit=1')
  const { firstRegisterDate, issueDate } = form.carInfo
  Object.assign(form.carInfo, { licenseNo: '冀A54357', frameNo: 'LSVAA2180N2999999', engineNo: 'EA2' })
  if (way === 'looked up') {
    vehicle[0].helps![0].run(form.carInfo)
    await settled()
  }
  await next()
  if (way === 'typed') {
    expect([topPage.value!.route, form.carInfo.firstRegisterDate, form.carInfo.issueDate]).toEqual([formPage, '', ''])
    // By chance they may be the same.
    Object.assign(form.carInfo, { firstRegisterDate, issueDate })
    await next()
  }
  const sent = carQuote.form.read()!
  expect([sent.ciBeginDate === starts.ciBeginDate, sent.ciDateAtOnce]).toEqual([false, false])
})

test('whoever corrects both numbers of a new car once its model is found tells nothing twice', async () => {
  const { form, vehicle, next } = await openForm('?licenseNo=冀A12345')
  openDialog.mockClear()
  Object.assign(form, filledForm())
  vehicle.find(({ title }) => title === '品牌型号')!.helps![0].run(form.carInfo)
  const model = { brandName: '帕萨特', carPrice: 189900 }
  offeredByAll<(picked: object) => void>(topPage.value!, 'takeModel').forEach((take) => take(model))
  navigateBack()
  Object.assign(form.carInfo, { frameNo: 'LSVAA2180N2154358', engineNo: 'EA2' })
  await next()
  expect([told(), carQuote.form.read()!.carInfo.carPrice]).toEqual([[], 189900])
})

test('a car that is no new one after all has its plate again, also for who comes back', async () => {
  const { form, isNewCar, chooseNewCar, next } = await openForm('?licenseNo=冀A12345')
  Object.assign(form, filledForm())
  const { licenseNo } = form.carInfo
  chooseNewCar(true)
  await next()
  runPage(useVehicleDetails)
  pressBack()
  // Its quotes open the form anew.
  const changed = await openForm('?dataEmit=1')
  for (const page of [{ form, isNewCar, chooseNewCar }, changed]) {
    expect(page.isNewCar.value).toBe(true)
    page.chooseNewCar(false)
    expect(page.form.carInfo.licenseNo).toBe(licenseNo)
  }
})

test('another car that is typed over a new one has neither its green plate nor the one that gave way to "新车"', async () => {
  const { form, vehicle, chooseNewCar, next } = await openForm('?licenseNo=冀AD12345')
  Object.assign(form, filledForm())
  const model = vehicle.find(({ title }) => title === '品牌型号')!
  model.helps![0].run(form.carInfo)
  const green = { brandName: '宋PLUS DM-i', energyType: 3 }
  offeredByAll<(picked: object) => void>(topPage.value!, 'takeModel').forEach((take) => take(green))
  navigateBack()
  chooseNewCar(true)
  Object.assign(form.carInfo, { frameNo: 'LSVAA2180N2999999', engineNo: 'EA2' })
  enter(model, form.carInfo, '帕萨特')
  await next()
  const { carInfo } = packageRequest(runPage(useVehicleDetails).form, { comboId: 1 } as ChosenPackage)
  expect(carInfo).toMatchObject({ licenseNo: '新车', tempLicenseNo: '', plateTypeCode: '02', licenseColorCode: '1' })
})

test('whoever is typed over a company has none of its contacts and dates, also once a model was searched', async () => {
  const { form, vehicle, next } = await openForm('?licenseNo=冀A12345')
  Object.assign(form, filledForm(), { sameToApplicant: false })
  const { mobile, address } = form.ownerInfo
  const company = { idType: '30', name: '清和商贸', idCard: '91130102MA0P4DEF1X', idCardEndDate: '2040-01-01' }
  Object.assign(form.insuredInfo, { ...company, linkManName: '李芳', mobile, address })
  vehicle.find(({ title }) => title === '品牌型号')!.helps![0].run(form.carInfo)
  navigateBack()
  Object.assign(form.insuredInfo, { idType: '1', name: '王海燕', idCard: '130102198805120020' })
  await next()
  expect(carQuote.form.read()!.insuredInfo).toMatchObject({ name: '王海燕', linkManName: '', idCardEndDate: '' })
})

describe('photos', () => {
  const ocrForm = (record: object) => ({ ocrForm: JSON.stringify(record) })

  it('are read for the form as it stands, and make an applicant an organisation', async () => {
    const { form, photograph } = await openForm('')
    Object.assign(form, filledForm(), { sameToCarOwner: false })
    form.applicantInfo.mobile = '13900005678'
    photograph(3)
    expect(topPage.value!.query).toMatchObject({ type: '3', form: expect.stringContaining('冀A12345') })
    const company = { orgCompanyName: '石家庄北方物流有限公司', orgCertificateNo: '91130100MA07X1Y25B' }
    const { form: back } = await openForm('?type=3', ocrForm({ ownerInfo: { nation: '汉' }, conformity: company }))
    expect(back.ownerInfo).toEqual(filledForm().ownerInfo)
    const { name, idType, idCard, mobile } = back.applicantInfo
    expect([name, idType, idCard, mobile]).toEqual([...Object.values(company).toSpliced(1, 0, '30'), '13900005678'])
    expect(back.applicantInfo).not.toHaveProperty('nation')
  })

  it('change no quote yet to which the agent may go back', async () => {
    carQuote.form.write(filledForm())
    const { next, photograph } = await openForm('?licenseNo=冀A54357')
    await next()
    navigateBack()
    photograph(1)
    expect(carQuote.form.read()).toEqual(filledForm())
  })

  it.each([
    ['3', 'applicantInfo', 'sameToCarOwner'],
    ['4', 'insuredInfo', 'sameToApplicant'],
  ] as const)('of type %s are of somebody who is not the same as the one before', async (type, party, same) => {
    const parked = filledForm()
    parked[party].mobile = parked.ownerInfo.mobile
    carQuote.parkedForm.write(parked)
    const unread = await openForm(`?type=${type}`, ocrForm({ ownerInfo: {} }))
    expect(unread.form[same]).toBe(true)
    const read = { name: '赵磊', idCard: '370202199912120135' }
    const { form } = await openForm(`?type=${type}`, ocrForm({ ownerInfo: read }))
    expect(form).toMatchObject({ [same]: false, [party]: { ...read, mobile: '' } })
  })

  it('of another owner take the phone of the one before away, those of the same one leave it', async () => {
    carQuote.parkedForm.write(filledForm())
    const { idCard, mobile } = filledForm().ownerInfo
    const { form: same } = await openForm('?type=2', ocrForm({ ownerInfo: { name: '陈志强强', idCard } }))
    expect(same.ownerInfo).toMatchObject({ name: '陈志强强', mobile })
    const company = { orgCompanyName: '石家庄北方物流有限公司', orgCertificateNo: '91130100MA07X1Y25B' }
    const { form } = await openForm('?type=2', ocrForm({ conformity: company }))
    expect(form.ownerInfo).toMatchObject({ idType: '30', idCard: company.orgCertificateNo, mobile: '' })
    carQuote.parkedForm.write(form)
    const { form: sold } = await openForm('?type=2', ocrForm({ ownerInfo: { name: '赵磊', idCard } }))
    expect(sold.ownerInfo).toMatchObject({ idType: '1', idTypeLabel: '身份证', name: '赵磊', idCard })
  })

  it('of the car change the car only, and lead back to the start once the agent gives them up', async () => {
    carQuote.parkedForm.write(filledForm())
    const { frameNo } = filledForm().carInfo
    const read = { carInfo: { engineNo: 'EA2', frameNo }, ownerInfo: { name: '赵磊' } }
    const { form } = await openForm('?type=1', ocrForm(read))
    const { engineNo, licenseNo } = form.carInfo
    expect([engineNo, licenseNo, form.ownerInfo.name]).toEqual(['EA2', '冀A12345', '陈志强'])
    // The owner's next car may have the same plate.
    const next = { carInfo: { frameNo: 'LSVAA2180N2999999', licenseNo } }
    expect((await openForm('?type=1', ocrForm(next))).form.carInfo).toMatchObject({ engineNo: '', issueDate: '' })
    const known = filledForm()
    known.carInfo.carPrice = 189900
    carQuote.parkedForm.write(known)
    const carInfo = { frameNo: 'LSVAA2180N2999999', engineNo: 'EA1' }
    const { form: other } = await openForm('?type=1', ocrForm({ carInfo }))
    expect(other.carInfo.carPrice).toBe('')
    carQuote.parkedForm.write(known)
    const { form: renamed } = await openForm('?type=1', ocrForm({ carInfo: { autoModelName: '大众牌SVW71412KL' } }))
    expect(renamed.carInfo.carPrice).toBe('')
    Object.assign(known.carInfo, { usageAttribute: 1, usageAttributeLabel: '家用' })
    carQuote.parkedForm.write(known)
    const unnamed = { usageAttribute: '3', usageAttributeLabel: '' }
    expect((await openForm('?type=1', ocrForm({ carInfo: unnamed }))).form.carInfo).toMatchObject(unnamed)
    pressBack()
    expect(topPage.value!.route).toBe(formPage)
    prompts.questions.shift()!.resolve(true)
    await vi.waitFor(() => expect(topPage.value!.route).toBe('/pages/shie/index'))
  })
})

describe('technical data', () => {
  const model = { brandName: '宋PLUS DM-i', typeCode: 'BYD1', carPrice: 159800, exhaustCapability: 1.5, seats: 5 }
  const pick = (values: Partial<CarModel>) => {
    navigateTo('/pages/shie/vehicleModel/vehicleModel')
    offeredByAll<(model: object) => void>(topPage.value!, 'takeModel').forEach((take) => take({ ...model, ...values }))
    navigateBack()
  }

  it('begins with what most cars are, and never names a code that it does not know', async () => {
    const form = filledForm()
    Object.assign(form.carInfo, { energyType: 12, energyTypeLabel: '', usageAttribute: '', exhaustCapability: 0 })
    const { carInfo } = (await openDetails(form)).form
    expect(carInfo).toMatchObject({ energyType: 12, energyTypeLabel: '', usageAttributeLabel: '家用' })
    expect(carInfo).toMatchObject({ exhaustCapability: 0, vehicleTonnages: '0', drivingLicenseModel: '帕萨特' })
  })

  it('follows from the model that is picked, here and in the form below', async () => {
    const { form: below } = await openForm('')
    const { form } = await openDetails()
    pick({ energyType: 3, energyFlag: 1 })
    const plate = { plateTypeCode: 52, licenseColorCode: 'd' }
    const known = { autoModelName: '宋PLUS DM-i', energyTypeLabel: '插电式混合动力', energyFlag: 1, ...plate }
    expect([form.carInfo, below.carInfo]).toMatchObject([known, known])
    pick({ energyType: 0 })
    expect(form.carInfo).toMatchObject({ energyTypeLabel: '燃油', ...plate })
  })

  it('takes along what was told for another model: the tax of its energy, and what the car was worth', async () => {
    carSettings.covers.write(coverKinds as never)
    const damage = { coverageCode: '10001', insuredAmount: '189900' }
    const others = { coverageCode: '10002', insuredAmount: '2000000' }
    const stored = { ...filledForm(), coverageList: [damage, others] }
    const { form, next } = await openDetails({ ...stored, carTaxInfo: usualTax({ energyType: '0' }) })
    Object.assign(form.carInfo, { energyType: '1', carPrice: 189900, exhaustCapability: 1.5, seats: 5 })
    await next()
    expect(carQuote.form.read()!.carTaxInfo).toBeUndefined()
    pick({ energyType: 2 })
    expect(form).toMatchObject({ coverageList: [{ coverageCode: '10001' }, others] })
  })

  it('needs a model, whose price leads on: to packages where the city has some', async () => {
    const { form, next } = await openDetails()
    const answers: Partial<Vehicle> = { exhaustCapability: '1,5', seats: '5' }
    Object.assign(form.carInfo, answers)
    await next()
    form.carInfo.exhaustCapability = '1.5'
    await next()
    expect(told()).toEqual(['请填写正确的必填项', '请选择车型'])
    form.carInfo.carPrice = 189900
    await next()
    expect(topPage.value!.route).toBe('/pages/shie/comboInfoList/comboInfoList')
    expect(carQuote.packages.read()!.length).toBeGreaterThan(0)
    expect(carQuote.form.read()!.carInfo.firstRegisterDateStr).toBe('2024-01-10')
  })

  it.each(['refused', 'lost'] as const)('leads to the covers when packages are %s, without a word', async (answer) => {
    demo.answer('/comboInfoList/130100', answer)
    const form = filledForm()
    Object.assign(form.carInfo, { carPrice: 189900, exhaustCapability: '1.5', seats: 5 })
    const { next } = await openDetails(form)
    await next()
    expect([topPage.value!.route, told(), prompts.toast]).toEqual(['/pages/shie/converage', [], ''])
  })
})
