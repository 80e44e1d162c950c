import { beforeEach, describe, expect, it, test, vi } from 'vitest'
import { productServer } from '@/config'
import { documentSlots, type Answer } from '@/domain/photos/documents'
import { cardFault, isIdCardBack } from '@/domain/photos/idCard'
import type { PhotoSlot } from '@/domain/photos/slot'
import { sale, webUrl } from '@/handover'
import { http, systemFault } from '@/http'
import { insurerPhotos } from '@/insurers/photos'
import early from '@/insurers/8091/photos'
import { navigateTo, pressBack, reLaunch, topPage } from '@/navigator'
import { prompts } from '@/prompts'
import { useFurtherPhotos } from '@/pages/mine/ax_upLoadFiles'
import { useSubmittedPhotos } from '@/pages/mine/ta_upLoadFiles'
import { compressImage, takePictures } from '@/platform/camera'
import type { PhotoUpload } from '@/components/photos/usePhotoUpload'
import type { Demo } from '../demo'
import { runPage, settled, signIn, startApp } from './app'
import { leaveApplication } from './record'

vi.mock('@/platform/camera', () => ({
  takePictures: vi.fn(),
  compressImage: vi.fn(),
  measure: async (path: string) => ({ path, size: 1 }),
}))
vi.mock('@/platform/share', () => ({ prepareCard: async () => async () => {} }))
vi.mock('@/platform/qr', () => ({ createQrCodeImg: (text: string) => `code of ${text}` }))
vi.mock('@/frame/dialog', () => ({ openDialog: () => new Promise(() => {}), closeDialog() {} }))

const answers = (given: Record<string, string>, beneficiaries?: object[]): Answer[] => [
  ...Object.entries(given).map(([label, value]) => ({ label, value, moduleName: '' })),
  ...(beneficiaries ? [{ label: 'enrichPerson', moduleName: '受益人信息', value: JSON.stringify(beneficiaries) }] : []),
]
const asked = (slots: PhotoSlot[]) =>
  slots.filter(({ needed }) => needed).map(({ type, name, cardType }) => `${type} ${name} ${cardType ?? ''}`.trim())

