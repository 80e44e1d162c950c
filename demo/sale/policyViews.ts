import type { Beneficiary } from '../../src/domain/application/beneficiaries.ts'
import { nameOf } from '../../src/domain/application/values.ts'
import { nameOfCode, namedCodes, sameCode, type NamedCode } from '../../src/domain/codes.ts'
import { addDays, getAge } from '../../src/domain/date.ts'
import { birthdayIn, isMansNumber } from '../../src/domain/idNumber.ts'
import { parseList } from '../../src/domain/json.ts'
import type { PricedProduct, RiskItem } from '../../src/domain/trial/product.ts'
import type { Person } from '../people.ts'
import { numberOf, policyNumber, premiumOf, type Application } from './application/saved.ts'
import type { SentClient } from './ownForms.ts'
import { findProduct } from './products.ts'

/* Policies as the services of single insurers tell them. */

/** What its form has sent of an application, if the product has a form of its own. */
export interface SentForm {
  cvaliDate: string
  endDate?: string
  /** The insured vehicle, as text. */
  insuredOnemessage?: string
  apiZhonganClientList: SentClient[]
}

/** What insured persons are to the applicant, where a form has codes of its own. */
const relations: Record<string, NamedCode[]> = {
  b5752430a97649eea43a1ed51c522a64: namedCodes('00 本人 | 01 配偶 | 02 子女 | 03 父母'),
  '98bdd85776ac45cd9ccce521b4e9665d': namedCodes('1 本人 | 2 子女 | 3 配偶 | 4 父母'),
  '19196c4de9f348bdaea9fa256c043829': namedCodes('1 本人 | 10 配偶 | 40 子女 | 50 父母'),
}
const usualRelations = namedCodes('1 本人 | 2 配偶 | 3 子女 | 4 父母')

const relationOf = ({ productId }: Application, { clientType }: SentClient) =>
  nameOfCode(relations[productId] ?? usualRelations, clientType, '其他')

const sexIn = (idNumber: string) => (isMansNumber(idNumber) ? '男' : '女')

const codeIn = (codes: NamedCode[], wanted: string) => codes.find(({ name }) => name === wanted)?.code ?? ''

/** What the forms of these insurers would have sent besides the names. */
const usualAnswers: Record<string, Record<string, string>> = {
  8052: { idType: 'I', isInsure: 'Y', isSmok: '0' },
  8054: { idType: '01', isInsure: '1' },
  8066: { jobCode: '一般职业:00,0-内勤人员:000101,1' },
}

const dayAfter = (time: string) => addDays(time.slice(0, 10), 1)

/** Whom its form has sent. The general form has answers of two at most, and so have the agents' first applications. */
function clientsOf(application: Application): SentClient[] {
  const { sent, answers, priced, productId } = application
  if (sent) return sent.apiZhonganClientList
  const insurer = findProduct(productId)!.insOrganCodeId
  const person = (whose: 'appnt' | 'insured') => {
    const answer = (end: string) => answers[whose + end]
    const idNo = answer('IdNo')
    const birthday = answer('Birthday') ?? birthdayIn(idNo)
    const sex = (nameOf(answer('Sex')) || sexIn(idNo)) as Person['sex']
    const contact = { phone: answer('Mobile'), email: answer('Email'), address: answer('Address') }
    const told = { birthday, sex, gender: sex === '男' ? 'M' : 'F', age: String(getAge(birthday)) }
    return { name: answer('Name'), idNo, ...contact, ...told, ...usualAnswers[insurer] }
  }
  const relation = nameOf(answers.relaToAppnt)
  return [
    { ...person('appnt'), clientType: '0' },
    {
      ...person(relation === '本人' ? 'appnt' : 'insured'),
      clientType: codeIn(relations[productId] ?? usualRelations, relation),
      relation,
      computeResult: String(premiumOf(application)),
      apiRateComputeVO: priced as PricedProduct,
    },
  ]
}

