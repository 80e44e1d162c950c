import { sameCode, type Code } from '@/domain/codes'
import { gatewayPhotos } from '@/domain/directCars/codes'
import { searchByNumber, type CarRequest } from '@/domain/directCars/models'
import { areaCodes, familyRelations, personIn, type SamePersons } from '@/domain/directCars/persons'
import type { DirectQuote, Person } from '@/domain/directCars/quote'
import { quoteRequest } from '@/domain/directCars/requests'
import { isJudged, payAfter, type CarPolicy, type PolicyDesk, type PolicyStep } from '@/domain/directCars/policy'
import { stepAfter, type NextStep, type Underwriter } from '@/domain/directCars/underwriting'
import type { CarChannel } from '.'

/** What it calls what is asked for: both parts of the insurance, the compulsory one, or the commercial one. */
function planOf({ mtplStatus, motorStatus }: DirectQuote['carRiskInfos']) {
  if (mtplStatus && motorStatus) return { planCode: '1365', riskCode: '1365' }
  return { planCode: '0000', riskCode: mtplStatus ? '0801' : '0812' }
}

function price(quote: DirectQuote): CarRequest {
  const { carInfo: vehicle, carRiskInfos: riskInfo } = quoteRequest(quote)
  const { cityCode, ownerName, ownerIdCard } = vehicle
  const { yzVehicle } = quote
  const values = { cityCode, ownerName, ownerIdCard, renewInd: '0', riskInfo, vehicle, yzVehicle, ...planOf(riskInfo) }
  return { method: 'post', path: '/yzChannel/premiumCal', values }
}

/** A person as the proposal names them. */
function partyOf(person: Partial<Person>) {
  const [itemProvinceCode = '', itemCityCode = '', itemDistrictCode = ''] = areaCodes(person.Area)
  return {
    insuredName: person.Name,
    identifyType: person.IdType,
    identifyNumber: person.IdCard,
    insuredSex: person.Sex,
    insuredBirthDate: person.Birthday,
    insuredAddress: person.Native,
    insuredPostCode: person.PostCode,
    insuredMobilePhone: person.Phone,
    identifyStartDate: person.CardStartDate,
    identifyEndDate: person.CardEndDate,
    email: person.Email,
    itemProvinceCode,
    itemCityCode,
    itemDistrictCode,
  }
}

/** The three persons, each with the same relations, but for an owner who is the insured although nobody said so. */
function proposal({ carInfo, carPersonInfo }: DirectQuote, { insuredIsOwner, applicantIsInsured }: SamePersons) {
  const relations = {
    carInsuredRelation: insuredIsOwner ? 1 : 2,
    carAppliRelation: insuredIsOwner && applicantIsInsured ? 1 : 3,
    relationWithHolder: applicantIsInsured ? '1' : carPersonInfo.relationWithHolder,
  }
  const party = (prefix: Parameters<typeof personIn>[1]) => ({
    ...partyOf(personIn(carPersonInfo, prefix)),
    ...relations,
  })
  const [carOwner, holder, insure] = [party('owner'), party('holder'), party('insured')]
  const isOwner = sameCode(carOwner.identifyNumber, holder.identifyNumber)
  const owner = !insuredIsOwner && !applicantIsInsured && isOwner ? { ...carOwner, carAppliRelation: '1' } : carOwner
  return { cityCode: carInfo.cityCode, carOwner: owner, holder, insure }
}

/** Its underwriters want to see the papers first. */
const uploading = ({ quoteId = '', carRiskInfos: { sumPremium } }: DirectQuote): NextStep => ({
  kind: 'page',
  route: '/pages/mine/yzCar_upLoadFiles',
  query: { quoteId, premium: String(sumPremium ?? '') },
})

async function underwrite(quote: DirectQuote, { post }: Underwriter, same: SamePersons) {
  const saved = await post(`/yzChannel/carProposalSave/${quote.quoteId}`, proposal(quote, same))
  return saved && uploading(quote)
}

const payPolicy = payAfter(async (_, { id, ask, sendCode }) => {
  const address = await ask<string>(`/yzChannel/getEproposalUrl/${id}`, 'payUrl')
  if (address) await sendCode(address)
})

/** Takes a policy out of the underwriting that waits for it: only then its photos can change. */
const withdraw = ({ id, get }: PolicyDesk) => get(`/yzChannel/carProposalUndwrtCancle/${id}`, { policyId: id })

const waits = (policy: CarPolicy) => isJudged(policy, '8 9 2')

const policySteps: PolicyStep[] = [
  {
    text: '上传影像',
    isOffered: waits,
    async run({ policyRisk: { submitFlag = '', sumPremium } }, desk) {
      const query = { quoteId: desk.id, submitFlag, premium: String(sumPremium ?? '') }
      if (await withdraw(desk)) desk.openPhotos('/pages/mine/yzCar_upLoadFiles', query)
    },
  },
  {
    text: '状态查询',
    isOffered: (policy) => waits(policy) && Boolean(policy.policyFileList) && policy.policyRisk.submitFlag === 'Y',
    async run({ policyRisk }, { id, ask }) {
      const state = await ask<Code>(`/yzChannel/carUndwrtStatus/${id}`, 'submitStatus', { policyId: id, type: 2 })
      if (state !== undefined) policyRisk.submitStatus = state
    },
  },
  {
    text: '取消核保',
    isOffered: (policy) => isJudged(policy, '2'),
    run: async (_, desk) => (await withdraw(desk)) && desk.back(),
  },
]

/** 燕赵 */
export default {
  salesCity: '/yzChannel/selectSalesInfo',
  licence: { asks: ['ownerIdCard'], requires: ['ownerIdCard'] },
  models: searchByNumber,
  price,
  persons: {
    asksPostCode: true,
    withoutNation: true,
    asksRelation: true,
    relations: familyRelations,
    entersLate: true,
  },
  older: {
    // Whatever its underwriters have said so far.
    next: ({ carRiskInfo }, quote) => stepAfter({ carRiskInfo: { ...carRiskInfo, submitStatus: 1 } }, uploading(quote)),
  },
  underwrite,
  photos: gatewayPhotos,
  policyPhotos: 'shown',
  asksPaymentCode: 'at once',
  paysOffers: true,
  payPolicy,
  paymentState: '/policy/zyPayStatus',
  policySteps,
} satisfies Partial<CarChannel>
