import { shallowReactive } from 'vue'
import { todayText } from '@/domain/date'
import { takesCar } from '@/domain/shie/packages'
import { applicantOf, emptyQuoteForm } from '@/domain/shie/quoteForm'
import type { ChosenPackage, Package } from '@/domain/shie/quotes'
import { carQuote } from '@/handover'
import { navigateTo } from '@/navigator'
import type { Page } from '@/page'

/** The insurers' packages for the city, of which each insurer may quote one. */
export function usePackages(page: Page) {
  const form = carQuote.form.read() ?? emptyQuoteForm()
  const groups = carQuote.packages.read() ?? []
  /** By the position of their group. */
  const chosen = shallowReactive<(Package | undefined)[]>(groups.map(() => undefined))

  const isOffered = (option: Package) => takesCar(option, form.carInfo.firstRegisterDate, todayText())

  /** Chooses a package in place of another one of its group, or leaves it. Gives the chosen one. */
  function tick(group: number, option: Package) {
    chosen[group] = chosen[group] === option ? undefined : option
    return chosen[group]
  }

  function quote() {
    const choices = groups.flatMap(({ companyName, companyLogoUrl, cityCode }, group): ChosenPackage[] => {
      const option = chosen[group]
      return option ? [{ comboId: option.id, companyLogoUrl, supplierName: companyName, cityCode }] : []
    })
    if (!choices.length) return page.tell('请选择套餐', '提示')
    carQuote.chosenPackages.write(choices)
    navigateTo('/pages/shie/copyquote/copyquote')
  }

  page.onLoad(() => void (groups.length || page.tell('未配置套餐信息', '提示')))

  return {
    header: { plate: form.carInfo.licenseNo, applicant: applicantOf(form) },
    groups,
    chosen,
    isOffered,
    tick,
    quote,
    chooseCovers: () => navigateTo('/pages/shie/converage'),
  }
}
