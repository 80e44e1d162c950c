import type { Amount } from './money'

/** A product as the catalogue lists it. */
export interface CatalogueProduct {
  id: string
  prodName?: string
  /** A news item that points to a product has a headline in place of the product's name. */
  newsName?: string
  insOrganCodeId?: string
  prodLink?: string
  prodTag?: string
  description?: string
  price?: Amount
  prodSort?: string
  bannerThumbnailUrl?: string
  shareImageUrl?: string
  prodTags?: string[]
  /** The insurable ages and the insurance period. */
  description1?: string
  description2?: string
}

export const productTypes = [
  { label: '全部', modeType: '' },
  { label: '最新', modeType: 'X' },
  { label: '最热', modeType: 'R' },
  { label: '重疾', modeType: '1' },
  { label: '寿险', modeType: '7' },
  { label: '意外', modeType: '2' },
  { label: '医疗', modeType: '3' },
  { label: '年金', modeType: '4' },
  { label: '其他', modeType: '8' },
]

export const productKinds = [
  { label: '全部', prodSort: '' },
  { label: '个险', prodSort: '2' },
  { label: '非车', prodSort: '1' },
  { label: '渠道', prodSort: '3' },
]

/** Completes a listed product in place: whole picture addresses, its tags and its description one by one. */
export function completeProduct(product: CatalogueProduct, imageBase: string) {
  for (const picture of ['bannerThumbnailUrl', 'shareImageUrl'] as const) {
    if (product[picture]) product[picture] = imageBase + product[picture]
  }
  product.prodTags = product.prodTag ? product.prodTag.split(',') : []
  if (product.description) [product.description1, product.description2] = product.description.split(',')
  return product
}
