import { ref } from 'vue'
import { carToCover, useCarToCover, type Part } from '@/components/directCars/useCarToCover'
import { sameCode, type Code } from '@/domain/codes'
import { todayText } from '@/domain/date'
import { found } from '@/domain/directCars/codes'
import { olderSearch } from '@/domain/directCars/models'
import {
  chooseOlder,
  clearOlder,
  firstOlderCovers,
  hasMainCover,
  isTaken,
  isWaived,
  restoreOlder,
} from '@/domain/directCars/olderCovers'
import type { DirectQuote, LegacyCover } from '@/domain/directCars/quote'
import { storedStart } from '@/domain/directCars/starts'
import { directQuote } from '@/handover'
import { navigateTo } from '@/navigator'
import type { Page } from '@/page'
import { hideBoard } from '@/platform/keyboard'
import { carService } from '@/services'

/** What a model costs, and from when on it can be insured. */
interface Priced {
  carRiskInfo?: { quoteMsg?: string; quoteStatus?: Code; endTimeMotor?: string; endTimeMtpl?: string }
}

/** What is to be quoted for a car, with the covers as they were before there were kinds. */
export function useOlderCovers(page: Page) {
  const quote = carToCover()
  const unit = useCarToCover(page, quote, { models: olderSearch, licence: {} }, askPrice)
  const { compulsory, commercial } = unit

  const rows = ref(firstOlderCovers())
  if (unit.isRepeated) restore()

  function restore() {
    rows.value = restoreOlder(rows.value, quote.carRiskInfos.riskList)
  }

  function turn(part: Part, isOn: boolean) {
    unit.turn(part, isOn)
    if (part !== commercial) return
    if (!isOn) clearOlder(rows.value)
    else if (sameCode(quote.businessStatus, found.policy)) restore()
  }

  function choose(row: LegacyCover, position: number) {
    const fault = chooseOlder(rows.value, row, position)
    if (fault) return void page.tell(fault)
    if (position && !commercial.isOn) unit.turn(commercial, true)
  }

  function waive(row: LegacyCover) {
    if (isWaived(row) || isTaken(row)) row.kindFlag = isWaived(row) ? 0 : 1
    else void page.ask({ text: '请先选择主险再选择不计免赔' })
  }

  /** The quote with these covers alone, and neither the kinds nor the model that another page has chosen. */
  function completed(): DirectQuote {
    const kinds = { kindList: undefined, safeList: undefined, pileInfoList: undefined }
    const riskList = rows.value.map((row) => ({ ...row }))
    const carRiskInfos = { ...quote.carRiskInfos, ...unit.wanted(), ...kinds, riskList }
    return { ...quote, yzVehicle: undefined, carRiskInfos }
  }

  /** The model's price tells when the covers can begin. */
  async function askPrice() {
    const record = completed()
    quote.carRiskInfos.riskList = record.carRiskInfos.riskList
    const reply = await carService(page).post<Priced | undefined>('/quote/getPrice', { ...record })
    if (!reply) return
    const { quoteMsg, quoteStatus, endTimeMotor, endTimeMtpl } = reply.data?.carRiskInfo ?? {}
    if (sameCode(quoteStatus, 1)) {
      if (commercial.isOn && endTimeMotor) commercial.start = storedStart(endTimeMotor)
      if (compulsory.isOn && endTimeMtpl) compulsory.start = storedStart(endTimeMtpl)
    }
    if (quoteMsg) await page.tell(quoteMsg)
  }

  function next() {
    hideBoard()
    if (!unit.isCarKnown() || !unit.isSizeKnown()) return
    const fault = commercial.isOn && !hasMainCover(rows.value) ? '至少选择一种商业险' : unit.partsFault(todayText())
    if (fault) return void page.tell(fault)
    directQuote.covered.write(completed())
    navigateTo('/pages/index/participant')
  }

  return { unit, rows, turn, choose, waive, next }
}
