import type { Amount } from '../money'
import { riskRows } from './entries'
import type { PricedProduct } from '../trial/product'

/** A proposal book as the service keeps it. */
export interface StoredBook {
  id: string
  createTime: string
  prospectusName: string
  premium?: Amount
  /** The insured with their products, or the schemes of a comparison. */
  prodInsuranceProspectusUserList?: {
    insuredName?: string
    prodInsuranceProspectusProductList?: StoredProduct[]
  }[]
}

interface StoredProduct {
  /** What the catalogue said of it, as JSON. */
  jsonStr?: string
  /** Its last price. */
  prospectusDetail?: PricedProduct
}

const usersOf = ({ prodInsuranceProspectusUserList }: StoredBook) => prodInsuranceProspectusUserList ?? []

function catalogueRecord(product: StoredProduct | undefined): { bannerImage?: string; productName?: string } {
  try {
    return JSON.parse(product?.jsonStr ?? '') ?? {}
  } catch {
    return {}
  }
}

/** A plan for one insured or a family; its picture's path may be missing. */
export function readPlan(book: StoredBook) {
  const users = usersOf(book)
  const products = users.flatMap((user) => user.prodInsuranceProspectusProductList ?? [])
  const rows = products.map(({ prospectusDetail }) => (prospectusDetail ? riskRows(prospectusDetail) : []))

  return {
    insuredName: users[0]?.insuredName || '未录入',
    picture: catalogueRecord(products[0]).bannerImage,
    /** The main risks of all products, then all riders. */
    risks: [...rows.flatMap((risks) => risks.slice(0, 1)), ...rows.flatMap((risks) => risks.slice(1))],
  }
}

/** The schemes of a comparison: the first product, and how many stand beside it. */
export const readSchemes = (book: StoredBook) =>
  usersOf(book).map(({ prodInsuranceProspectusProductList: products = [] }) => ({
    name: catalogueRecord(products[0]).productName ?? '',
    others: Math.max(0, products.length - 1),
  }))
