import { beforeEach, describe, expect, test, vi } from 'vitest'
import { addDays, todayText } from '@/domain/date'
import { totalPremium, unpadded } from '@/domain/productForms/application'
import { chooseAt, parametersOf } from '@/domain/trial/choices'
import type { Product } from '@/domain/trial/product'
import { informUrl, sale } from '@/handover'
import { navigateBack, navigateTo, topPage } from '@/navigator'
import { useFormReturn } from '@/pages/product/formReturn'
import { minePage } from '@/routes'
import type { Demo } from '../demo'
import { people } from '../demo/people'
import { hurry, runPage, sentTo, settled, signIn, startApp } from './app'
import { agree, answerApplicant, answerInsured, openForm, type OwnForm } from './ownForm'

const { openDialog, openBrowser } = vi.hoisted(() => ({ openDialog: vi.fn(), openBrowser: vi.fn() }))
vi.mock('@/frame/dialog', () => ({ openDialog, closeDialog() {} }))
vi.mock('@/platform/systemBrowser', () => ({ openBrowser }))

let demo: Demo
beforeEach(async () => {
  hurry()
  vi.resetAllMocks()
  openDialog.mockResolvedValue(true)
  openBrowser.mockResolvedValue(true)
  demo = startApp()
  await signIn(demo)
})

const told = () => openDialog.mock.calls.map(([{ text }]) => text)

const [grandmother, , father, mother, , , , child] = people
const applicant = { 姓名: father.name, 证件号: father.idNumber, 手机号码: father.phone, 电子邮箱: 'liu@example.com' }
const paid = ['提交成功，开始支付。', '支付成功后，请到我的->寿险保单中进行查看。']
const webNotice = '/pages/inform/informWV'

test('a couple is insured against illness, each with an occupation', async () => {
  const form = await openForm('46eb90d8ce7543ebbffd6fcd6d1b8242')
  const { application, submission, add } = form
  agree(form)
  await answerApplicant(form, applicant)
  await submission.submit()
  expect(told()).toEqual(['请将第1个被保人的职业填写'])
  await answerInsured(form, 0, { 职业: '内勤人员' })
  add()
  const spouse = { 姓名: mother.name, 职业: '护士', 证件号: father.idNumber }
  await answerInsured(form, 1, spouse)
  await submission.submit()
  expect(told().slice(1)).toEqual(['被保人有身份证重复请检查'])
  await answerInsured(form, 1, { 证件号: mother.idNumber })
  expect(application.value!.insured[1].answers).toMatchObject({ gender: '女', birthday: mother.birthday })
  // Whatever the number says.
  await answerInsured(form, 1, { 性别: '男' })
  const prices = application.value!.insured.map(({ premium }) => premium)
  expect(totalPremium(application.value!)).toBe(
    (prices.reduce<number>((sum, price) => sum + Number(price), 0) * 0.9).toFixed(2),
  )
  await submission.submit()

  expect(told().slice(2)).toEqual(['请确认信息是否正确', ...paid])
  const [{ apiZhonganClientList: clients, ...body }] = sentTo('addAnsheng')
  const start = addDays(todayText(), 8)
  const cover = { cvaliDate: start, endDate: addDays(start, 364) }
  expect(body).toEqual({ productId: '46eb90d8ce7543ebbffd6fcd6d1b8242', ...cover })
  const { name, idNumber: idNo, birthday, phone } = father
  const papers = { name, idType: '01', idNo, gender: '1', birthday }
  const priced = expect.objectContaining({ mainRisk: expect.anything() })
  const insured = { healthInfoFlag: '1', apiRateComputeVO: priced }
  expect(clients).toEqual([
    { clientType: '0', ...papers, phone, email: 'liu@example.com' },
    { clientType: '1', ...papers, ...insured, jobCode: expect.stringContaining('内勤人员'), computeResult: prices[0] },
    {
      clientType: '2',
      name: mother.name,
      idType: '01',
      idNo: mother.idNumber,
      gender: '1',
      birthday: mother.birthday,
      ...insured,
      jobCode: expect.stringContaining('护士'),
      computeResult: prices[1],
    },
  ])
  expect(openBrowser).toHaveBeenCalledWith(
    expect.stringContaining(`/ASPay/index.html?insureId=${demo.applications[0].id}`),
  )
  expect(topPage.value!.route).toBe(minePage)
})

