import { expect, test } from 'vitest'
import { readAnswers } from '@/components/facts/noticeAnswers'
import type { NoticeAnswer } from '@/domain/application/form'
import type { DualAnswer } from '@/insurers/8091/notice/record'

/** The answers to an insurer's notice, as they are read before the submission and in the preview after it. */

const day = 24 * 60 * 60 * 1000
const born = (ageInDays: number) => new Date(Date.now() - (ageInDays - 1) * day).toLocaleDateString('sv')

interface Read {
  id?: string
  saved?: boolean
  items?: Record<string, string>
  waived?: boolean
  answers?: (NoticeAnswer | DualAnswer)[]
  photos?: string[]
}

const read = (insurer: string, { id = '', saved = false, items = {}, waived, answers = [], photos }: Read) =>
  readAnswers({
    insurer,
    productId: id,
    saved,
    photos,
    answers: answers as NoticeAnswer[],
    application: {
      apiInsuredDataList1: Object.entries(items).map(([label, subValue]) => ({ label, subValue })),
      apiRateComputeVO: { additionalRiskList: waived ? [{ riskId: 'w', exemptFlag: '1', insured: 1 }] : [] },
    } as unknown as Parameters<typeof readAnswers>[0]['application'],
  })

const answer = (problemNo: string, problemText = '', problemStatus = '1', problemType = '0') => ({
  problemNo,
  problemText,
  problemStatus,
  problemType,
})

type Sections = Awaited<ReturnType<typeof readAnswers>>
const titles = (sections: Sections) => sections.map(({ title }) => title)

/** "吸烟？ 是 几支=10" */
const rows = (sections: Sections, key: string) =>
  sections
    .find((section) => section.key === key)!
    .questions.map(({ text, status, details }) =>
      [
        text.slice(0, 8),
        status,
        ...details.flatMap(({ facts }) => facts.map(({ caption, value }) => `${caption}=${value}`)),
      ].join(' '),
    )

test.each([
  ['山东省-济南市', 2, 2],
  ['重庆市-渝中区', 2, 0],
  ['广东省-东莞市', 2, 0],
  ['广东省-广州市', 0, 0],
  ['河南省-郑州市', 3, 3],
  ['河南省-南阳市', 0, 3],
  ['河南省-洛阳市', 0, 0],
])(
  'insurer 8021 has asked the agent in %s: %i questions in the review, %i in the preview',
  async (region, ...counts) => {
    const items = { appntArea: region }
    const sections = await Promise.all([false, true].map((saved) => read('8021', { saved, items })))
    const asked = sections.map((one) => one.find(({ key }) => key === 'agent')?.questions.length ?? 0)
    expect(asked).toEqual(counts)
  },
)

test('insurer 8021 shows the notice that was answered, whatever became of the waiver', async () => {
  const id = 'd6fcb89b6ee646b6898236072827240d'
  const longer = await read('8021', { id, answers: [answer('1-001', '12#2')] })
  expect(titles(longer)).toEqual(['被保人财务告知', '被保人健康告知'])
  expect(rows(longer, 'insuredFinance')[0]).toBe('1．您每年固定的  年收入（万元）=12 主要收入来源=证券投资')
  const items = { relaToAppnt: '子女:32' }
  const plain = await read('8021', { id, waived: true, items, answers: [answer('2-001', '12#2')] })
  expect(titles(plain)).toEqual(['投保人健康告知', '被保人健康告知'])
})

test('the risk questionnaire shows both choices of each question', async () => {
  const answers = [answer('3-001', 'b#2', '1', '1'), answer('3-000', '24#积极型', '1', '1')]
  const sections = await read('8021', {
    id: 'fd5aca2c08fc42b3a119c8835f003728',
    answers,
    items: { appntArea: '山东省' },
  })
  expect(titles(sections).slice(-2)).toEqual(['投保人问卷调查', '代理人问卷调查'])
  const [first, second] = sections.at(-2)!.questions.map(({ options }) => options!.map(({ isChosen }) => isChosen))
  expect([first, second]).toEqual([
    [false, true],
    [false, false],
  ])
})

test('insurer 8004 reads saved answers with the notice of their product', async () => {
  const woman = { appntSex: '女:1', appntBirthday: born(4380) }
  const count = async (id: string, more: Read = {}) =>
    (await read('8004', { id, saved: true, items: woman, ...more })).map(({ questions }) => questions.length)
  const [short, four] = ['e8699a6c098848f4a5b3dbfd0085a042', 'd769c79952444296bccdbeebbded74c4']
  expect(await Promise.all([count(short), count(four)])).toEqual([[14], [4]])
  // All but the questions about small children.
  expect(await Promise.all([count(four, { waived: true }), count(short, { saved: false })])).toEqual([[32, 32], [32]])
})

