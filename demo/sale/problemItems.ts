import { Hono, type Context } from 'hono'
import { html } from 'hono/html'
import { addDays, todayText } from '../../src/domain/date.ts'
import type { ProblemItem } from '../../src/domain/problemItems.ts'
import { products } from './catalogue.ts'
import type { Agent } from '../data.ts'
import { hostedPage } from '../hostedPage.ts'
import { ok, paged, readForm, readJson, refuse, signedIn } from '../http.ts'
import { people } from '../people.ts'
import { siteOf } from './products.ts'
import { newRow, rowsOf, type Row, type Store } from '../store.ts'

/** A letter of an insurer to a customer. */
export type InsurerLetter = Row &
  ProblemItem & {
    insurer: string
    /** What it is about. */
    prodName: string
    text: string
  }

const [mother, father, son, , , client, , , child] = people

/** Insurer, kind, state, whether it is signed, applicant, insured, and what it says. */
const firstLetters = [
  ['8021', '1057', '0', 'N', mother, mother, '请补充近一年的体检报告。'],
  ['8021', '1070', '0', 'N', father, child, '请补充投保人与被保人的关系证明。'],
  ['8021', '1069', '2', 'Y', son, son, '经核保，本保单除外承保甲状腺疾病责任。'],
  ['8021', '1050', '1', 'N', client, client, '首期保费转账不成功，请确认账户余额。'],
  ['8021', '1085', '4', 'Y', mother, mother, '双录资料已收齐。'],
  ...Array.from({ length: 12 }, (_, index) => {
    const [kind, text] = [
      ['TB89', '请确认核保结论。'],
      ['TB91', '请确认投保单内容。'],
      ['06', '本次投保延期六个月，请确认。'],
    ][index % 3]
    const isSigned = index > 3
    const person = people[index % 7]
    return ['804703', kind, isSigned ? '4' : '0', isSigned ? 'Y' : 'N', person, person, text] as const
  }),
] as const

/** The letters that wait for the agents at the start, the newest first. */
export function sendFirstLetters(demo: Store) {
  const soldBy = (insurer: string) => products.filter(({ insOrganCodeId }) => insOrganCodeId === insurer)
  demo.letters = demo.agents.flatMap((agent) =>
    firstLetters.map(([insurer, noticeType, status, isNoticeSign, applicant, insured, text], index) => {
      const row = newRow(demo, agent)
      const sold = soldBy(insurer)
      const dayAfter = (days: number) => addDays(todayText(), days - index)
      return {
        ...row,
        insurer,
        noticeNo: `TZ${insurer}${row.id}`,
        noticeType,
        status,
        isNoticeSign,
        prtNo: index % 3 ? `86${insurer.padEnd(6, '0')}${row.id}` : '',
        appntName: applicant.name,
        appntMobile: applicant.phone,
        insuredName: insured === applicant ? '' : insured.name,
        insuredMobile: insured === applicant ? '' : insured.phone,
        issueDate: dayAfter(0),
        endDate: dayAfter(15),
        prodName: sold[index % sold.length].prodName,
        text,
      }
    }),
  )
}

const letterPage = (c: Context, { noticeNo }: InsurerLetter) => `${siteOf(c)}/insurer/letter/${noticeNo}`

/** The letters of insurers, which customers sign and agents review. */
export function problemItems(demo: Store) {
  const lettersOf = (agent: Agent, insurer: string) =>
    rowsOf(demo.letters, agent).filter((letter) => letter.insurer === insurer)

  return new Hono()
    .get('/api/insured/baiNianNoticeList', signedIn(demo), (c) => ok(lettersOf(c.var.agent, '8021')))

    .post('/api/insured/baiNianNoticeHtml', signedIn(demo), async (c) => {
      const { noticeNo } = await readJson(c)
      const letter = lettersOf(c.var.agent, '8021').find((letter) => letter.noticeNo === noticeNo)
      return letter ? ok(letterPage(c, letter)) : refuse('通知书不存在')
    })

    .get('/BaiNian/reviewNotice', signedIn(demo), (c) => {
      const letter = lettersOf(c.var.agent, '8021').find(({ noticeNo }) => noticeNo === c.req.query('noticeNo'))
      if (!letter) return refuse('通知书不存在')
      const pictures = ['签名的通知书', '投保人身份证', '体检报告']
      return ok({
        noticePdfPath: letterPage(c, letter),
        baiNianNoticeImageEntityList: pictures.map((name) => ({
          fileUrl: encodeURIComponent(`${siteOf(c)}/insurer/paper?name=${encodeURIComponent(name)}`),
        })),
      })
    })

    .get('/api/insured/referNotice', signedIn(demo), (c) => {
      const { noticeNo, isPass } = c.req.query()
      const letter = lettersOf(c.var.agent, '8021').find((letter) => letter.noticeNo === noticeNo)
      if (letter?.status !== '2') return refuse('该通知书不在待审核状态')
      // What was refused is signed again.
      Object.assign(letter, isPass === 'Y' ? { status: '4' } : { status: '0', isNoticeSign: 'N' })
      return ok()
    })

    .post('/api/insured/queryAXNoticeList', signedIn(demo), async (c) =>
      paged(
        lettersOf(c.var.agent, '804703').map((letter) => ({ ...letter, noticePdfPath: letterPage(c, letter) })),
        await readForm(c),
      ),
    )

    .get('/api/insured/updateNoticeList', signedIn(demo), (c) => ok(lettersOf(c.var.agent, '8004').length))
}

/** Where customers read and sign their letters. */
export function letterPages(demo: Store) {
  const find = (c: Context) => demo.letters.find(({ noticeNo }) => noticeNo === c.req.param('noticeNo'))

  const show = (c: Context, letter = find(c)) =>
    c.html(
      hostedPage(
        '通知书',
        letter
          ? html`<form method="post">
              <section>
                <h1>${letter.prodName}</h1>
                <p>尊敬的${letter.appntName}：</p>
                <p>${letter.text}</p>
                ${letter.isNoticeSign === 'Y' ? html`<p>投保人已签字。</p>` : html`<button>确认并签字</button>`}
              </section>
            </form>`
          : html`<section>通知书不存在</section>`,
      ),
    )

  return new Hono()
    .get('/letter/:noticeNo', (c) => show(c))
    .post('/letter/:noticeNo', (c) => {
      const letter = find(c)
      // One insurer has the agent review what was signed.
      if (letter) Object.assign(letter, { isNoticeSign: 'Y', status: letter.insurer === '8021' ? '2' : '4' })
      return show(c, letter)
    })
    .get('/paper', (c) =>
      c.body(
        String(
          html`<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 300 400">
            <path fill="#e4e1da" d="M0 0h300v400H0z" />
            <path fill="#fff" d="M24 20h252v360H24z" />
            <path
              stroke="#c9ccd2"
              stroke-width="6"
              d="M48 120h204M48 150h204M48 180h204M48 210h150M48 260h204M48 290h120"
            />
            <text x="150" y="76" font-family="sans-serif" font-size="24" text-anchor="middle">
              ${c.req.query('name')}
            </text>
          </svg>`,
        ),
        200,
        { 'content-type': 'image/svg+xml' },
      ),
    )
}
