import { reactive, ref, watch } from 'vue'
import { carChannel } from '@/carChannels'
import { carToCover, useCarToCover } from '@/components/directCars/useCarToCover'
import { askedParts, missingCode, type CheckCodes } from '@/domain/directCars/checkCodes'
import {
  asksSafetyItems,
  chooseCover,
  coverEntries,
  coverRows,
  insuresPiles,
  isOffered,
  reopenCovers,
  togetherFault,
  type CoverRow,
} from '@/domain/directCars/covers'
import { emptyPile, mostPiles, pileForms, safetyItems, undescribedPile } from '@/domain/directCars/extras'
import { displacementFault, type CarRequest } from '@/domain/directCars/models'
import type { CoverEntry, DirectQuote } from '@/domain/directCars/quote'
import { priceQuery } from '@/domain/directCars/requests'
import { oneAtATime } from '@/domain/timing'
import { directQuote } from '@/handover'
import { isOnTop, navigateTo } from '@/navigator'
import type { Page } from '@/page'
import { hideBoard } from '@/platform/keyboard'
import { toast } from '@/prompts'
import { carService } from '@/services'

/** What an insurer is to quote for a car, and from when on. */
export function useCovers(page: Page) {
  const quote = carToCover()
  const { carInfo: car, carRiskInfos: before } = quote
  const channel = carChannel(quote.channelInfo.channelCode)
  const unit = useCarToCover(page, quote, channel, (model) => {
    if (channel.price) quote.yzVehicle = model
  })
  const { commercial, isRepeated } = unit

  const rows = reactive<CoverRow[]>([])
  function offer(chosen?: CoverEntry[]) {
    rows.splice(0, rows.length, ...coverRows(channel.covers, car.licenseNo))
    reopenCovers(rows, chosen)
    /** Here its name says enough. */
    rows.filter(({ kindCode }) => kindCode === '051063').forEach((row) => (row.subtitle = ''))
  }
  offer(isRepeated ? before.kindList : [])
  // Some insurers have other covers for another plate.
  watch(
    () => car.licenseNo,
    () => offer(coverEntries(rows, car.licenseColor)),
  )
  const offered = () => rows.filter((row) => isOffered(row, car.licenseColor))

  const safety = reactive(safetyItems(isRepeated ? before.safeList : []))
  const piles = reactive(pileForms(before.pileInfoList))
  const hasPiles = () => commercial.isOn && insuresPiles(rows, car.licenseColor)
  // They stand where the owner parks. The licence may name only now who was entered as the owner before.
  watch(
    () => car.ownerName,
    (name) => {
      if (name !== quote.carPersonInfo.ownerName) piles.splice(0, piles.length, emptyPile())
    },
  )

  function addPile() {
    if (piles.length < mostPiles) piles.push(emptyPile())
    else toast('最多添加五个充电桩')
  }

  async function removePile(place: number) {
    if (await page.ask({ text: `是否删除第${place + 1}个充电桩` })) piles.splice(place, 1)
  }

  /** What is open over the page. There is no sheet until it is first opened. */
  const sheets = reactive<{ safety?: boolean; piles?: boolean }>({})
  /** What the insurer wants to know before it tells a price, which the agent is answering. */
  const codes = ref<CheckCodes>()

  function choose(row: CoverRow, position: number) {
    chooseCover(rows, row, position)
    if (asksSafetyItems(row)) sheets.safety = true
  }

  async function refuse(text: string, sheet?: keyof typeof sheets) {
    await page.tell(text)
    if (sheet) sheets[sheet] = true
  }

  const chosenItems = () => safety.filter(({ value }) => value)
  const needsItems = () => rows.some(asksSafetyItems)

  /** What is wrong with the commercial covers, and where it can be mended. */
  function coversFault(entries: CoverEntry[]): Parameters<typeof refuse> | undefined {
    const pile = hasPiles() && undescribedPile(piles)
    if (pile) {
      return [`由于您的号牌是新能源类型，并且投保了新能源险种，请完善充电桩${pile}中的信息。`, 'piles']
    }
    if (!commercial.isOn) return
    if (!entries.length) return ['至少选择一种商业险']
    if (needsItems() && !chosenItems().length) {
      const name = '附加机动车增值服务特约条款（车辆安全检测）'
      return [`投保“${name}”险种时，安全监测项目最少选择一个。`, 'safety']
    }
    const fault = togetherFault(rows, entries, channel.covers)
    return fault ? [fault] : undefined
  }

  function completed(kindList: CoverEntry[]): DirectQuote {
    const safeList = needsItems() ? chosenItems() : before.safeList
    const extras = { safeList: commercial.isOn ? safeList : [], pileInfoList: hasPiles() ? piles : [] }
    return { ...quote, carRiskInfos: { ...before, ...unit.wanted(), kindList, ...extras } }
  }

  async function next() {
    hideBoard()
    if (!unit.isCarKnown()) return
    const entries = commercial.isOn ? coverEntries(rows, car.licenseColor) : []
    const fault = coversFault(entries)
    if (fault) return refuse(...fault)
    if (!unit.isSizeKnown()) return
    const wrong = (channel.price && displacementFault(car)) ?? unit.partsFault()
    if (wrong) return refuse(wrong)

    const record = completed(entries)
    if (channel.price) return askPrice(record, channel.price(record))
    directQuote.covered.write(record)
    navigateTo('/pages/index/participant')
  }

  async function askPrice(record: DirectQuote, { path, values }: CarRequest) {
    const answers = codes.value
    const unanswered = answers && missingCode(answers)
    if (unanswered) return refuse(unanswered)
    codes.value = undefined
    const body = { ...values, ...answers }
    const reply = await carService(page).post<(CheckCodes & { id?: string }) | undefined>(path, body, undefined, refuse)
    if (!reply || !isOnTop(page)) return
    const { data = {} } = reply
    if (askedParts(data).length) codes.value = data
    else navigateTo('/pages/index/accurateQuotation', { data: JSON.stringify(priceQuery(record, data.id)) })
  }

  return {
    unit,
    channel,
    offered,
    choose,
    safety,
    sheets,
    codes,
    next: oneAtATime()(next),
    piles,
    hasPiles,
    addPile,
    removePile,
  }
}
