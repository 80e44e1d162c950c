import type { Code } from '../codes'
import type { StoredPhoto } from '../photos/slot'
import type { PricedProduct } from '../trial/product'
import type { NoticeAnswer } from './form'
import type { ServedItem } from './items'

/** A saved application, as the application service returns it. */
export interface SavedApplication {
  id: string
  productId: string
  productType?: string
  organCode?: Code
  /** Where the health notice is, as the product tells. */
  healthType?: Code
  isShowAmount?: Code
  clientData?: string
  outerLink?: string
  /** When the application was made. */
  makeDate?: string
  apiInsuredItemList: ServedItem[]
  apiRateComputeVO: PricedProduct
  apiHealthNoticeVoList?: NoticeAnswer[]
  apiProdInsuredClientList?: StoredPhoto[]
}

/** With its answers as the pages behind the form find them. */
export const answered = (saved: SavedApplication) => ({
  ...saved,
  apiInsuredDataList1: saved.apiInsuredItemList.map(({ label, defValue }) => ({ label, subValue: defValue ?? '' })),
})