function sentForm(application: Application): SentForm {
  const { sent, priced, createTime } = application
  if (sent) return sent
  const cvaliDate = dayAfter(createTime)
  const clients = clientsOf(application)
  return {
    cvaliDate,
    endDate: lastDay(coverTerm(priced.mainRisk!), cvaliDate, clients[1].birthday!),
    insuredOnemessage: JSON.stringify({ licenseNo: '冀A12345', carVin: 'LSVAA49J132047371', seating: 5, isNew: 'N' }),
    apiZhonganClientList: clients,
  }
}

const relationsToApplicant = namedCodes('0 本人 | 1 孙子孙女 | 2 子女 | 3 配偶 | 4 父母 | 5 祖父祖母')

/** Who inherits by the application; nobody where the law decides. */
const heirsOf = ({ answers }: Application) => parseList<Beneficiary>(answers.beneficiary)

/** Who is part of a policy, wherever it is shown. Where a form hasn't asked, the id number tells. */
export function personsOf(application: Application) {
  const [applicant, ...insured] = clientsOf(application).map((client) => ({
    ...client,
    birthday: client.birthday || birthdayIn(client.idNo),
    sex: client.sex ?? sexIn(client.idNo),
    relation: client.relation ?? relationOf(application, client),
  }))
  return { applicant, insured }
}

/** The persons as they come back: some fields have another name then. */
function clients(application: Application, list: SentClient[]) {
  return list.map(({ computeResult, apiRateComputeVO, ...client }, position) => ({
    ...client,
    ...(position && {
      sumPrem: computeResult,
      riskJson: JSON.stringify(apiRateComputeVO),
      policyNo: application.state === 'effective' ? `${policyNumber(application)}-${position}` : '',
    }),
  }))
}

function clientList(application: Application) {
  const { cvaliDate, endDate, apiZhonganClientList: list } = sentForm(application)
  return {
    productId: application.productId,
    cvaliDate,
    endDate,
    apiZhonganClientList: clients(application, list),
  }
}

function accidentPolicy(application: Application) {
  const { insuredOnemessage = '{}', apiZhonganClientList: list, ...dates } = sentForm(application)
  const { isNew: carNew, ...vehicle } = JSON.parse(insuredOnemessage)
  const { productId } = application
  return { productId, ...dates, ...vehicle, carNew, prodZhonganClientList: clients(application, list) }
}

/** What was chosen in the parameter that asks for a term, without what says that it is one of payments. */
function termOf({ parameterList = [] }: RiskItem, name: string, otherwise: string) {
  const options = parameterList.find((parameter) => parameter.name === name)?.optionList
  return options?.find(({ checked }) => sameCode(checked, 1))?.name.replace(/交$/, '') ?? otherwise
}
const coverTerm = (risk: RiskItem) => termOf(risk, '保障期间', '1年')
const paymentTerm = (risk: RiskItem) => termOf(risk, '交费期间', '趸交')

/** For life: until the age of 105. */
function lastDay(term: string, firstDay: string, birthday: string) {
  const [, age = term === '终身' && 105] = /^至(\d+)周岁$/.exec(term) ?? []
  return age ? Number(birthday.slice(0, 4)) + Number(age) + birthday.slice(4) : addDays(firstDay, 364)
}

/** The main risk and the riders that are taken. */
function risksOf({ priced }: Application, { apiRateComputeVO = priced as PricedProduct }: SentClient) {
  const { mainRisk, additionalRiskList = [] } = apiRateComputeVO
  return [mainRisk, ...additionalRiskList.filter(({ insured }) => sameCode(insured, 1))]
}

function lifePolicy(application: Application) {
  const { applicant, insured } = personsOf(application)
  const person = ({ name, idNo, sex, birthday, phone: mobile }: typeof applicant) => ({
    name,
    idKind: '0',
    idCode: idNo,
    sex: codeIn(sexes, sex),
    birthday,
    zipCode: application.answers.appntZipCode,
    address: application.answers.appntAddress,
    mobile,
  })
  return {
    risk: risksOf(application, insured[0]).map((risk) => ({
      riskName: risk.riskName,
      insuDueDate: coverTerm(risk),
      payDue: paymentTerm(risk),
      beamt: risk.amount,
      prem: risk.premium,
    })),
    appnt: [person(applicant)],
    insured: insured.filter(({ relation }) => relation !== '本人').map(person),
    prem: premiumOf(application),
  }
}

