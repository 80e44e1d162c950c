import { Hono } from 'hono'
import { ok, paged, readForm, signedIn } from '../http.ts'
import type { Store } from '../store.ts'

/** What the agency tells its agents: phone numbers (1), about itself (2), questions with their answers (3). */
const infos = [
  ['1', '车险电话', '400-600-1866'],
  ['1', '寿险电话', '400-600-1868'],
  [
    '2',
    '',
    'Norvane是依法设立的保险代理机构，与三十余家保险公司合作，为客户提供寿险、健康险、意外险和车险服务。\n\n我们相信，好的保险从听懂客户开始。',
  ],
  ['3', '客户忘记交续期保费怎么办？', '保单有60天宽限期。请在宽限期内提醒客户存足保费，逾期保单效力中止，可申请复效。'],
  ['3', '投保后多久能收到电子保单？', '承保后24小时内发送到客户填写的邮箱。没有收到时，请先核对邮箱地址。'],
  [
    '3',
    '客户的手机号换了，在哪里修改？',
    '在“客户”中打开该客户的资料修改。已生效保单上的手机号，需要客户向保险公司申请变更。',
  ],
  ['3', '双录没有通过怎么办？', '按退回原因重新录制，投保资料不需要重新填写。'],
]

export function companyInfo(demo: Store) {
  return new Hono().post('/queryAll', signedIn(demo), async (c) =>
    paged(
      infos.map(([dataType, dataKey, dataValue], index) => ({ id: index + 1, dataType, dataKey, dataValue })),
      await readForm(c),
    ),
  )
}

/** What the car service knows besides its sales: insurers change the codes for their inspection photos every day. */
export function checkCodes(demo: Store) {
  const today = () => new Date().toLocaleDateString('sv').replaceAll('-', '')
  return new Hono()
    .get('/yzChannel/searchCarCheck', signedIn(demo), () => ok({ checkcarno: `YZ${today()}` }))
    .post('/city/selectCityChannel', signedIn(demo), () => ok(['石家庄市', '保定市', '济南市']))
    .get('/zhufeng/pinNumber', signedIn(demo), () => ok(String(Number(today()) % 9973).padStart(4, '0')))
}
