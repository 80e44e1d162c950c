import type { ServedItem } from '../../../src/domain/application/items.ts'
import { bankOptions } from './banks.ts'

/** What an application form asks, before a product asks it of someone. */
export type Question = Omit<ServedItem, 'id' | 'label' | 'moduleName'>
export type Asked = Question & Pick<ServedItem, 'label'>

/** The formats of texts; any text is welcome where an answer is all that counts. */
export const format = { postalCode: '1', any: '2', whole: '4', email: '8', mobile: '9' }

type Details = Partial<Question>

/** The app has a control for each `dataType`; `defType` is what a field does beyond holding its value. */
const ofKind =
  (dataType: number) =>
  (name: string, details: Details = {}): Question => ({ name, dataType, ...details })

const withOptions = (dataType: number) => (name: string, list: string, details?: Details) =>
  ofKind(dataType)(name, { optValue: options(list), ...details })

export const text = (name: string, limitType = format.any, details?: Details) =>
  ofKind(1)(name, { limitType, ...details })

export const day = ofKind(4)
export const choice = withOptions(2)
const several = withOptions(3)
const dropDown = withOptions(8)
const cards = withOptions(9)
const place = ofKind(7)
const occupation = ofKind(5)
const beneficiaries = ofKind(6)

/** A list such as "0 身份证 | 1 护照 / 须在有效期内" as the items carry it. */
export const options = (list: string) =>
  JSON.stringify(
    list.split('|').map((option) => {
      const [choice, tip] = option.trim().split(' / ')
      const [label, name] = choice.split(' ')
      return { label, name, tip }
    }),
  )

const yesOrNo = '1 是 | 0 否'

/** What a person is asked. Their keys follow whose answer it is: "appntName", "insuredName". */
export const personal: Record<string, Question> = {
  Name: text('姓名'),
  IdType: dropDown('证件类型', '0 身份证 | 1 护照 | 4 户口本 | F 出生证明 | 14 港澳居民居住证 | 15 台湾居民居住证', {
    defValue: '身份证:0',
  }),
  IdNo: text('证件号码', format.any, { defType: 1 }),
  IdStartDate: day('证件有效期起期'),
  IdExpDate: day('证件有效期止期', { defType: 3 }),
  Sex: choice('性别', '0 男 | 1 女'),
  Birthday: day('出生日期'),
  Nationality: dropDown('国籍', '37 中国', { defValue: '中国:37' }),
  MaritalStatus: choice('婚姻状况', '0 未婚 | 1 已婚 | 2 离异 | 3 丧偶'),
  Stature: text('身高（厘米）', format.whole),
  Weight: text('体重（公斤）', format.whole),
  SocialSecurity: choice('社保', '1 有社保 | 0 无社保', { defType: '99' }),
  JobCode: occupation('职业类别'),
  Company: text('工作单位'),
  Salary: text('年收入（万元）'),
  Income: choice('收入来源', '1 工资薪金 | 2 经营所得 | 3 投资收益 | 9 其他', { defType: '666' }),
  IncomeNote: text('其他收入来源', format.any, { defType: '666i' }),
  TaxStatus: cards(
    '税收居民身份',
    `1 仅为中国税收居民 / 在中国境内有住所，或一年内居住满183天
    | 2 仅为非居民 / 不符合中国税收居民的条件
    | 3 既是中国税收居民又是其他国家（地区）税收居民`,
    { points: '请投保人*&本人如实选择*&，身份变化后三十日内告知保险公司。', defValue: '仅为中国税收居民:1' },
  ),
  Mobile: text('手机号码', format.mobile),
  Email: text('电子邮箱', format.email),
  Area: place('联系地址'),
  Address: text('详细地址'),
  ZipCode: text('邮政编码', format.postalCode),
}

/** What is asked once, by key. */
export const single: Record<string, Question> = {
  relaToAppnt: dropDown(
    '与投保人关系',
    `00 本人 | 31 父母 | 32 子女 | 33 配偶 | 07 祖父 | 08 祖母 | 11 外祖父 | 12 外祖母
    | 15 哥哥 | 16 姐姐 | 17 弟弟 | 18 妹妹`,
    { defType: '-1' },
  ),
  insuredIsInsure: dropDown('是否有其他人身保险', yesOrNo, { defType: '100' }),

  startDate: day('保单生效日', { defType: '1001,1030' }),
  LiveGetMode: choice('年金领取方式', '1 现金领取 | 2 累积生息 | 3 转入万能账户', { defValue: '累积生息:2' }),
  RelaPrtNo: text('万能账户保单号', format.any, { points: '限同一投保人的万能险' }),
  dispute: choice('争议处理方式', '1 诉讼 | 2 仲裁', { defType: '777', defValue: '诉讼:1' }),
  arbitration: text('仲裁委员会名称', format.any, { defType: '777i' }),
  services: several('保单服务', '1 电子发票 | 2 短信通知 | 3 电话回访', { defValue: '短信通知:2,电话回访:3' }),
  selfFlag: choice('自保件、互保件', yesOrNo, { defValue: '否:0' }),

  payType: dropDown('缴费方式', '1 银行转账 | 2 银联代扣'),
  bank: dropDown('首期开户银行', bankOptions),
  secBankCode: dropDown('续期开户银行', bankOptions),
  newAccName: text('首期账户名'),
  accName: text('续期账户名'),
  bankMobile: text('首期银行预留手机号', format.mobile),
  secBankMobile: text('续期银行预留手机号', format.mobile),
  accType: dropDown('开户银行', bankOptions),
  accArea: place('开户地区', { defType: 555 }),
  accNo: text('银行账号', format.whole),
  secAccType: dropDown('开户银行', bankOptions),
  secAccArea: place('开户地区', { defType: 555 }),
  secBankAccNo: text('银行账号', format.whole),

  riskRenew: choice('附加险自动续保', '1 自动续保 | 0 不续保'),
  RenewFlag: choice('是否自动续保', yesOrNo),
  autoPayFlag: choice('保费自动垫交', yesOrNo),

  beneficiary: beneficiaries('受益人'),
}