const coverTerms = namedCodes('5Y 5年 | 10Y 10年 | 20Y 20年 | 30Y 30年 | 60A 至60周岁 | 70A 至70周岁 | 105A 终身')
const paymentTerms = namedCodes('0C 趸交 | 5Y 5年 | 10Y 10年 | 20Y 20年 | 30Y 30年')
const sexes = namedCodes('0 男 | 1 女')
const termRelations = namedCodes('00 本人 | 01 父母 | 02 配偶 | 03 子女')

function termPolicy(application: Application) {
  const { applicant, insured } = personsOf(application)
  const [{ name, idNo, sex, birthday, relation, phone }] = insured
  const [main] = risksOf(application, insured[0])
  const { cvaliDate, endDate } = sentForm(application)
  const { appntAddress } = application.answers
  const heirs = heirsOf(application)
  return {
    productName: findProduct(application.productId)!.prodName,
    mult: 1,
    socialSecurity: '1',
    ensure: codeIn(coverTerms, coverTerm(main)),
    chargeYear: codeIn(paymentTerms, paymentTerm(main)),
    amnt: main.amount,
    prem: premiumOf(application),
    insuredTime: application.createTime,
    svaliDate: cvaliDate,
    evaliDate: endDate,
    payTime: application.createTime,
    benefType: heirs.length ? '0' : '1',
    apiHuaguiPolicyApplicant: {
      appName: applicant.name,
      appIdtype: '0',
      appIdno: applicant.idNo,
      appSex: codeIn(sexes, applicant.sex),
      appBirthday: applicant.birthday,
      appEmail: application.answers.appntEmail,
      appAddress: appntAddress,
      appPhone: applicant.phone,
    },
    apihuaguiPolicyInsurant: {
      insName: name,
      insIdtype: '0',
      insIdno: idNo,
      insSex: codeIn(sexes, sex),
      insBirthday: birthday,
      insAddress: appntAddress,
      insRelation: codeIn(termRelations, relation),
      insPhone: phone,
    },
    apiHuaguiPolicyBenefList: heirs.map(({ name, idNo, sex, birthday, lot, relaToInsured, idExpDate }) => ({
      benefName: name,
      benefIdtype: '0',
      benefIdno: idNo,
      benefSex: codeIn(sexes, nameOf(sex)),
      benefBirthday: birthday,
      bnfLot: `${lot}%`,
      relationToInsured: codeIn(termRelations, nameOf(relaToInsured)),
      idEndDate: idExpDate,
    })),
  }
}

function policyInBooks(application: Application) {
  const { applicant, insured } = personsOf(application)
  const { cvaliDate, endDate } = sentForm(application)
  const { productId, createTime, state } = application
  return {
    productName: findProduct(productId)!.prodName,
    insuredCode: numberOf(application),
    makeDate: createTime,
    cvaliDate,
    acceptTime: state === 'effective' ? createTime : '',
    endDate,
    totalPrem: premiumOf(application),
    appntName: applicant.name,
    appntBirthday: applicant.birthday,
    apppntCardId: applicant.idNo,
    appntMobile: applicant.phone,
    appntEmail: applicant.email,
    insuredDetailsList: insured.map((client) => ({
      relationToApp: codeIn(relationsToApplicant, client.relation),
      insuredName: client.name,
      birthday: client.birthday,
      cardNo: client.idNo,
      mobile: client.phone ?? applicant.phone,
    })),
    beneficiaryDetailsList: heirsOf(application).map(({ name, idNo, birthday, phone, lot, grede, relaToInsured }) => ({
      relationToInsured: codeIn(namedCodes('00 本人 | 01 配偶 | 02 子女 | 03 父母'), nameOf(relaToInsured)),
      insuredName: name,
      birthday,
      cardNo: idNo,
      mobile: phone,
      bnfRate: `${lot}%`,
      bnfOrder: grede,
    })),
    riskDetailsList: risksOf(application, insured[0]).map((risk, position) => ({
      riskName: risk.riskName,
      prem: risk.premium,
      amnt: risk.amount,
      copies: '',
      payYears: paymentTerm(risk),
      insureYears: coverTerm(risk),
      mainFlag: position ? 'N' : 'Y',
    })),
  }
}

