import { takeModel, type CarModel } from '@/domain/shie/carModel'
import type { QuoteForm } from '@/domain/shie/quoteForm'
import type { DictionaryRow } from '@/domain/shie/settings'
import { navigateTo } from '@/navigator'
import type { Page } from '@/page'

/** Opens the search for the model of the form's car. One that is picked there counts on all the quote's pages below. */
export function useModelSearch(page: Page, form: QuoteForm, dictionary: () => DictionaryRow[]) {
  page.offer({
    takeModel(model: CarModel) {
      takeModel(form.carInfo, model, dictionary())
      form.carInfo.energyFlag = model.energyFlag
    },
  })

  return function searchModel() {
    const { autoModelName: brand, engineNo, firstRegisterDate, licenseNo, frameNo: vehicleFrameNo } = form.carInfo
    const catList = JSON.stringify({ brand, engineNo, firstRegisterDate, licenseNo, vehicleFrameNo })
    navigateTo('/pages/shie/vehicleModel/vehicleModel', { catList })
  }
}
