import type { Locator, Page } from 'playwright-core'
import { expect } from 'vitest'
import { arriveAt, signIn, test } from './phone.ts'

const page = (phone: Page) => phone.locator('[data-route="/pages/product/insureInfo"]')
const idNumber = '110101199003070011'

async function openForm(phone: Page) {
  await signIn(phone)
  await phone.getByText('岁禾康佑一生重大疾病保险').first().tap()
  await phone.getByRole('button', { name: '立即投保' }).tap()
  await arriveAt(phone, '/pages/product/insureInfo')
  await phone.getByRole('button', { name: '确认', exact: true }).tap()
}

/** The first field of that name: the applicant's. */
const field = (phone: Page, name: string) => page(phone).getByLabel(name, { exact: true }).first()

async function type(phone: Page, name: string, text: string) {
  await field(phone, name).tap()
  await field(phone, name).fill(text)
}

async function choose(phone: Page, name: string, option: string) {
  await field(phone, name).tap()
  await phone.getByRole('option', { name: option, exact: true }).tap()
}

async function choosePlace(phone: Page, name: string) {
  await field(phone, name).tap()
  for (const place of ['河北省', '石家庄市', '长安区']) {
    await phone.getByRole('button', { name: place, exact: true }).tap()
  }
  await phone.getByRole('button', { name: '确定' }).tap()
}

const isInSight = (field: Locator) =>
  field.evaluate((element) => {
    const { top, bottom } = element.getBoundingClientRect()
    return top > 44 && bottom < innerHeight - 100
  })

const premium = (phone: Page) => page(phone).locator('footer strong')

/** Opens and closes everything that has to be read. */
async function readAgreements(phone: Page) {
  const links: Locator[] = await page(phone).getByRole('button', { name: /^《/ }).all()
  for (const link of links) {
    await link.tap()
    const popup = phone.getByRole('dialog').getByRole('button', { name: '关闭' })
    const web = phone.locator('[data-route="/pages/product/webTo"]')
    await popup.or(web).first().waitFor()
    await phone.goBack()
    await popup.or(web).first().waitFor({ state: 'hidden' })
  }
}

async function acknowledge(phone: Page, text: string) {
  await phone.getByText(text).waitFor()
  await phone.getByRole('button', { name: '确定' }).tap()
}

test('an application is filled in, priced and taken on', async ({ phone }) => {
  await openForm(phone)
  const first = await premium(phone).innerText()
  await type(phone, '姓名', '王小明')
  await type(phone, '证件号码', idNumber)
  // Still in the number: the tap elsewhere lets it count.
  await choose(phone, '婚姻状况', '已婚')
  await expect.poll(() => premium(phone).innerText()).not.toBe(first)
  expect(await field(phone, '出生日期').innerText()).toBe('1990-03-07')

  await field(phone, '证件有效期止期').tap()
  await phone.getByRole('button', { name: '确定' }).tap()
  await field(phone, '职业类别').tap()
  for (const name of ['一般职业', '机关、团体、企事业单位', '内勤人员']) {
    await phone.locator('.drawer').getByText(name, { exact: true }).tap()
  }
  await type(phone, '年收入（万元）', '20')
  await choose(phone, '收入来源', '工资薪金')
  await type(phone, '手机号码', '13800138000')
  await choosePlace(phone, '联系地址')
  expect(await field(phone, '联系地址').innerText()).toContain('河北省-石家庄市-长安区')
  await type(phone, '详细地址', '中山东路一号院2单元')
  await type(phone, '邮政编码', '050000')
  await type(phone, '身高（厘米）', '175')
  await choose(phone, '是否有其他人身保险', '否')
  await choose(phone, '开户银行', '招商银行')
  await choosePlace(phone, '开户地区')
  await type(phone, '银行账号', '6222021001116245702')
  await choose(phone, '保费自动垫交', '否')
  await page(phone).getByRole('button', { name: '同首期' }).tap()

  const next = page(phone).getByRole('button', { name: '下一步' })
  await next.tap()
  await acknowledge(phone, '请阅读并同意协议约定!')
  const consent = page(phone).getByRole('checkbox')
  await expect.poll(() => isInSight(consent)).toBe(true)
  await consent.check()
  await readAgreements(phone)

  // The applicant, who is insured himself, can't receive the benefit.
  await choose(phone, '受益人', '指定受益人')
  await page(phone).getByRole('button', { name: '受益人信息' }).tap()

  await next.tap()
  await acknowledge(phone, '投保人信息中的体重（公斤）不能为空')
  await expect.poll(() => isInSight(field(phone, '体重（公斤）'))).toBe(true)
  await type(phone, '体重（公斤）', '70')
  // The keyboard is still in the field.
  await next.tap()
  await acknowledge(phone, '不能选择“同投保人”')
  await expect.poll(() => isInSight(page(phone).getByRole('heading', { name: '指定受益人1' }))).toBe(true)
  await choose(phone, '受益人', '法定受益人')
  await next.tap()
  await phone.locator('[data-route^="/pages/inform/"]').waitFor()
})

test('a saved customer fills in the applicant and is priced', async ({ phone }) => {
  await openForm(phone)
  const first = await premium(phone).innerText()
  await page(phone).getByRole('button', { name: '选择客户' }).tap()
  await phone.getByRole('dialog').getByText('370202199912120135').tap()
  await expect.poll(() => field(phone, '姓名').inputValue()).toBe('张伟')
  expect(await field(phone, '出生日期').innerText()).toBe('1999-12-12')
  await expect.poll(() => premium(phone).innerText()).not.toBe(first)
})
