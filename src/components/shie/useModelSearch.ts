import { readJson, writeJson } from '@/domain/json'
import { takeModel, type CarModel } from '@/domain/shie/carModel'
import type { QuoteForm } from '@/domain/shie/quoteForm'
import type { DictionaryRow } from '@/domain/shie/settings'
import { dropUntrue } from '@/domain/shie/stillTrue'
import { carQuote, carSettings } from '@/handover'
import { navigateTo, offeredByAll } from '@/navigator'
import type { Page } from '@/page'

/** Stores the quote as it is by now. The pages below go on with what was `told` when the agent comes back to them. */
export function storeForm(page: Page, form: QuoteForm, told: Partial<QuoteForm> = form) {
  carQuote.form.write(form)
  const copy = () => readJson(writeJson(told)) as Partial<QuoteForm>
  offeredByAll<(told: Partial<QuoteForm>) => void>(page, 'takeForm').forEach((take) => take(copy()))
}

/** Opens the search for the model of the form's car. One that is picked there counts on all the quote's pages below. */
export function useModelSearch(page: Page, form: QuoteForm, dictionary: () => DictionaryRow[]) {
  const covers = carSettings.covers.read()

  page.offer({
    takeForm({ carInfo = form.carInfo, ...told }: Partial<QuoteForm>) {
      Object.assign(form, told, { carInfo })
      // Another model may have been picked since.
      dropUntrue(form, carQuote.form.read()!.carInfo, covers)
    },
    takeModel(model: CarModel) {
      const before = { ...form.carInfo }
      takeModel(form.carInfo, model, dictionary())
      form.carInfo.energyFlag = model.energyFlag
      dropUntrue(form, before, covers)
    },
  })

  return function searchModel() {
    const { autoModelName: brand, engineNo, firstRegisterDate, licenseNo, frameNo: vehicleFrameNo } = form.carInfo
    const catList = JSON.stringify({ brand, engineNo, firstRegisterDate, licenseNo, vehicleFrameNo })
    navigateTo('/pages/shie/vehicleModel/vehicleModel', { catList })
  }
}