describe('the documents to photograph', () => {
  const submitted = { permits: ['14'] }
  const further = { permits: ['6', 'T'], knownRelations: ['31', '32', '33'], beneficiaryCard: '3003' }
  const heir = (relation: string, idType = '身份证:0') => ({ name: '李四', relaToInsured: relation, idType })
  const all = '1,2,3,4,7,10,11'

  it.each([
    ['no list, no photo', '', submitted, { appntIdType: '身份证:0' }, [], []],
    [
      'both sides of a permit, one of a passport',
      all,
      submitted,
      { appntIdType: '港澳台居民居住证:14', relaToAppnt: '子女:32', insuredIdType: '护照:1' },
      [],
      ['1 投保人港澳台证件正面照 14', '2 投保人港澳台证件反面照 14', '7 银行卡正面照 3', '11 被保人证件正面照 1'],
    ],
    [
      'the insured counts as the applicant until the relation is told',
      '3,4,11',
      submitted,
      { appntIdType: '身份证:0', insuredIdType: '护照:1', relaToAppnt: '子女:32' },
      [],
      ['3 被保人身份证正面照 0', '4 被保人身份证反面照 2'],
    ],
    [
      'a beneficiary who is the applicant has their name and id type',
      '',
      submitted,
      { appntName: '张三', appntIdType: '身份证:0' },
      [heir('本人:00', '护照:1'), heir('子女:32', '护照:1')],
      ['120 受益人张三身份证正面照 0', '130 受益人张三身份证反面照 2', '121 受益人李四证件正面照 1'],
    ],
    [
      'close relatives need none and keep their places',
      '10',
      further,
      { appntIdType: '护照:1' },
      [heir('子女:32'), heir('祖父:07', '台湾通行证:T')],
      ['10 投保人证件正面照 1', '121 受益人李四港澳台证件正面照 3003', '131 受益人李四港澳台证件反面照 3003'],
    ],
  ])('%s', (_, clientData, rules, given, heirs, expected) => {
    expect(asked(documentSlots(clientData, answers(given, heirs), rules))).toEqual(expected)
  })

  it('insurer 8091 asks for the papers of a minor, and for every beneficiary who was not photographed yet', () => {
    vi.setSystemTime(new Date(2026, 5, 15))
    const documents = (given: Record<string, string>) => {
      const heirs = [
        { name: '甲', idType: '身份证:0', idNo: '1', relaToInsured: '父亲:03' },
        { name: '乙', idType: '出生证:7', idNo: '2', relaToInsured: '儿子:05' },
      ]
      const slots = early.early.documents(answers({ appntIdNo: '1', ...given }, heirs), ['a photo'])
      return slots.filter(({ needed }) => needed).map(({ type }) => type)
    }
    const [applicant, others] = [
      ['1', '2'],
      ['151', '7', '210'],
    ]
    expect(documents({ relaToAppnt: '本人:00' })).toEqual([...applicant, ...others])
    const child = { relaToAppnt: '儿子:05', insuredIdType: '户口本:4' }
    expect(documents({ ...child, insuredBirthday: '2008-06-16' })).toEqual([
      ...[...applicant, '10004', '10005', '10006', '10008', ...others],
    ])
    expect(documents({ ...child, insuredIdType: '身份证:0', insuredBirthday: '2008-06-15' })).toEqual([
      ...[...applicant, '3', '4', ...others],
    ])
  })

  it.each([
    ['山东省:37-济南市:3701', 'S', 0],
    ['广东省:44-东莞市:4419', 'S', 0],
    ['广东省:44-广州市:4401', undefined, 0],
    ['河南省:41-郑州市:4101', 'H', 5],
    ['河南省:41-南阳市:4113', undefined, 0],
  ])('insurer 8021 in %s: agent page %s, %i photos of the letter', (region, area, photos) => {
    const { further, signing } = insurerPhotos('8021')
    expect(signing!.agentArea(region)).toBe(area)
    expect(further!({ id: '7', region, caseId: '' })).toHaveLength(photos)
    expect(further!({ id: '7', region, caseId: 'HB1' })).toEqual([])
  })
})

test.each([
  ['身份证:0', ['2 投保人身份证反面照 2']],
  ['军官证:2', []],
])('of the documents of somebody with %s only the back of an id card is read', (appntIdType, backs) => {
  const slots = documentSlots('1,2,10', answers({ appntIdType }), { permits: [] })
  expect(asked(slots.filter(isIdCardBack))).toEqual(backs)
})

test('an id card has to be valid as long as the application says of its owner', () => {
  const heirs = [{ relaToInsured: '子女:32', idExpDate: '2030-01-01' }, { relaToInsured: '本人:00' }]
  const given = answers({ appntIdExpDate: '1', insuredIdExpDate: '2031-01-01' }, heirs)
  const fault = (type: string, CardEndDate: string) =>
    cardFault({ type, name: '反面照', needed: true }, { CardEndDate }, given)
  const fitting = { 2: '1', 4: '2031-01-01', 130: '2030-01-01', 131: '1' }
  expect(Object.entries(fitting).map(([type, end]) => fault(type, end))).toEqual([...Array(4)])
  expect(fault('2', '2031-01-01')).toBe(
    '“反面照”证件有效期(2031-01-01)和投保信息录入的证件有效期(长期)不一致，请修改。',
  )
})