test('insurer 8004 adds entries only to questions that take them', async () => {
  const answers = [answer('04', '2020-01-01#骨折*2021-01-01#肺炎'), answer('10', '父亲#2020-01-01#结节5*3mm#好转')]
  const told = rows(await read('8004', { saved: true, answers }), 'insured').filter((row) => row.includes('='))
  expect(told).toEqual([
    '4.您是否曾住院 1 住院时间=2020-01-01 原因=骨折 医院名称= 目前状况= 住院时间=2021-01-01 原因=肺炎 医院名称= 目前状况=',
    '10.您的父母、 1 与被保险人关系=父亲 患病时间=2020-01-01 疾病名称=结节5*3mm 目前状况=好转',
  ])
})

test.each([
  ['8001', '0001', 'insured'],
  ['8005', 'P504', 'insuredFinance'],
])('insurer %s: of several answers to %s the last one counts', async (insurer, code, section) => {
  const sections = await read(insurer, { saved: true, answers: [answer(code, '先'), answer(code, '后')] })
  const told = sections.find(({ key }) => key === section)!.questions.flatMap(({ details }) => details)
  expect(told.flatMap(({ facts }) => facts)).toContainEqual(expect.objectContaining({ value: '后' }))
})

test.each([
  ['8001', '0026', '早产'],
  ['8004', '09A', '2026-01-01#黄疸'],
  ['8018', '16.1', '50?!3.2'],
  ['8021', '2-015a', '3.2#50#39'],
])('insurer %s: what was told of a small child stays when it has grown', async (insurer, code, text) => {
  const items = { relaToAppnt: '子女:32', insuredBirthday: born(2000) }
  const sections = await read(insurer, { items, answers: [answer(code, text)] })
  expect(sections.flatMap(({ key }) => rows(sections, key)).join()).toContain('=' + text.split(/[#?]/)[0])
})

test('an answer that doesn’t apply is neither "是" nor "否"', async () => {
  const items = { appntSex: '女:1', appntBirthday: born(5840) }
  const sections = await read('8043', { items, answers: [answer('GZ05', '', '2'), answer('GZ07', '', '0')] })
  expect(sections[0].questions.map(({ status }) => status).slice(0, 3)).toEqual(['2', '0', '0'])
  expect(sections[0].questions.at(-1)!.text).toContain('女性')
})

test('policies that were added stay in sight, also of an insurer without a notice in the app', async () => {
  const answers = [answer('7.1', '甲公司?!50?!2020-01-01?!4?!无'), answer('7.2', '乙公司', '0')]
  const sections = await read('9999', { answers })
  expect(titles(sections)).toEqual(['被保险人', '代理人'])
  expect(rows(sections, 'insured')[6]).toBe(
    '7.您是否持有其 0 承保公司=甲公司 身故保额（万元）=50 承保日期=2020-01-01 保单状态=待生效 理赔经历=无 ' +
      '承保公司=乙公司 身故保额（万元）= 承保日期= 保单状态= 理赔经历=',
  )
  expect(sections[1].questions).toHaveLength(1)
})

test('insurer 8091: one person after the other, follow-ups, remarks and photos', async () => {
  const said = (problemType: number, serialNumber: string | number, problemText: string) => ({
    problemType,
    serialNumber,
    problemText,
    problemNo: 'I01B',
  })
  const answers = [
    said(0, 'I01B01', '1/10/20'),
    said(0, 'I01B02', '1/2/健康'),
    said(0, 'I01B03', '0'),
    said(0, 'I01B04', '1/2'),
    said(0, 'I01B05', '0'),
    said(0, 'I01A09', '1/甲公司/50万'),
    said(1, 'I01B27', '/50/3.2'),
    said(-1, 1, '甲公司;'),
    said(-1, 2, ''),
  ]
  const items = { relaToAppnt: '子女:32' }
  const sections = await read('8091', { items, answers, photos: ['a.png'] })
  expect(rows(sections, 'applicant').slice(0, 5)).toEqual([
    '1、您现在是否吸 1 请告知已吸烟（年）=10 吸（支/天）=20',
    '您是否已戒烟 1 请告知已戒烟（年）=2 戒烟原因=健康',
    '2、您现在是否饮 0',
    expect.stringMatching(/^ {2}您饮用的酒类.*=2$/),
    '3、您是否已拥有 1 =甲公司/50万',
  ])
  expect(rows(sections, 'insured')).toContain('15、儿童补充公  出生时身高（厘米）=50 出生时体重（公斤）=3.2')
  expect(sections.at(-1)).toMatchObject({ title: '客户补充说明', photos: ['a.png'], questions: [{ text: '投保人' }] })

  // A saved description ends at the next part; nobody else is insured; without remarks there is no place for photos.
  const alone = await read('8091', { saved: true, answers: answers.slice(0, 7), photos: ['a.png'] })
  expect(titles(alone)).toEqual(['投保人'])
  expect(rows(alone, 'applicant')[4]).toBe('3、您是否已拥有 1 =甲公司')
})
