import { Hono, type Context } from 'hono'
import { html } from 'hono/html'
import { birthdayIn, isMansNumber, isRightIdNumber } from '../../src/domain/idNumber.ts'
import { surgeries, surgeryPremium } from '../../src/domain/surgery.ts'
import type { Agent } from '../data.ts'
import { agentOf, hostedPage } from '../hostedPage.ts'
import { ok, readForm, readJson, refuse, signedIn } from '../http.ts'
import type { Store } from '../store.ts'
import { saveSent, type Application } from './application/saved.ts'
import { findProduct } from './products.ts'
import { paymentPage } from './signing.ts'

export const surgeryId = '4eb1331d22c949a099a06a80fbd23de2'

/** An answer as the insurer takes it. */
interface Item {
  itemId: string
  dataLabel: string | number
}

interface Sent {
  productId: string
  /** The first day of cover. */
  cvaliDate: string
  apiInsuredDataList: Item[]
}

/** The hospitals in which operations are insured, by city. */
const hospitals: Record<string, string> = {
  北京市: '北京协和医院 北京大学第三医院 首都医科大学宣武医院',
  石家庄市: '河北医科大学第二医院 河北省人民医院 石家庄市人民医院',
  保定市: '保定市第一中心医院 河北大学附属医院',
  济南市: '山东大学齐鲁医院 山东省立医院',
  青岛市: '青岛大学附属医院 青岛市市立医院',
  上海市: '复旦大学附属中山医院 上海交通大学医学院附属瑞金医院 上海市第六人民医院',
}
/** Elsewhere there is at least the city's own; none beyond the sea. */
const hospitalsIn = (city: string) =>
  hospitals[city]?.split(' ') ?? (city.endsWith('市') ? [`${city}人民医院`, `${city}中医院`] : [])

const step = (name: string, code: string, level = 0, ...apiCityList: object[]) => ({ name, code, level, apiCityList })
const operationLevels = [
  step('一级手术', '32010', 1),
  step('二级手术', '32020', 2),
  step('三级手术', '32030', 0, step('常规手术', '32031', 3), step('内镜手术', '32032', 3)),
  step(
    '四级手术',
    '32040',
    0,
    step('常规手术', '32041', 4),
    step('介入手术', '32042', 4),
    step('移植手术', '32043', 4),
  ),
]

const textsOf = (items: Item[]) =>
  Object.fromEntries(items.map(({ itemId, dataLabel }) => [itemId, String(dataLabel)])) as Record<string, string>

/** Puts an application where the order lists find it, or tells why the insurer doesn't take it. */
function submit(demo: Store, agent: Agent, answers: Record<string, string>) {
  const surgery = surgeries.find(({ code }) => code === answers.plc_medical_department)
  const plan = surgery?.plans.find(({ code }) => code === answers.plan_code_id)
  if (!surgery || !plan) return '没有这种手术方案'
  const { insured_no: number } = answers
  if (!isRightIdNumber(number)) return '被保人的证件号有误'
  const gender = isMansNumber(number) ? '男' : '女'
  const { premium, fault } = surgeryPremium(surgery, plan, { birthday: birthdayIn(number), gender })
  if (fault) return fault
  if (answers.price && Number(answers.price) !== premium) return `保费有误，应为${premium}元`
  const isSelf = answers.applicant_i_no === number
  return saveSent(demo, agent, {
    productId: surgeryId,
    answers: {
      ...answers,
      appntName: answers.applicant_i_name,
      appntIdNo: answers.applicant_i_no,
      appntMobile: answers.applicant_i_mobile,
      relaToAppnt: isSelf ? '本人:00' : '其他:99',
      insuredName: answers.insured_name,
      insuredIdNo: number,
      insuredMobile: answers.insured_mobile,
    },
    priced: { productId: surgeryId, computeResult: premium } as Application['priced'],
  })
}

/** What the app asks the insurer of operations. */
export function surgeryService(demo: Store) {
  return new Hono<{ Variables: { agent: Agent } }>()
    .get('/renShou/queryOperationSort', signedIn(demo), () => ok(operationLevels))
    .post('/renShou/selectHostByCityName', signedIn(demo), async (c) => {
      const { cityName = '' } = await readForm(c)
      return ok(hospitalsIn(cityName).map((hospitalName) => ({ hospitalName })))
    })
    .post('/api/insured/renshouCheckPolicy', signedIn(demo), async (c) => {
      const { productId, cvaliDate, apiInsuredDataList } = await readJson<Sent>(c)
      if (productId !== surgeryId) return refuse('产品已下架')
      const application = submit(demo, c.var.agent, { ...textsOf(apiInsuredDataList), cvaliDate })
      return ok(
        typeof application === 'string' ? { type: 1, message: application } : { type: 0, insureId: application.id },
      )
    })
}

const titles: Record<string, string> = {
  house_urban_area_of_china: '地区',
  plc_medical_medical_instituion_name: '医院',
  plc_medical_department: '手术类型',
  plan_code_id: '方案',
  plc_medical_level_code: '医院等级',
  plc_medical_operation_evel: '手术级别',
  plc_medical_medical_name: '医生',
}

/** Without the codes. */
const nameIn = (text: string) => text.replace(/:\w+/g, '').replace(/-[\da-f]{5,}$/, '')

/** What the agent has answered, from the address of the page. */
function known(c: Context): Item[] {
  try {
    return JSON.parse(c.req.query('info') ?? '')
  } catch {
    return []
  }
}

/** The rest of the application, which the customer fills in. */
export function surgeryForm(c: Context) {
  const items = known(c)
  if (!items.length) return
  const field = (name: string, title: string, type = 'text') =>
    html`<label>${title}<input name="${name}" type="${type}" required /></label>`
  const to = `surgery${new URL(c.req.url).search}`
  return html`<style>
      label {
        display: block;
        margin: 8px 0;
      }
      input {
        box-sizing: border-box;
        width: 100%;
        height: 44px;
        padding: 0 12px;
        border: 1px solid #ddd;
        border-radius: 8px;
        font: inherit;
      }
    </style>
    <form method="post" action="${to}">
      ${items.map(({ itemId, dataLabel }) => html`<p>${titles[itemId]}：${nameIn(String(dataLabel))}</p>`)}
      ${field('name', '手术患者姓名')} ${field('no', '身份证号')} ${field('mobile', '手机号', 'tel')}
      <button>投保</button>
    </form>`
}

/** Takes what the customer has filled in, and leads to the payment. */
export function surgeryPage(demo: Store) {
  return new Hono().post('/surgery', async (c) => {
    const agent = agentOf(demo, c.req.query('channelToken'))
    const filled = Object.entries(await readForm(c)).flatMap(([name, text]) => [
      [`applicant_i_${name}`, text],
      [`insured_${name}`, text],
    ])
    const answers = { ...textsOf(known(c)), ...Object.fromEntries(filled) }
    const application = agent && findProduct(surgeryId) ? submit(demo, agent, answers) : '链接已失效，请联系您的代理人'
    if (typeof application !== 'string') return c.redirect(paymentPage(c, application.id))
    return c.html(
      hostedPage(
        '投保',
        html`<section>
          <h1>未能投保</h1>
          <p>${application}</p>
        </section>`,
      ),
    )
  })
}