describe('a page of photos', () => {
  let demo: Demo
  beforeEach(async () => {
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] })
    demo = startApp()
    demo.applications = []
    await signIn(demo)
    vi.mocked(takePictures).mockImplementation(async () => [{ path: picture('card'), size }])
  })

  let size = 1
  const picture = (shape: string) => `${location.origin}/2.0/picture/${shape}/f862b193334048cd80bac7b06421a100.svg`

  /** Lets time pass until it holds, ten seconds at the most. */
  async function until(assertion: () => void) {
    for (let left = 200; left; left--) {
      try {
        return assertion()
      } catch {
        await vi.advanceTimersByTimeAsync(50)
        await new Promise(setImmediate)
      }
    }
    assertion()
  }
  const route = () => topPage.value!.route
  const question = () => prompts.questions[0]?.question.text
  const answer = (yes = true) => prompts.questions.shift()!.resolve(yes)

  /** What the services were asked for, with the fields of photos. */
  async function requests(path: string) {
    const calls = vi.mocked(fetch).mock.calls.filter(([address]) => String(address).endsWith(path))
    return calls.map(([, init]) => init!.body as FormData)
  }
  const sentPhotos = async () =>
    (await requests('/addPath')).map((form) => `${form.get('clientDataType')} ${form.get('type')}`)

  /** An application that the insurer has, with these answers in place of the usual ones. */
  async function submit(productId: string, changes: Record<string, string> = {}) {
    const record = await leaveApplication(productId)
    record.apiInsuredDataList1.forEach(({ label }, place) => {
      if (changes[label]) record.apiInsuredDataList[place].dataLabel = changes[label]
    })
    await http.post(productServer + '/api/insured/addInsureInfo', { ...record })
    return { record, id: demo.applications[0].id }
  }

  async function take({ tiles, state, choose }: PhotoUpload) {
    await until(() => expect(state.value).toBe('ready'))
    for (const tile of tiles.value) await choose(tile)
    await until(() => expect(tiles.value.every(({ photo }) => photo)).toBe(true))
  }

  const accident = '03454a49ac7642679a1e393a32cd4531'
  const ofInsurer8021 = 'f862b193334048cd80bac7b06421a100'
  const open = (id: string, query = '') => {
    reLaunch(`/pages/mine/ta_upLoadFiles?insuredId=${id}${query}`)
    return runPage(useSubmittedPhotos)
  }

  it.each([
    ['refused', '上传投保人身份证正面照错误为:服务拒绝了这次请求'],
    ['lost', '上传投保人身份证正面照失败'],
  ] as const)(
    'sends the photos one by one, all again after one was %s, and leads to the signature',
    async (kind, told) => {
      const { id } = await submit(accident)
      const { upload } = open(id)
      await take(upload)
      demo.answer('/client/addPath', kind, 1)
      upload.next()
      upload.next()
      await until(() => expect(prompts.toast).toBe(told))
      expect(upload.tiles.value.map(({ progress }) => progress)).toEqual(['refused', undefined])

      upload.next()
      await until(() => expect(route()).toBe('/pages/index/signView'))
      expect(await sentPhotos()).toEqual(['1 0', '1 0', '2 1'])
      expect(sale.signUrl.read()).not.toContain('token')

      const again = open(id).upload
      await until(() => expect(again.state.value).toBe('ready'))
      again.next()
      await until(() => expect(route()).toBe('/pages/index/signView'))
      expect(await sentPhotos()).toHaveLength(3)
    },
  )

  it('wants photos also of an application that the service tells without its price', async () => {
    const { id } = await submit(accident)
    Object.assign(demo.applications[0], { priced: null })
    const { upload } = open(id)
    await until(() => expect(upload.tiles.value).toHaveLength(2))
  })

  it('wants new photos once the application has become another customer’s', async () => {
    const { id } = await submit(accident)
    const send = async () => {
      const { upload } = open(id)
      await take(upload)
      upload.next()
      await until(() => expect(route()).toBe('/pages/index/signView'))
    }
    await send()
    const photos = async () => {
      const { upload } = open(id)
      await until(() => expect(upload.state.value).toBe('ready'))
      return upload.tiles.value.map(({ photo }) => Boolean(photo))
    }
    const first = { id, state: 'back', names: '王小明' } as const
    sale.sent.write({ first })
    expect(await photos()).toEqual([true, true])
    sale.sent.write({ first, second: { id, state: 'taken', names: '李四' } })
    demo.applications[0].answers.appntName = '李四'
    expect(await photos()).toEqual([false, false])
    await send()
    expect(await photos()).toEqual([true, true])
  })

  it('halves what is too large to send', async () => {
    const { upload } = open((await submit(accident)).id)
    await until(() => expect(upload.state.value).toBe('ready'))
    const [front, back] = upload.tiles.value
    vi.mocked(compressImage).mockResolvedValue({ path: picture('share'), size: 1 })
    size = 1_024_000
    await upload.choose(front)
    size++
    await upload.choose(back)
    size = 1
    await until(() => expect([front.photo, back.photo]).toEqual([picture('card'), picture('share')]))
    expect(compressImage).toHaveBeenCalledExactlyOnceWith(picture('card'), { scale: 0.5, quality: 1 })
  })

  it('asks before the agent leaves photos unsent or on their way, and then sends no more', async () => {
    const { upload } = open((await submit(accident)).id)
    await take(upload)
    pressBack()
    expect([route(), question()]).toEqual(['/pages/mine/ta_upLoadFiles', expect.stringContaining('未上传的照片')])
    answer(false)
    // Whoever shares leaves, too.
    topPage.value!.onBarButton.run(0, 'share')
    for (const [text, yes] of Object.entries({ 是否分享: true, 已分享: true, 未上传的照片: false })) {
      await until(() => expect(question()).toContain(text))
      answer(yes)
    }
    demo.answer('/client/addPath', 'slow', 1)
    upload.next()
    await until(() => expect(upload.sending.value).toBe(true))
    pressBack()
    expect([route(), question()]).toEqual(['/pages/mine/ta_upLoadFiles', expect.stringContaining('正在上传')])
    answer(false)
    topPage.value!.onBarButton.run(0, 'share')
    expect([question(), prompts.toast]).toEqual([undefined, '照片正在上传，请稍后再分享'])
    pressBack()
    answer()
    await until(() => expect(route()).toBe('/pages/mine/index'))
    await vi.advanceTimersByTimeAsync(8000)
    expect(await sentPhotos()).toEqual(['1 0'])
  })

  it('leads to “我的” after sharing, also who came from a list', async () => {
    const { id } = await submit(accident)
    reLaunch('/pages/mine/index')
    navigateTo('/pages/mine/myOrdersNew')
    sale.ta_GoReturn.write('true')
    navigateTo('/pages/mine/ta_upLoadFiles?insuredId=' + id)
    const { upload } = runPage(useSubmittedPhotos)
    await until(() => expect(upload.state.value).toBe('ready'))
    topPage.value!.onBarButton.run(0, 'share')
    for (const text of ['是否分享', '已分享']) {
      await until(() => expect(question()).toContain(text))
      answer()
    }
    await until(() => expect(route()).toBe('/pages/mine/index'))
  })

  it('asks for the application again while it is missing, and for the signature three times', async () => {
    const { id } = await submit(accident)
    demo.answer('/insuredInfo', 'refused', 1)
    demo.answer('/insured/export', '500')
    const { upload } = open(id)
    await until(() => expect(upload.state.value).toBe('failed'))
    upload.next()
    await take(upload)
    expect(await sentPhotos()).toEqual([])

    upload.next()
    await until(() => expect(question()).toBe('服务内部错误'))
    expect(await requests('/insured/export')).toHaveLength(3)
    answer()
    await until(() => expect(prompts.questions).toHaveLength(0))
    upload.next()
    await until(() => expect(question()).toBe('服务内部错误'))
    expect(await requests('/insured/export')).toHaveLength(4)
    expect(await sentPhotos()).toEqual(['1 0', '2 1', '1 0', '2 1'])
    answer()
    await until(() => expect(prompts.questions).toHaveLength(0))
    // The service has them all.
    pressBack()
    expect(route()).toBe('/pages/mine/index')
  })

  it('drops the back of an id card that insurer 8004 can not read', async () => {
    const { upload } = open((await submit('c940131af6404857a998efe639edbc30')).id)
    await until(() => expect(upload.state.value).toBe('ready'))
    const back = upload.tiles.value[1]
    upload.choose(back)
    await until(() => expect(prompts.toast).toBe('未识别到证件，请重新拍摄'))
    await until(() => expect(back.photo).toBeUndefined())
  })

  describe('of insurer 8021', () => {
    it('leads by the page for the agent to the consent, and from there to the signature', async () => {
      const { id } = await submit(ofInsurer8021, { appntArea: '山东省:37-济南市:3701-历下区:370102' })
      const { upload } = open(id)
      await take(upload)
      upload.next()
      await until(() => expect(route()).toBe('/pages/product/webToTab'))
      expect(webUrl.read()).toContain('/insurer/agentReport')
      expect(await requests('/getSignHtml')).toHaveLength(0)

      const { guided } = open(id, '&bnSLId=&bnDslSignYN=1')
      await until(() => expect(guided.asksConsent.value).toBe(true))
      guided.consent()
      await until(() => expect(route()).toBe('/pages/index/signView'))
    })

    it('has no photo of the last customer’s letter', async () => {
      for (const customer of ['first', 'second']) {
        const { id } = await submit(ofInsurer8021, { appntArea: '河南省:41-郑州市:4101-中原区:410102' })
        const { upload } = open(id)
        await until(() => expect(upload.state.value).toBe('ready'))
        const letter = upload.tiles.value.filter(({ type }) => type.startsWith('33'))
        expect([customer, ...letter.map(({ photo }) => photo)]).toEqual([customer, ...Array(5)])
        const chosen = upload.choose(letter[0])
        answer()
        await chosen
        expect(letter[0].photo).toBeTruthy()
      }
    })

    it('has a case recorded, and its clauses read meanwhile', async () => {
      const { id } = await submit(ofInsurer8021, { appntArea: '北京市:11-市辖区:1101-东城区:110101' })
      sale.riskClauses.write([{ clauseName: '条款', value: 'https://insurer.example/clause' }])
      const { upload, guided } = open(id, '&bnSLId=HB1')
      await take(upload)
      upload.next()
      await until(() => expect(guided.recordingCode.value).toBe('code of HB1'))
      guided.finishRecording()
      await until(() => expect(prompts.toast).toBe('请阅读第1条产品条款'))
      guided.read(guided.clauses.value[0])
      expect(route()).toBe('/pages/product/webTo')
      pressBack()
      vi.mocked(fetch).mockResolvedValueOnce(Response.json({ code: 200, data: null }))
      guided.finishRecording()
      await until(() => expect(prompts.toast).toBe(systemFault))
      guided.finishRecording()
      await until(() => expect(webUrl.read()).toContain('/insurer/signature'))
    })
  })

  it('submits once more after further photos, then only asks for the signature', async () => {
    const { record, id } = await submit('50e7aa236e2b43dd8e31ebbc809d5e5c')
    sale.clientData.write('1')
    const apiHealthNoticeVoList = [{ problemNo: '1-001', problemType: '0', problemStatus: '1', problemText: '20#0' }]
    sale.addInsureInfo.write({ ...record, apiHealthNoticeVoList, id, organCode: '8021' })
    demo.answer('/insured/export', 'refused', 3)
    navigateTo('/pages/mine/ax_upLoadFiles')
    const { upload } = runPage(useFurtherPhotos)!
    await take(upload)
    upload.next()
    await until(() => expect(question()).toBe('服务拒绝了这次请求'))
    expect(demo.applications[0].notice[0].problemText).toBe('20#1')
    answer()
    upload.next()
    await until(() => expect(route()).toBe('/pages/index/signView'))
    expect(await requests('/addInsureInfo')).toHaveLength(2)
    expect(await sentPhotos()).toEqual(['1 1'])
    expect(sale.addInsureInfo.read()).toBeUndefined()
  })

  it('signs for the underwriters without asking for the documents again', async () => {
    const { record } = await submit('eb4bb847c440427cbddf89b2dc030307')
    sale.addInsureInfo.write({ ...record, id: '', organCode: '8021' })
    navigateTo('/pages/mine/ax_upLoadFiles')
    const { upload, verdict } = runPage(useFurtherPhotos)!
    await take(upload)
    demo.answer('/addInsureInfo', 'refused', 1)
    upload.next()
    // Why it was refused stays until it is read.
    await until(() => expect(question()).toBe('服务拒绝了这次请求'))
    answer()
    await settled()
    upload.next()
    await until(() => expect(verdict.popup.value?.title).toBe('人核信息提示'))
    verdict.popup.value!.yes.run()
    await until(() => expect(route()).toBe('/pages/index/signView'))
  })
})
