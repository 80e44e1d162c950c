import type { Code } from '../../src/domain/codes.ts'
import { sumMoney } from '../../src/domain/money.ts'
import type { Product as PricedProduct } from '../../src/domain/trial/product.ts'
import { people } from '../people.ts'
import { priceProduct } from '../sale/pricing/index.ts'
import { findProduct } from '../sale/products.ts'
import { hoursAgo, newRow, type Row, type Store } from '../store.ts'

/** A proposal book as the app sends it: "1" for one insured, "2" for a family, "3" to compare schemes. */
export interface ProposalBook {
  type: '1' | '2' | '3'
  prospectusName: string
  premium: string
  prodInsuranceProspectusUserList: ProposalUser[]
}

/** An insured with their products, or a scheme. */
export interface ProposalUser {
  insuredName?: string
  insuredBirthday: string
  insuredSex: string
  appntName?: string
  appntBirthday: string
  appntSex: string
  relationId?: Code
  prodInsuranceProspectusProductList: { productId: string; apiRateComputeVO: PricedProduct }[]
}

/** The newest first. */
export interface Proposal extends Row, ProposalBook {
  createTime: string
}

/** The first one is the person for whom a family's book is made. */
export const relations = [
  ['0', '本人'],
  [1, '配偶'],
  [2, '儿子'],
  [3, '女儿'],
  [4, '父亲'],
  [5, '母亲'],
  [6, '其他'],
].map(([id, relation]) => ({ id, relation: String(relation) }))

/** The books that every agent has made already. */
export function saveFirstProposals(demo: Store) {
  const [, , father, mother, , , , daughter] = people
  const illness = '804abbf52a18408d8ea631a0a6552af1'
  const child = '78242bc9b1964654aa70e42a4b48c928'
  for (const agent of demo.agents) {
    const save = (book: ProposalBook, daysAgo: number) =>
      demo.proposals.push({
        ...newRow(demo, agent),
        createTime: hoursAgo(daysAgo * 24),
        ...book,
      })
    save(bookOf('1', '岁禾康佑一生重大疾病保险计划书', [userOf(father, father, illness)]), 2)
    const family = [
      userOf(father, father, illness, '0'),
      userOf(mother, father, illness, 1),
      userOf(daughter, father, child, 3),
    ]
    save(bookOf('2', '一家三口的保障计划', family), 6)
  }
}

function bookOf(type: ProposalBook['type'], prospectusName: string, users: ProposalUser[]): ProposalBook {
  const products = users.flatMap((user) => user.prodInsuranceProspectusProductList)
  const premium = sumMoney(products.map(({ apiRateComputeVO }) => apiRateComputeVO.computeResult))
  return { type, prospectusName, premium, prodInsuranceProspectusUserList: users }
}

type Person = (typeof people)[number]

function userOf(insured: Person, applicant: Person, productId: string, relationId?: Code): ProposalUser {
  const request = { productId, birthday: insured.birthday, insureBirthday: applicant.birthday }
  const priced = priceProduct(findProduct(productId)!, request, '')
  if (typeof priced === 'string') throw new Error(priced)
  return {
    insuredName: insured.name,
    insuredBirthday: insured.birthday,
    insuredSex: insured.sex,
    appntName: applicant.name,
    appntBirthday: applicant.birthday,
    appntSex: applicant.sex,
    relationId,
    prodInsuranceProspectusProductList: [{ productId, apiRateComputeVO: { ...priced.productRateVO, id: productId } }],
  }
}
