import type { ServedItem } from '../../src/domain/application/items.ts'
import type { ApplicationRecord } from '../../src/domain/application/record.ts'
import type { Product } from '../catalogue.ts'
import { idOf } from '../pricing/ids.ts'
import { productDetail } from '../pricing/index.ts'
import { itemsOf } from './items.ts'

/** An application as its agent left it. */
export interface SavedApplication extends ApplicationRecord {
  agentCode: string
}

/** The application with its product's form, for the app to go on with. */
export function reopen(application: SavedApplication, product: Product, site: string) {
  const { id, productId, apiRateComputeVO, apiHealthNoticeVoList } = application
  const { productType, clientData, outerLink = '', healthType } = productDetail(product, site)
  return {
    id,
    productId,
    productType,
    organCode: product.insOrganCodeId,
    clientData,
    outerLink,
    healthType,
    apiRateComputeVO,
    apiHealthNoticeVoList,
    apiInsuredItemList: itemsOf(product).map((item) => answeredItem(item, application)),
  }
}

/** Does in the app what its lists of orders will do: leaves the application in the storage and opens the form. */
export function reopeningScript(saved: ReturnType<typeof reopen>) {
  const { clientData = '', healthType = '', organCode: insOrganCodeId, apiRateComputeVO } = saved
  const { mainRisk, additionalRiskList } = apiRateComputeVO
  const texts = {
    clientData,
    healthType,
    insuredInfo: JSON.stringify(saved),
    productInfo1: JSON.stringify({ mainRisk, additionalRiskList, insOrganCodeId }),
  }
  return `
    import { navigateTo } from '/src/navigator.ts'
    import { storage } from '/src/storage.ts'
    Object.entries(${JSON.stringify(texts)}).forEach(([key, text]) => storage.set(key, text))
    navigateTo('/pages/product/insureInfo?pageType=1')`
}

function answeredItem(item: ServedItem, { id, apiInsuredDataList }: SavedApplication) {
  const itemId = String(item.id)
  const answer = apiInsuredDataList.find((answer) => answer.itemId === itemId)
  return { ...item, itemId, dataId: idOf(id, itemId), defValue: answer?.dataLabel ?? '' }
}
