import type { Help } from '@/components/application/itemFeatures'
import type { useRecognition } from '@/components/application/useRecognition'
import { requestOccupations } from '@/components/occupation/useOccupationPicker'
import type { Beneficiary } from '@/domain/application/beneficiaries'
import { idTypesOf } from '@/domain/application/beneficiaryLists'
import { choose, choosePlace } from '@/domain/application/choices'
import { dateLimits, enterDate, enterForLife, forLife } from '@/domain/application/dates'
import type { FormStep } from '@/domain/application/edit'
import { enterText } from '@/domain/application/fields'
import type { InsureForm } from '@/domain/application/form'
import { behaves, behaviour, control, type InsureItem } from '@/domain/application/items'
import {
  chooseBeneficiaryOccupation,
  chooseOccupation,
  chosenClass,
  presetOccupation,
} from '@/domain/application/occupation'
import { placeValue } from '@/domain/application/values'
import { foundOccupations } from '@/domain/occupations'
import { succeeded } from '@/http'
import { showNotice } from '@/notices'
import type { Page } from '@/page'
import { hideBoard } from '@/platform/keyboard'
import { copyFirstAccount, copyFromApplicant } from './copies'
import type { usePickers } from './usePickers'
import type { useRegions } from './useRegions'

interface Tools {
  pickers: ReturnType<typeof usePickers>
  regions: ReturnType<typeof useRegions>
  recognition: ReturnType<typeof useRecognition>
  /** The riders that the trial panel counts as taken for the renewal. */
  renewing: () => boolean[]
  follow: (steps: FormStep[]) => void
}

/** How the agent answers the fields of the form. */
export function useFields(page: Page, form: InsureForm, { pickers, regions, recognition, renewing, follow }: Tools) {
  const enter = (item: InsureItem, text: string) => follow(enterText(form, item, text))
  const pick = (item: InsureItem, position: number) => follow(choose(form, item, position))

  async function openOptions(item: InsureItem) {
    const names = item.optValues.map(({ name }) => name)
    const position = await pickers.options.open({ title: item.name, names, chosen: item.selIndex })
    // The same answer again must not empty what depends on it.
    const isNew = position !== item.selIndex || !item.subValue
    if (position !== undefined && isNew) pick(item, position)
  }

  async function openDays(item: InsureItem) {
    const day = item.subValue === forLife ? undefined : item.subValue
    const picked = await pickers.days.open({ title: item.name, day, ...dateLimits(item) })
    if (picked) follow(enterDate(form, item, picked))
  }

  async function openPlaces(item: InsureItem) {
    const areas = await regions.regionsOf(behaves(item, behaviour.bankRegion))
    const levels = await pickers.places.open({ areas })
    if (levels) choosePlace(item, levels)
  }

  const askOccupation = () =>
    pickers.occupations.open({ productId: form.productInfo.id, classes: chosenClass(form.productInfo) })

  async function findOccupation(name: string) {
    const reply = await page.during(succeeded(requestOccupations(form.productInfo.id, name)))
    const [found] = foundOccupations(reply?.data ?? [])
    if (reply && !found) showNotice('暂无该职业')
    return found
  }

  async function openOccupations(item: InsureItem) {
    const preset = presetOccupation(form, item)
    const entry = await (preset ? findOccupation(preset) : askOccupation())
    if (entry) follow(chooseOccupation(form, renewing(), item, entry))
  }

  /** A choice of several answers is shown only: nothing here changes it. */
  const openers: Record<number, (item: InsureItem) => void> = {
    [control.choice]: openOptions,
    [control.dropDown]: openOptions,
    [control.date]: openDays,
    [control.place]: openPlaces,
    [control.occupation]: openOccupations,
  }

  /** The text of a field that still has the keyboard counts first. */
  function open(item: InsureItem) {
    hideBoard()
    openers[Number(item.dataType)]?.(item)
  }

  function copyAccount() {
    hideBoard()
    copyFirstAccount(form)
  }

  const helps: Record<Help, (item: InsureItem) => void> = {
    sameAsApplicant: (item) => copyFromApplicant(form, item),
    sameAsFirst: copyAccount,
    idCard: ({ label }) => recognition.readIdCard(label.startsWith('appnt') ? 'appnt' : 'insured'),
    bankCard: recognition.readBankCard,
    longTerm: (item) => follow(enterForLife(form, item)),
  }

  function help(item: InsureItem, kind: Help) {
    hideBoard()
    helps[kind](item)
  }

  /** What a beneficiary's lines need of the page. */
  const beneficiaryEvents = {
    async occupation(entry: Beneficiary) {
      const found = await askOccupation()
      if (found) chooseBeneficiaryOccupation(entry, found)
    },

    async place(entry: Beneficiary) {
      const levels = await pickers.places.open({ areas: await regions.regionsOf(false) })
      if (!levels) return
      entry.contactAddress = levels.map(({ name }) => name).join('-')
      entry.addressP = placeValue(levels)
    },

    idCard(entry: Beneficiary) {
      recognition.readIdCard({ entry, idTypes: idTypesOf(form.productInfo.insOrganCodeId) })
    },
  }

  return { enter, pick, open, help, copyAccount, beneficiaryEvents }
}
