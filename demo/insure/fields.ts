import { behaviour, control, type ItemOption, type ServedItem } from '../../src/domain/insure/items.ts'

/** A question of an application form, before a product asks it. */
export type Field = Omit<ServedItem, 'id' | 'label' | 'moduleName'>

/** Options as they are written: "0 身份证 | 1 护照", with a hint behind a slash. */
export const readOptions = (list: string): ItemOption[] =>
  list.split('|').map((option) => {
    const [, label, name, tip] = /^(\S+) ([^/]+)(?:\/(.+))?$/.exec(option.trim())!
    return { label, name: name.trim(), ...(tip && { tip: tip.trim() }) }
  })

const kindOf =
  (dataType: number, hint: string) =>
  (name: string, details: Partial<Field> = {}): Field => ({ name, dataType, points: hint + name, ...details })

const typed = kindOf(control.text, '请输入')
const day = kindOf(control.date, '请选择')
const place = kindOf(control.place, '请选择')
const occupation = kindOf(control.occupation, '请选择')

/** A text that only has to be there, or one of a format. */
const text = (name: string, limitType = '2', details?: Partial<Field>) => typed(name, { limitType, ...details })

const optionsFor =
  (dataType: number) =>
  (name: string, options: string, details: Partial<Field> = {}): Field => ({
    name,
    dataType,
    points: '请选择',
    optValue: JSON.stringify(readOptions(options)),
    ...details,
  })

const choice = optionsFor(control.choice)
const dropDown = optionsFor(control.dropDown)
const cards = optionsFor(control.cards)

const format = { postalCode: '1', whole: '4', email: '8', mobile: '9' }
const yesOrNo = '1 是 | 0 否'
const banks = '102 工商银行 | 103 农业银行 | 104 中国银行 | 105 建设银行 | 403 邮政储蓄银行 | 308 招商银行'

/** What a person is asked; their keys begin with whose answer it is. */
export const personal: Record<string, Field> = {
  Name: text('姓名'),
  IdType: choice('证件类型', '0 身份证 | 1 护照 | 4 户口本 | F 出生证明'),
  IdNo: text('证件号码', '2', { defType: 1 }),
  IdStartDate: day('证件有效期起期'),
  IdExpDate: day('证件有效期止期', { defType: behaviour.longTerm }),
  Sex: choice('性别', '0 男 | 1 女'),
  Birthday: day('出生日期'),
  Nationality: choice('国籍', '37 中国'),
  MaritalStatus: choice('婚姻状况', '0 未婚 | 1 已婚 | 2 离异 | 3 丧偶'),
  Stature: text('身高（厘米）', format.whole),
  Weight: text('体重（公斤）', format.whole),
  JobCode: occupation('职业类别'),
  Salary: text('年收入（万元）'),
  Mobile: text('手机号码', format.mobile),
  Email: text('电子邮箱', format.email),
  Area: place('联系地址'),
  Address: text('详细地址'),
  ZipCode: text('邮政编码', format.postalCode),
  SocialSecurity: choice('社保', '1 有社保 | 0 无社保', { defType: '99' }),
  Income: choice('收入来源', '1 工资薪金 | 2 经营所得 | 3 投资收益 | 9 其他', { defType: '666' }),
  IncomeNote: text('其他收入来源', '2', { defType: behaviour.ifOther }),
}

export const others: Record<string, Field> = {
  relaToAppnt: dropDown('与投保人关系', '00 本人 | 31 父母 | 32 子女 | 33 配偶', {
    defType: '-1',
    defValue: '本人:00',
  }),
  insuredIsInsure: dropDown('是否有其他人身保险', yesOrNo, { defType: '100' }),

  dispute: choice('争议处理方式', '1 诉讼 | 2 仲裁', { defType: '777', defValue: '诉讼:1' }),
  arbitration: text('仲裁委员会名称', '2', { defType: behaviour.ifArbitration }),
  delivery: cards('保单形式', '1 电子保单/承保后发送到投保人邮箱 | 2 纸质保单/承保后七个工作日内寄出', {
    points: '两种保单*&效力相同*&，电子保单可随时下载。',
  }),
  accType: dropDown('开户银行', banks),
  accArea: place('开户地区', { defType: behaviour.bankRegion }),
  accNo: text('银行账号', format.whole),

  riskRenew: choice('附加险自动续保', '1 自动续保 | 0 不续保'),
  autoPayFlag: choice('保费自动垫交', yesOrNo),

  secAccType: dropDown('续期开户银行', banks),
  secAccArea: place('续期开户地区', { defType: behaviour.bankRegion }),
  secBankAccNo: text('续期银行账号', format.whole),

  beneficiary: { name: '受益人', dataType: control.beneficiaries, points: '请选择受益人' },
}
