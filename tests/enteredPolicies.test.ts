import { beforeEach, expect, test, vi } from 'vitest'
import { createApp, h } from 'vue'
import {
  insurePeriodText,
  makeMain,
  newRisk,
  payPeriodText,
  risksFault,
  type RiskEntry,
} from '@/domain/customers/policy'
import type { ListedCustomer } from '@/domain/customers/listed'
import { navigateTo, pressBack, topPage } from '@/navigator'
import { pageKey } from '@/page'
import { prompts } from '@/prompts'
import { usePolicies } from '@/pages/threeP/customer/prodInfo'
import { usePolicyForm } from '@/pages/threeP/customer/prodInfoAdd'
import RiskSheet from '@/pages/threeP/customer/prodInfoAdd/RiskSheet.vue'
import { useCustomerSearch } from '@/pages/threeP/customer/selectPage'
import type { Demo } from '../demo'
import { runPage, signIn, startApp } from './app'

const openDialog = vi.hoisted(() => vi.fn())
vi.mock('@/frame/dialog', () => ({ openDialog, closeDialog() {} }))

const riskOf = (answers: Partial<RiskEntry> = {}): RiskEntry => ({
  riskName: '重疾险',
  insurePeriod: '终身',
  payPeriod: '20年',
  prem: '5200',
  amount: '300000',
  isMain: '1',
  insureType: '1',
  ...answers,
})

const coverForms = '第1个险种的保险期间输入格式为:X年/至XX周岁/终身'
const paymentForms = '第1个险种的缴费期间输入格式为:X年/至XX周岁/趸交/一次缴清'
test.each<[Partial<RiskEntry>, string | undefined]>([
  [{}, undefined],
  [{ insurePeriod: '49年', payPeriod: '至99周岁' }, undefined],
  [{ insurePeriod: '05年', payPeriod: '趸交' }, undefined],
  [{ riskName: '', prem: '' }, '请输入第1个险种的险种名称'],
  [{ prem: '', insurePeriod: '50年' }, '请输入第1个险种的保费'],
  [{ insurePeriod: '50年' }, '第1个险种的保险期间输入(X年)时只能输入1~49'],
  [{ payPeriod: '0年' }, '第1个险种的缴费期间输入(X年)时只能输入1~49'],
  [{ insurePeriod: '至49周岁' }, '第1个险种的保险期间输入(至XX周岁)时只能输入50~100'],
  [{ insurePeriod: '至100周岁' }, coverForms],
  [{ insurePeriod: '趸交' }, coverForms],
  [{ payPeriod: '终身' }, paymentForms],
  [{ payPeriod: 'constructor' }, paymentForms],
  [{ prem: '一千' }, '第1个险种的保费只能输入数字'],
  [{ amount: '0' }, '第1个险种的保额不能小于等于0'],
  [{ amount: '20000000' }, '第1个险种的保额最多一千万元，请检查'],
  [{ insureType: '' }, '第1个险种的未选择类型'],
  [{ isMain: '0' }, '请选择一个产品当做主险'],
])('a risk with %o: %s', (answers, fault) => {
  expect(risksFault([riskOf(answers)])).toBe(fault)
})

test('there is one main risk', () => {
  const risks = [riskOf(), newRisk()]
  makeMain(risks, risks[1])
  expect(risks.map(({ isMain }) => isMain)).toEqual(['0', '1'])
})

test('periods are told in words', () => {
  const cover = ([insureYear, insureYearFlag]: unknown[]) =>
    insurePeriodText({ riskName: '', insureYear, insureYearFlag } as never)
  const covers = [['999', ''], [20, '0'], [70, 'A'], ['1', 'Y'], [6, 'M'], []]
  expect(covers.map(cover)).toEqual(['终身', '20年', '至70周岁', '1年', '6M', ''])
  const payment = (payEndYear: unknown, payEndYearFlag = '0') =>
    payPeriodText({ riskName: '', payEndYear, payEndYearFlag } as never)
  expect([payment('0'), payment(''), payment(null), payment(60, '1')]).toEqual([
    ...['一次缴清/趸交', '一次缴清/趸交', '一次缴清/趸交', '至60周岁'],
  ])
})

