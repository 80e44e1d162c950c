import { beforeEach, expect, test, vi } from 'vitest'
import type { CarModel } from '@/domain/shie/carModel'
import { emptyQuoteForm } from '@/domain/shie/quoteForm'
import { openDialog } from '@/frame/dialog'
import { carQuote, carSettings, lastCity } from '@/handover'
import { navigateBack, navigateTo, offeredByAll, topPage } from '@/navigator'
import { useNonCarProducts } from '@/pages/shie/noCarProduct'
import { useInsurers } from '@/pages/shie/supplier'
import { prompts } from '@/prompts'
import { coverKinds, dictionary, insurerConfigs } from '../demo/cars/settings'
import type { Demo } from '../demo'
import { runPage, signIn, startApp } from './app'

vi.mock('@/frame/dialog', () => ({ openDialog: vi.fn(async () => true), closeDialog() {} }))

let demo: Demo
beforeEach(async () => {
  demo = startApp()
  await signIn(demo)
  carSettings.insurers.write(insurerConfigs)
  carSettings.covers.write(coverKinds)
  carSettings.dictionary.write(dictionary)
  lastCity.write({ cityName: '石家庄市', cityCode: '130100' })
  const { carInfo, ...form } = emptyQuoteForm()
  carQuote.form.write({ ...form, carInfo: { ...carInfo, licenseNo: '冀A12345', energyType: '0', plateTypeCode: '02' } })
})

function open() {
  navigateTo('/pages/shie/supplier')
  return runPage(useInsurers)
}

test('those that are ticked quote, in the city that was chosen; cards keep what was decided in another city', () => {
  const { insurers, changeCity, next } = open()
  expect(insurers.value).toHaveLength(20)
  next()
  expect([prompts.toast, carQuote.insurers.read()]).toEqual(['请选择保司', undefined])
  const [first] = insurers.value
  Object.assign(first, { checked: true, defaultAccountInfo: first.accountInfoList[1] })
  changeCity('济南市')
  expect(lastCity.read()).toEqual({ cityName: '济南市', cityCode: '370100', privinceAlias: '鲁' })
  changeCity('石家庄市')
  expect(insurers.value[0]).toMatchObject({ checked: false, defaultAccountInfo: { saleAccountDesc: '合作账号' } })

  changeCity('济南市')
  insurers.value[2].checked = true
  next()
  expect(topPage.value!.route).toBe('/pages/shie/quote')
  expect(carQuote.form.read()).toMatchObject({ cityCode: '370100', carInfo: { licenseNo: '冀A12345' } })
  expect(carQuote.insurers.read()).toMatchObject([{ companyName: '太平洋', cityCode: '370100', checked: true }])
})

test('a model that is picked for one insurer changes its car and its services alone', () => {
  const { insurers, searchModel, form } = open()
  const [first, second] = insurers.value
  first.serviceRiskList[0].selectItem = { value: '5', label: '5次' }
  searchModel(first)
  expect(JSON.parse(topPage.value!.query.catList)).toMatchObject({ licenseNo: '冀A12345', configId: 130100010 })
  const model = { brandName: '比亚迪汉EV', typeCode: 'BYD1', energyType: '1', energyFlag: 1 } as Partial<CarModel>
  offeredByAll<(model: Partial<CarModel>) => void>(topPage.value!, 'takeModel').forEach((take) => take(model))

  expect(first).toMatchObject({
    autoModelName: '比亚迪汉EV',
    carInfo: { licenseNo: '冀A12345', plateTypeCode: 52, energyTypeLabel: '纯动力' },
    serviceRiskList: [{ newEnergy: 1, selectItem: { value: '' } }],
  })
  expect(first.carInfo).not.toHaveProperty('energyFlag')
  expect([second.carInfo, second.serviceRiskList[0].newEnergy, form.carInfo.plateTypeCode]).toEqual([
    undefined,
    0,
    '02',
  ])
})

test('what is bought besides belongs to the account, and is there again when its products are opened anew', async () => {
  const { insurers, openNonCar } = open()
  const page = topPage.value
  const [first, , , nothing] = insurers.value
  const buy = async () => {
    await openNonCar(first)
    return runPage(useNonCarProducts)
  }
  const { types, type, plans, total, review, clear } = await buy()
  plans.value[0].insuredNum = 3
  type.value = 1
  plans.value[0].insuredNum = 1
  expect(total.value).toBe('368.20')
  review()
  clear()
  expect(types[0].products![0].productPlans![0].insuredNum).toBe(0)
  navigateBack()
  const bought = [
    { planCode: 'JC01', insuredNum: 3 },
    { planCode: 'JZ01', insuredNum: 1 },
  ]
  expect(first.selectedNoCarPlanList).toMatchObject(bought)

  const again = await buy()
  expect(again.bought.value).toMatchObject(bought)
  again.clear()
  again.confirm()
  expect([topPage.value, first.selectedNoCarPlanList]).toEqual([page, []])

  await openNonCar(nothing)
  expect([topPage.value, prompts.toast]).toEqual([page, '该机构暂无非车产品'])
})

test('an insurer that wants a code tells its products once it has got it', async () => {
  const { insurers, openNonCar, challenge, answerChallenge } = open()
  await openNonCar(insurers.value[1])
  expect(vi.mocked(openDialog).mock.lastCall![0].text).toBe('请扫描图形验证码')
  expect(challenge.value).toMatchObject({ verificationCodeType: 2 })
  await answerChallenge(demo.codes.get('人保图形码')!)
  expect([topPage.value!.route, challenge.value]).toEqual(['/pages/shie/noCarProduct', undefined])
})
