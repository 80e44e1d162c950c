import { sameCode } from '@/domain/codes'
import { gatewayPhotos } from '@/domain/directCars/codes'
import { byBrand, takenFrom, type ModelSearch } from '@/domain/directCars/models'
import { areaCodes, familyRelations, personIn, type SamePersons } from '@/domain/directCars/persons'
import type { CarModel, DirectQuote, Person } from '@/domain/directCars/quote'
import type { Underwriter } from '@/domain/directCars/underwriting'
import type { CarChannel } from '.'

export const modelsByNumber: ModelSearch = {
  needs: [byBrand, ['carVin', '请输入车辆识别代号']],
  request: ({ carInfo: { moldName: brandName, carVin: vin } }) => ({
    method: 'get',
    path: '/yzChannel/selectVehicleList',
    values: { brandName, vin },
  }),
  models: (data: CarModel[] | undefined) => data ?? [],
  taken: takenFrom,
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
    ...{ itemProvinceCode, itemCityCode, itemDistrictCode },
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

async function underwrite(quote: DirectQuote, { post }: Underwriter, same: SamePersons) {
  const { quoteId = '' } = quote
  const saved = await post(`/yzChannel/carProposalSave/${quoteId}`, proposal(quote, same))
  return saved && ({ kind: 'page', route: '/pages/mine/yzCar_upLoadFiles', query: { quoteId } } as const)
}

/** 燕赵 */
export default {
  salesCity: '/yzChannel/selectSalesInfo',
  licence: { asks: ['ownerIdCard'], requires: ['ownerIdCard'] },
  models: modelsByNumber,
  persons: {
    asksPostCode: true,
    withoutNation: true,
    asksRelation: true,
    relations: familyRelations,
    entersLate: true,
  },
  underwrite,
  photos: gatewayPhotos,
  asksPaymentCode: true,
} satisfies Partial<CarChannel>
