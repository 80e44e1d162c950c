import { options, type Question } from './questions.ts'

/** What an insurer asks, by the keys of the questions; "?" marks what may stay open. */
export interface Form {
  applicant: string
  insured: string
  policy: string
  /** The account for later premiums, where it has a section of its own. */
  laterAccount: string
  /** Asked while something in the policy can be renewed. */
  renewal: string
  /** The insurer's own words and codes. */
  differently: Record<string, Partial<Question>>
}

const identity = 'Name IdType IdNo IdExpDate Sex Birthday'
const datedIdentity = 'Name IdType IdNo IdStartDate IdExpDate Sex Birthday'
const contact = 'Mobile Email? Area Address ZipCode'

const usual: Form = {
  applicant: `${identity} JobCode ${contact}`,
  insured: `${identity} JobCode Mobile? Area Address`,
  policy: 'accType accArea accNo',
  laterAccount: '',
  renewal: 'riskRenew autoPayFlag',
  differently: {},
}

const laterAccount = 'secAccType secAccArea secBankAccNo'

/** What an insurer doesn't say is as usual. */
const insurers: Record<string, Partial<Form>> = {
  '8021': {
    applicant: `${identity} Nationality MaritalStatus JobCode Company? Salary Income IncomeNote TaxStatus ${contact}`,
    insured: `${identity} Nationality MaritalStatus JobCode Salary? insuredIsInsure Mobile? Email? Area Address ZipCode?`,
    policy: 'dispute arbitration accType accArea accNo',
    laterAccount,
  },

  '8001': {
    applicant: `${identity} Nationality MaritalStatus JobCode Salary TaxStatus ${contact}`,
    insured: `${identity} Nationality MaritalStatus JobCode Salary? Mobile? Area Address`,
    laterAccount,
    renewal: 'RenewFlag autoPayFlag',
    differently: {
      insuredIdNo: { defType: '2' },
      Sex: { optValue: options('1 男 | 2 女') },
      MaritalStatus: { optValue: options('1 未婚 | 2 已婚 | 3 离异 | 4 丧偶') },
    },
  },

  '8004': {
    applicant: `${identity} MaritalStatus JobCode Company? Salary ${contact}`,
    insured: `${identity} MaritalStatus JobCode Salary? Mobile? Area Address`,
    policy: 'dispute arbitration bank accArea accNo',
    laterAccount: 'secBankCode secAccArea secBankAccNo',
    differently: {
      bank: { name: '开户银行' },
      secBankCode: { name: '开户银行' },
      relaToAppnt: { optValue: options('00 本人 | 07 配偶 | 24 父母 | 25 子女 | 05 祖孙') },
      IdType: {
        optValue: options('0 身份证 | 5 户口簿 | 2 军官证 | G 港澳居民来往内地通行证 | T 台湾居民来往大陆通行证'),
      },
      Area: { name: '常住地址' },
    },
  },

  '8005': {
    insured: `${identity} JobCode insuredIsInsure Mobile? Area Address`,
    policy: 'bank accArea accNo',
    differently: { bank: { name: '开户银行' } },
  },

  '8018': {
    applicant: `${datedIdentity} Nationality MaritalStatus JobCode Salary Income IncomeNote ${contact}`,
    insured: `${datedIdentity} Nationality MaritalStatus JobCode Income? IncomeNote Mobile? Area Address`,
    policy: 'services? accType accArea accNo',
    laterAccount,
    renewal: 'RenewFlag autoPayFlag',
  },

  '8043': {
    policy: 'services? bank accArea accNo',
    differently: {
      bank: { name: '开户银行' },
      relaToAppnt: { optValue: options('00 本人 | 01 配偶 | 03 父亲 | 04 母亲 | 05 子女') },
    },
  },

  '8091': {
    applicant: `${datedIdentity} Nationality MaritalStatus JobCode Salary ${contact}`,
    insured: `${datedIdentity} Nationality MaritalStatus JobCode Mobile? Area Address`,
    policy: 'selfFlag payType bank accArea accNo newAccName bankMobile secBankCode secBankAccNo accName secBankMobile',
    differently: {
      relaToAppnt: {
        optValue: options('00 本人 | 01 丈夫 | 02 妻子 | 03 父亲 | 04 母亲 | 05 儿子 | 06 女儿'),
      },
      IdType: { optValue: options('0 身份证 | 4 户口本 | 7 出生证') },
      Nationality: { optValue: options('CHN 中国'), defValue: '中国:CHN' },
      accNo: { name: '首期银行账号' },
      secBankAccNo: { name: '续期银行账号' },
    },
  },

  '804703': { applicant: `${identity} Nationality JobCode Salary ${contact}`, laterAccount },
}

export const formOf = (insurer: string): Form => ({ ...usual, ...insurers[insurer] })
