import type { Locator, Page } from 'playwright-core'
import { expect } from 'vitest'
import type { Demo } from '../../demo/index.ts'

/* Fills in an application as an agent does, on a phone that is signed in. */

export const form = (phone: Page) => phone.locator('[data-route="/pages/product/insureInfo"]')

/** From the catalogue. */
export async function applyFor(phone: Page, product: string) {
  await phone.getByRole('button', { name: '产品', exact: true }).tap()
  await phone.locator('[data-route="/pages/product/new_index"]').getByText(product).tap()
  await phone.getByRole('button', { name: '立即投保' }).tap()
}

export async function openForm(phone: Page, product = '岁禾康佑一生重大疾病保险') {
  await applyFor(phone, product)
  await form(phone).waitFor()
  await phone.getByRole('button', { name: '确认', exact: true }).tap()
}

/** The first field of that name is the applicant's, the second the insured's. */
export const field = (phone: Page, name: string, position = 0) =>
  form(phone)
    .locator('button, textarea')
    .and(phone.getByLabel(name, { exact: true }))
    .nth(position)

export async function enter(field: Locator, text: string) {
  await field.tap()
  await field.fill(text)
}

export async function choose(field: Locator, option: string) {
  await field.tap()
  await field.page().getByRole('option', { name: option, exact: true }).tap()
}

async function chooseJob(field: Locator) {
  await field.tap()
  for (const name of ['一般职业', '机关、团体、企事业单位', '内勤人员']) {
    await field.page().locator('.drawer').getByText(name, { exact: true }).filter({ visible: true }).tap()
  }
}

async function choosePlace(field: Locator) {
  await field.tap()
  for (const place of ['河北省', '石家庄市', '长安区']) {
    await field.page().getByRole('button', { name: place, exact: true }).tap()
  }
  await field.page().getByRole('button', { name: '确定' }).tap()
}

/** Who the applicant is. */
export async function identify(phone: Page) {
  await enter(field(phone, '姓名'), '王小明')
  await enter(field(phone, '证件号码'), '110101199003070011')
  // Still in the number: the tap elsewhere lets it count.
  await choose(field(phone, '婚姻状况'), '已婚')
}

/** Has a saved customer insured, the applicant's spouse. */
export async function insureSpouse(phone: Page) {
  await choose(field(phone, '与投保人关系'), '配偶')
  await form(phone).getByRole('button', { name: '选择客户' }).last().tap()
  await phone.getByRole('dialog').getByText('370202199912120135').tap()
  await field(phone, '证件有效期止期', 1).tap()
  await phone.getByRole('button', { name: '确定' }).tap()
  await choose(field(phone, '婚姻状况', 1), '已婚')
  await chooseJob(field(phone, '职业类别', 1))
  await choosePlace(field(phone, '联系地址', 1))
  await enter(field(phone, '详细地址', 1), '中山东路一号院2单元')
  await enter(field(phone, '身高（厘米）', 1), '165')
  await enter(field(phone, '体重（公斤）', 1), '55')
}

/** What every insurer asks of the applicant besides. */
export async function describe(phone: Page) {
  await field(phone, '证件有效期止期').tap()
  await phone.getByRole('button', { name: '确定' }).tap()
  await chooseJob(field(phone, '职业类别'))
  await enter(field(phone, '年收入（万元）'), '20')
  await enter(field(phone, '手机号码'), '13800138000')
  await choosePlace(field(phone, '联系地址'))
  await enter(field(phone, '详细地址'), '中山东路一号院2单元')
  await enter(field(phone, '邮政编码'), '050000')
  await enter(field(phone, '身高（厘米）'), '175')
  await enter(field(phone, '体重（公斤）'), '70')
}

/** The account for all premiums. */
export async function giveAccount(phone: Page) {
  await choose(field(phone, '开户银行'), '招商银行')
  await choosePlace(field(phone, '开户地区'))
  await enter(field(phone, '银行账号'), '6222021001116245702')
  await form(phone).getByRole('button', { name: '同首期' }).tap()
}

/** All that is asked of the applicant besides, and of the policy. */
export async function complete(phone: Page) {
  await describe(phone)
  await choose(field(phone, '收入来源'), '工资薪金')
  await choose(field(phone, '是否有其他人身保险'), '否')
  await choose(field(phone, '保费自动垫交'), '否')
  await giveAccount(phone)
}

/** Opens and closes everything that has to be read. */
export async function agree(phone: Page) {
  await form(phone).getByRole('checkbox').check()
  for (const link of await form(phone).getByRole('button', { name: /^《/ }).all()) {
    await link.tap()
    const popup = phone.getByRole('dialog').getByRole('button', { name: '关闭' })
    const web = phone.locator('[data-route="/pages/product/webTo"]')
    await popup.or(web).first().waitFor()
    await phone.goBack()
    await popup.or(web).first().waitFor({ state: 'hidden' })
  }
}

/** Between the page's bar and its footer. */
export const isInSight = (field: Locator) =>
  field.evaluate((element) => {
    const { top, bottom } = element.getBoundingClientRect()
    return top > 44 && bottom < innerHeight - 100
  })

/** The applicant's phone is confirmed by the code that came to it. */
export async function confirmMobile(phone: Page, { codes }: Demo) {
  await phone.getByRole('button', { name: '获取验证码' }).tap()
  await expect.poll(() => codes.get('13800138000')).toBeTruthy()
  await enter(phone.getByLabel('验证码'), codes.get('13800138000')!)
  await phone.getByRole('button', { name: '验证', exact: true }).tap()
}