describe('medical cover', () => {
  const medical = 'a640229207704a27956391f7025efc16'
  const versions = ({ mainRisk }: Product) => parametersOf(mainRisk).find(({ name }) => name === '投保版本')!
  const asFamily = (product: Product) => void chooseAt(versions(product), 1)

  /** An application of the father for himself and these others that lacks nothing. */
  async function filledIn(...others: typeof people) {
    const form = await openForm(medical, '', asFamily)
    agree(form)
    await answerApplicant(form, applicant)
    for (const [position, { name, idNumber }] of others.entries()) {
      form.add()
      await answerInsured(form, position + 1, { 姓名: name, 证件号: idNumber })
    }
    return form
  }

  /** "提交", and something in the health notice applies to the persons at these positions. */
  async function submitConcerned({ submission: { submit, notice, choice } }: OwnForm, ...positions: number[]) {
    const submitting = submit()
    await vi.waitFor(() => expect(notice.shown.value).toBe(true))
    notice.close('concern')
    await vi.waitFor(() => expect(choice.shown.value).toBe(true))
    choice.close(positions)
    await submitting
  }

  /** Answers the insurer's page, which leads back to the app. */
  async function comeBack(answer: '是' | '否') {
    const page = await (await fetch(informUrl.read())).text()
    const [, route, result] = page.match(new RegExp(`data-open="([^?"]*)\\?healthInfoResultJson=([^"]*)">${answer}`))!
    navigateTo(route, { healthInfoResultJson: result })
    const unit = runPage(useFormReturn)
    await settled()
    return unit
  }

  test('is for a family of two at least, whoever pays, if it was chosen for one', async () => {
    const form = await openForm(medical, '', asFamily)
    agree(form)
    await answerApplicant(form, applicant)
    await form.submission.submit()
    await answerInsured(form, 0, { 与投保人的关系: '子女', 姓名: child.name, 证件号: child.idNumber })
    await form.submission.submit()
    expect(told()).toEqual(['家庭版至少投两个被保人', '家庭版至少投两个被保人'])
    const { most } = (await openForm(medical)).application.value!.form
    expect(most).toBe(1)
  })

  test('costs more without social security', async () => {
    const form = await openForm(medical)
    await answerApplicant(form, applicant)
    const price = () => Number(form.application.value!.insured[0].premium)
    const usual = price()
    await answerInsured(form, 0, { 有无社保: '无' })
    expect(price()).toBeGreaterThan(usual * 1.5)
  })

  test('begins when the insurer has looked at whom the notice concerns', async () => {
    await submitConcerned(await filledIn(mother, child), 0)
    expect(topPage.value!.route).toBe(webNotice)
    const [{ anshengModel }] = sentTo('inteCheck')
    expect(anshengModel).toEqual([
      {
        name: father.name,
        idType: '0',
        idNo: father.idNumber,
        birthday: father.birthday,
        gender: '1',
        healthInfoFlag: '0',
      },
      {
        name: mother.name,
        idType: '1',
        idNo: mother.idNumber,
        birthday: mother.birthday,
        gender: '2',
        healthInfoFlag: '1',
      },
      expect.objectContaining({ name: child.name, healthInfoFlag: '1' }),
    ])
    const checkNo = sale.policyUnderwriteNo.read()

    await comeBack('是')
    await vi.waitFor(() => expect(topPage.value!.route).toBe(minePage))
    expect(told()).toEqual(paid)
    const [{ apiZhonganClientList: clients, ...body }] = sentTo('addAnsheng')
    const tomorrow = addDays(todayText(), 1)
    const cover = { cvaliDate: unpadded(tomorrow), endDate: unpadded(addDays(tomorrow, 364)) }
    expect(body).toEqual({ productId: medical, ...cover, uwMedicalId: checkNo })
    expect(clients).toMatchObject([
      { clientType: '0', birthday: father.birthday },
      { clientType: '1', idNo: father.idNumber, isInsure: '1', gender: '1', healthInfoFlag: '2' },
      { clientType: '2', idNo: mother.idNumber, isInsure: '1', gender: '2', healthInfoFlag: '1' },
      { clientType: '2', healthInfoFlag: '1' },
    ])
    expect(clients[0]).not.toHaveProperty('healthInfoFlag')
    expect([sale.AXSunInfo.read(), sale.policyUnderwriteNo.read()]).toEqual([undefined, ''])
  })

  test.each([
    ['refuses', grandmother, [expect.stringContaining('暂不能承保')]],
    ['takes at once', child, ['请确认信息是否正确', ...paid]],
  ])('needs no further answers about whom the insurer %s', async (_, person, texts) => {
    await submitConcerned(await filledIn(person), 1)
    expect(told()).toEqual(texts)
    expect(sale.AXSunInfo.read()).toBeUndefined()
  })

  test('that is refused after the underwriting begins again in its form', async () => {
    await submitConcerned(await filledIn(mother), 1)
    await comeBack('否')
    expect(told()).toEqual([`${mother.name}的健康状况不符合承保条件`])
    expect(topPage.value!.route).toBe(`/pages/product/${medical}`)
    expect([sale.AXSunInfo.read(), sale.policyUnderwriteNo.read()]).toEqual([undefined, ''])
  })

  test('goes out again after a lost reply, with what the underwriting has found', async () => {
    await submitConcerned(await filledIn(mother), 1)
    demo.answer('addAnsheng', 'lost', 1)
    const first = await comeBack('是')
    await vi.waitFor(() => expect(first.rest.value?.text).toContain('可能已经提交'))
    // A new page knows it, too.
    openDialog.mockResolvedValueOnce(false)
    const { rest } = await comeBack('是')
    await vi.waitFor(() => expect(topPage.value!.route).toBe('/pages/mine/myOrdersNew'))
    navigateBack()
    await rest.value!.offer.run()
    expect(topPage.value!.route).toBe(minePage)
    const asked = expect.stringContaining('可能已经提交')
    expect(told()).toEqual([asked, asked, ...paid])
    const [lost, ...further] = sentTo('addAnsheng')
    expect(further).toEqual([lost])
  })

  test('waits while the result of the underwriting is illegible', async () => {
    await submitConcerned(await filledIn(mother), 1)
    navigateTo('/pages/product/ASInfoSubmit', { healthInfoResultJson: '%7B%u' })
    const { rest } = runPage(useFormReturn)
    await vi.waitFor(() => expect(rest.value?.text).toBe('没有收到保险公司的审核结果'))
    expect([sentTo('addAnsheng'), sale.AXSunInfo.read()]).toEqual([[], expect.anything()])
  })
})