let demo: Demo
beforeEach(async () => {
  demo = startApp()
  await signIn(demo)
  vi.useFakeTimers()
})
const settled = () => vi.advanceTimersByTimeAsync(3000)

test('a policy is entered with the people who were picked, each where the agent had tapped', async () => {
  const [owner, payer, heir] = demo.customers
  navigateTo(`/pages/threeP/customer/prodInfo?id=${owner.id}&customerName=${owner.customerName}`)
  const { policies } = runPage(usePolicies)
  await settled()
  const before = policies.rows.length
  topPage.value!.onBarButton.run(0, 'text')
  const form = runPage(usePolicyForm)
  await settled()

  const pick = (open: () => void, customer: ListedCustomer) => {
    open()
    runPage(useCustomerSearch).chooseCustomer(customer)
  }
  const refusal = async () => {
    await form.save()
    return prompts.toast
  }
  const [applicant] = form.lines
  expect(await refusal()).toBe('至少添加一个险种')
  form.risks.value = [riskOf({ isMain: '0', riskName: '附加险', prem: '99.5' }), riskOf({ insurePeriod: '至70周岁' })]
  expect(await refusal()).toBe('请填写投保人')
  pick(() => 'open' in applicant && applicant.open(form.entry), payer)
  Object.assign(form.entry, { policyNo: 'P 1', insuranceDate: '2026-03-02', acceptDate: '2026-03-02' })
  expect(await refusal()).toBe('请选择生效日期')
  form.entry.validTime = '2026-03-02'
  form.addBeneficiary()
  form.addBeneficiary()
  pick(() => form.pickBeneficiary(form.beneficiaries[1]), heir)
  expect(await refusal()).toBe('请选择第1受益人')
  pick(() => form.pickBeneficiary(form.beneficiaries[0]), owner)
  expect(await refusal()).toBe('生效日期不能小于等于承保日期')
  form.entry.validTime = '2026-03-03'
  form.save()
  form.save()
  await vi.advanceTimersByTimeAsync(500)
  expect(prompts.toast).toBe('操作成功')
  form.pickBeneficiary(form.beneficiaries[0])
  await settled()

  expect(topPage.value!.route).toBe('/pages/threeP/customer/prodInfo')
  expect(policies.rows).toHaveLength(before + 1)
  expect(policies.rows.at(-1)).toMatchObject({
    policyNo: 'P1',
    prodName: '重疾险',
    appntName: payer.customerName,
    customerName: owner.customerName,
    benefName: [owner.customerName, heir.customerName],
    sumPrem: 5299.5,
    validTime: '2026-03-03 00:00:00',
  })
  expect(demo.policies.at(-1)!.policyRiskList[1]).toEqual({
    riskName: '重疾险',
    prem: '5200',
    amount: '300000',
    isMain: '1',
    insureType: '1',
    customerId: owner.id,
    insureYear: '70',
    insureYearFlag: '1',
    payEndYear: '20',
    payEndYearFlag: '0',
  })
})

test('back asks before the risks that were typed go with their sheet', async () => {
  document.body.innerHTML = '<div id="app"></div><div id="view"></div>'
  navigateTo('/pages/threeP/customer/prodInfoAdd')
  const app = createApp(() => h(RiskSheet, { modelValue: [riskOf()] }))
  app.provide(pageKey, topPage.value!).mount('#view')
  const field = document.querySelector('textarea')!
  field.focus()
  field.value = '医疗险'
  field.dispatchEvent(new Event('input'))

  const layers = []
  for (const leaves of [false, true]) {
    openDialog.mockResolvedValueOnce(leaves)
    pressBack()
    await settled()
    layers.push(topPage.value!.layers.length)
  }
  expect([openDialog.mock.calls.length, layers]).toEqual([2, [1, 0]])
  app.unmount()
})
