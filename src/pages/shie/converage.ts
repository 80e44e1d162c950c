import { reactive } from 'vue'
import { storeForm } from '@/components/shie/useModelSearch'
import { usualTax } from '@/domain/shie/carTax'
import {
  coverFault,
  coverItems,
  coverOf,
  drop,
  insuredPosts,
  kindsFor,
  takeAgain,
  type Cover,
} from '@/domain/shie/covers'
import { emptyQuoteForm, type CoverItem, type QuoteForm } from '@/domain/shie/quoteForm'
import { startNow, startText } from '@/domain/shie/starts'
import { carQuote, carSettings } from '@/handover'
import { navigateTo, offeredBelow } from '@/navigator'
import type { Page } from '@/page'
import { hideBoard } from '@/platform/keyboard'
import { taxLines } from './converage/taxLines'

/** One of the two parts of a car's insurance. */
export interface Part {
  title: string
  isOn: boolean
  atOnce: boolean
  begin: string
}

const partOf = (title: string, begin: string | null | undefined, atOnce = false): Part => ({
  title,
  isOn: Boolean(begin),
  atOnce,
  begin: startNow(begin ?? '', atOnce),
})

/** What the insurers are to quote, and from when on. */
export function useCovers(page: Page) {
  const stored = () => carQuote.form.read() ?? emptyQuoteForm()
  const form = stored()
  const kinds = carSettings.covers.read() ?? []

  const compulsory = reactive(partOf('交强险', form.ciBeginDate, form.ciDateAtOnce))
  const commercial = reactive(partOf('商业险', form.biBeginDate, form.biDateAtOnce))
  const covers = reactive(kindsFor(form.carInfo, 2, kinds).map(coverOf)) as Cover[]
  takeAgain(covers, form.coverageList ?? [])
  const terms = reactive({
    carTaxInfo: form.carTaxInfo ?? usualTax(form.carInfo),
    allowAutoChangeInsuranceDate: form.allowAutoChangeInsuranceDate ?? true,
  })

  function start(part: Part, atOnce: boolean) {
    part.atOnce = atOnce
    part.begin = startText(atOnce)
  }

  function turn(part: Part, isOn: boolean) {
    part.isOn = isOn
    if (isOn) return
    start(part, false)
    if (part === commercial) covers.forEach(drop)
  }

  function toggleAtOnce(part: Part) {
    part.isOn = true
    start(part, !part.atOnce)
  }

  const pickDay = (part: Part, day: string) => Object.assign(part, { begin: day, atOnce: false })

  function fault() {
    if (!compulsory.isOn && !commercial.isOn) return '请选择交强险或者商业险'
    if (commercial.isOn) return coverFault(covers)
  }

  const compulsoryItems = (): CoverItem[] =>
    kindsFor(form.carInfo, 1, kinds)
      .slice(0, 1)
      .map(({ riskCode }) => ({ coverageCode: riskCode }))

  const beginOf = ({ isOn, begin }: Part) => (isOn ? begin : null)

  /** The agent sees what goes out, also when the page lay open overnight. */
  function renewStarts() {
    for (const part of [compulsory, commercial]) part.begin = startNow(part.begin, part.atOnce)
  }
  page.onShow(renewStarts)

  /** The quote as it goes on: what other pages have added stays. */
  function completed(): QuoteForm {
    renewStarts()
    const { carInfo, ...rest } = stored()
    return {
      actualValueMin: 0,
      actualValueMax: 44000,
      actualValue: 33000,
      ...rest,
      ...terms,
      carInfo: { ...carInfo, firstRegisterDateStr: carInfo.firstRegisterDate },
      ciBeginDate: beginOf(compulsory),
      biBeginDate: beginOf(commercial),
      ciDateAtOnce: compulsory.atOnce,
      biDateAtOnce: commercial.atOnce,
      coverageList: [...(compulsory.isOn ? compulsoryItems() : []), ...(commercial.isOn ? coverItems(covers) : [])],
      chargingPostList: commercial.isOn ? insuredPosts(covers) : [],
    }
  }

  /** The pages below know the car themselves. */
  function store() {
    const form = completed()
    storeForm(page, form, { ...form, carInfo: undefined })
  }

  function next() {
    // What is being typed counts.
    hideBoard()
    const obstacle = fault()
    if (obstacle) return void page.tell(obstacle)
    store()
    navigateTo('/pages/shie/supplier')
  }

  page.onBackPress(() => {
    hideBoard()
    // The car's data may be corrected before the quote goes on. The board asks again for what it has asked for.
    if (!offeredBelow(page, '/pages/shie/quote')) store()
  })

  const taxRows = taxLines(carSettings.dictionary.read() ?? [])
  return {
    form,
    parts: [compulsory, commercial],
    commercial,
    covers,
    terms,
    taxRows,
    turn,
    toggleAtOnce,
    pickDay,
    next,
  }
}