function partnersPolicy(application: Application) {
  const { applicant, insured } = personsOf(application)
  const { cvaliDate, endDate } = sentForm(application)
  return {
    cvaliDate,
    endDate,
    apiInsuredNewAppnt: {
      appntName: applicant.name,
      appntIdtype: '1',
      appntIdno: applicant.idNo,
      appntPhone: applicant.phone,
      appntEmail: applicant.email,
    },
    apiInsuredNewInsureList: insured.map((client) => ({
      relation: codeIn(relationsToApplicant, client.relation),
      insureName: client.name,
      insureIdtype: '1',
      insureIdno: client.idNo,
      insuredPhone: client.phone ?? applicant.phone,
      insureEmail: client.email ?? applicant.email,
      apiPolicyRiskList: risksOf(application, client).map((risk) => ({
        riskName: risk.riskName,
        insureYear: coverTerm(risk),
        payYear: paymentTerm(risk) === '趸交' ? '0' : paymentTerm(risk),
        prem: risk.premium,
        amnt: risk.amount,
        sumPrem: client.computeResult,
      })),
    })),
  }
}

/** What the insurer of operations asks, by its own names. The first applications are those of somebody with a broken leg. */
function surgeryItems(application: Application) {
  const { answers, createTime } = application
  const { appntIdNo: number } = answers
  const isMale = isMansNumber(number)
  const applicant = { name: answers.appntName, no: number, birthdate: birthdayIn(number), mobile: answers.appntMobile }
  const age = String(getAge(applicant.birthdate))
  const named = (beginning: string, person: Record<string, string>) =>
    Object.fromEntries(Object.entries(person).map(([end, text]) => [beginning + end, text]))
  const items: Record<string, string> = {
    ...named('applicant_i_', { ...applicant, age, no_type: '12', gender: isMale ? '10' : '11' }),
    applicant_i_address: answers.appntAddress,
    insured_applicant_relations: '59',
    insured_email_address: answers.appntEmail,
    insured_nationality: '2985',
    house_urban_area_of_china: '河北省:130000-石家庄市:130100-长安区:130102',
    plc_medical_medical_instituion_name: '河北省人民医院',
    plc_medical_department: '骨科手术-603f66f8f19bf21566f2a3304',
    plan_code_id: '方案A-603f66f909ac624b36f2a3816',
    plc_medical_level_code: '三级甲等-32000',
    plc_medical_operation_evel: '三级手术:32030-常规手术:32031',
    plc_medical_medical_name: '赵明',
    price: String(premiumOf(application)),
    ...answers,
  }
  return {
    cvaliDate: answers.cvaliDate ?? dayAfter(createTime),
    apiInsuredDataList: Object.entries(items).map(([itemId, dataLabel]) => ({ itemId, dataLabel })),
  }
}

export const policyReplies: Record<string, (application: Application) => object> = {
  'GET /api/insured/queryZhongAnPolicy': clientList,
  'POST /api/guoren/queryInfo': accidentPolicy,
  'POST /api/insured/policyDetail': lifePolicy,
  'POST /api/insured/huaGuiSelectDetail': termPolicy,
  'POST /api/insured/fxQueryPolicy': policyInBooks,
  'GET /api/insured/shoushuDetail': surgeryItems,
  'POST /yatai/queryPolicyDeatil': partnersPolicy,
}
