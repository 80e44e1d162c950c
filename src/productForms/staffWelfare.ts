import { joiningBy, repeatFault } from '@/domain/groupPolicy'
import { birthdayIn, isMansNumber, isRightIdNumber } from '@/domain/idNumber'
import { sumMoney } from '@/domain/money'
import { coverDays, type FormApplication, type Insured } from '@/domain/productForms/application'
import { applicantFilled, applicantFormats, insuredFilled, othersFormats, rowAt } from '@/domain/productForms/checks'
import { chosenPosition, formats, type Answers, type Field } from '@/domain/productForms/fields'
import { pause } from '@/domain/timing'
import { choose, chooseAt, parametersOf } from '@/domain/trial/choices'
import type { ParameterOption, Product } from '@/domain/trial/product'
import { toast } from '@/prompts'
import type { FormOf } from '.'
import { email, mobile } from './shared/contact'
import { payAddress } from './shared/payAddress'

const planParameter = 'f0a1d8e546b54d51a2f5100e5dd76f50'
/** The positions of the plans that only the two safest occupation classes get, at the price of the first. */
const forSafeJobs = [3, 4]

const creditCode = /^[1-9A-GY][1239][1-5]\d{5}[\dA-Z]{10}$/
/** Several numbers may follow one another; without an end to them, a long text would take the check minutes. */
const officePhone = /^(0\d{2,3}-)?([2-9]\d{6,7}){1,3}(-\d{1,6})?$/

const company: Field[] = [
  { title: '企业名称', key: 'name' },
  {
    title: '统一社会信用代码',
    key: 'certiNo',
    format: creditCode,
    fault: '投保人社会统一信用码不正确',
    capitals: true,
  },
  mobile('手机号码'),
  { title: '联系人姓名', key: 'contactName' },
  { title: '联系人身份证件号', key: 'contactCerNo', kind: 'idNumber' },
  {
    title: '办公电话',
    key: 'officePhoneNumber',
    format: officePhone,
    fault: '投保人办公电话格式不正确',
    // Typed as a code: an iPhone's keyboard for phone numbers lacks the "-".
    capitals: true,
  },
  { title: '地址信息', key: 'address' },
  {
    title: '邮政编码',
    key: 'postCode',
    format: formats.postCode,
    fault: '投保人邮政编码格式不正确',
    keyboard: 'numeric',
  },
]

const plansOf = ({ mainRisk }: Product) =>
  parametersOf(mainRisk).find(({ id }) => id === planParameter)?.optionList ?? []

function staffFields(plans: ParameterOption[]): Field[] {
  const isForSafeJobs = ({ planCode }: Answers) =>
    forSafeJobs.includes(plans.findIndex(({ name }) => name === planCode))
  return [
    {
      title: '方案',
      key: 'planCode',
      kind: 'choice',
      options: plans.map(({ name }, position) => ({ code: String(position), name })),
      prices: true,
      follow: (answers) => (answers.occupation = ''),
    },
    { title: '姓名', key: 'contactName' },
    { title: '身份证件号', key: 'contactCerNo', kind: 'idNumber' },
    {
      title: '职业',
      key: 'occupation',
      kind: 'occupation',
      hint: '请选择职业',
      classes: (answers) => (isForSafeJobs(answers) ? '1,2' : '1,2,3,4'),
      prices: true,
    },
  ]
}

const contactNumber = ({ applicant }: FormApplication) =>
  isRightIdNumber(applicant.contactCerNo)
    ? undefined
    : { text: '联系人身份证件号不正确', at: rowAt('applicant', 'contactCerNo') }

const emailGiven = ({ others }: FormApplication) =>
  others.email ? undefined : { text: '请填写电子邮箱', at: rowAt('others', 'email') }

/** What a company takes out for its staff, each with a plan of their own. */
const staffWelfare: FormOf = (product) => {
  const { id: productId } = product
  const plans = plansOf(product)
  const staff = staffFields(plans)
  const planOf = ({ answers }: Insured) => chosenPosition(staff, answers, 'planCode')

  function sentPerson(person: Insured) {
    const { answers, premium, priced } = person
    const { contactName, contactCerNo, occupation } = answers
    const position = planOf(person)
    return {
      productId,
      // The first plan goes without saying.
      ...(position > 0 && { planCode: position }),
      planName: plans[position].name,
      planId: plans[position].id,
      contactName,
      contactCerNo,
      occupation,
      type: '3',
      contactCerType: '01',
      amount: priced?.mainRisk.amount,
      premium,
      birthday: birthdayIn(contactCerNo),
      sex: isMansNumber(contactCerNo) ? '1' : '2',
    }
  }

  return {
    cover: { from: [1], days: 364, isUnpadded: true, titles: { start: '生效日期' }, below: '日期' },
    applicant: company,
    insured: staff,
    insuredTitle: '保障信息',
    insuredFacts: { 与投保人关系: '同投保人', 保障期限: '1年' },
    personTitle: '人',
    others: [{ title: '邮箱接收电子保单', fields: [email('电子邮箱', '电子邮箱格式不正确')] }],
    unpriced: true,
    premium: 'mainRisk',
    prepare({ mainRisk }, person) {
      const position = planOf(person)
      const plan = parametersOf(mainRisk).find(({ id }) => id === planParameter)
      if (plan) chooseAt(plan, position)
      const jobClass = forSafeJobs.includes(position) ? '1' : person.answers.occupation.slice(-1)
      const classes = parametersOf(mainRisk).findLast(({ name }) => name === '职业类别')
      if (classes) choose(classes, ({ name }, index) => (jobClass ? name.includes(jobClass) : index === 0))
    },
    checks: [
      applicantFilled,
      insuredFilled,
      (application) => repeatFault(joiningBy(application), []),
      emailGiven,
      applicantFormats('certiNo'),
      contactNumber,
      applicantFormats('phone', 'officePhoneNumber', 'postCode'),
      othersFormats,
    ],
    path: '/api/tkGroup/add',
    body(application) {
      const { applicant, others, insured } = application
      return {
        productId,
        amount: Number(sumMoney(insured.map(({ priced }) => priced?.mainRisk.amount))),
        premium: Number(sumMoney(insured.map(({ premium }) => premium))),
        startDate: coverDays(application).cvaliDate,
        applicant: { ...applicant, type: '2', email: others.email, certiType: '4', contactCerType: '01' },
        insuredList: insured.map(sentPerson),
      }
    },
    verdict: ({ status }) => status,
    pay: {
      by: 'page',
      async address({ tradeNo }, { total }) {
        if (!tradeNo) return payAddress(undefined)
        toast('提交成功')
        await pause(500)
        return `/pages/product/paymentTKTX?id=${tradeNo}&type=1&premiums=${total}`
      },
    },
  }
}
export default staffWelfare
