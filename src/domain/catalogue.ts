import { encodeAddress } from './addresses'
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
  /** The address that the messenger popup shares; set by the product's routing. */
  strUrl?: string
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

/** Insurers whose products are sold on the agency's hosted pages: all of them, all but some, or some only. */
const hosted: Record<string, { except?: string[]; only?: string[] }> = {
  8045: {},
  8049: {},
  8065: {},
  8064: {
    except: [
      '4bea58f123f94042babde14de9069286',
      'b0b63e3941dd4acfb010c7faf099ea63',
      '828480d7f41e49d18e20d7b18c949753',
      '6b5f4478e92e4b81a418f602d27ea329',
    ],
  },
  8069: {
    only: ['12e46080d41c403eac231ca832371bf6', '19196c4de9f348bdaea9fa256c043829', '5bdc54f302354466ac8df50c6adcd4f4'],
  },
}

/** Insurers whose hosted pages the customer opens in the messenger. */
const sharedHosted = ['8054', '8066']

/** The insurer whose hosted page has a share panel of its own. */
const withSharePanel = '8058'

/** Insurers whose own pages are shared; true: they open in the messenger only. */
const sharedLinks: Record<string, boolean> = { 8046: false, 8048: true, 804703: false }

export type ProductRoute =
  { to: 'web' | 'webInsure'; address: string } | { to: 'popup'; address: string; shareOnly: boolean } | { to: 'detail' }

function isHosted({ id, insOrganCodeId = '' }: CatalogueProduct) {
  const rule = hosted[insOrganCodeId]
  return rule !== undefined && !rule.except?.includes(id) && (rule.only?.includes(id) ?? true)
}

/** Only the first placeholder is the agent's; a link without one is used as it stands. */
function ownLink(link: string, agentCode: string) {
  const placeholder = '${agentCode}'
  return link.includes(placeholder) ? encodeAddress(link.replace(placeholder, () => agentCode)) : link
}

/** Where a tapped product is sold. `hostedLink` is the address of its page in the agency's hosted catalogue. */
export function routeProduct(product: CatalogueProduct, hostedLink: string, agentCode = ''): ProductRoute {
  const insurer = String(product.insOrganCodeId ?? '')
  if (isHosted(product)) return { to: 'web', address: hostedLink }
  if (sharedHosted.includes(insurer)) return { to: 'popup', address: hostedLink, shareOnly: true }
  if (insurer === withSharePanel) return { to: 'webInsure', address: hostedLink }
  if (!product.prodLink) return { to: 'detail' }

  const address = ownLink(product.prodLink, agentCode)
  const shareOnly = sharedLinks[insurer]
  return shareOnly === undefined ? { to: 'web', address } : { to: 'popup', address, shareOnly }
}
