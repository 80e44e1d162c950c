import { helpOf, keyboardOf, noteOf, shownValue, type HelpKind } from '@/components/application/itemFeatures'
import type { PageHelp } from '@/components/application/beneficiaryLines'
import type { useRecognition } from '@/components/application/useRecognition'
import { birthdays } from '@/components/rows/days'
import type { Help, Line } from '@/components/rows/line'
import { choose, choosePlace } from '@/domain/application/choices'
import { dateLimits, enterDate, enterForLife } from '@/domain/application/dates'
import { subjectOf, type FormStep } from '@/domain/application/edit'
import { enterText } from '@/domain/application/fields'
import { applicantSection, insuredSection, type InsureForm } from '@/domain/application/form'
import { behaves, behaviour, control, isIdNumber, type FormModule, type InsureItem } from '@/domain/application/items'
import { hasWrongNumber } from '@/domain/application/textChecks'
import { chooseOccupation, presetOccupation } from '@/domain/application/occupation'
import { insuredIsApplicant } from '@/domain/application/persons'
import { choiceValue } from '@/domain/application/values'
import { copyFirstAccount, copyFromApplicant } from './copies'
import type { useRegions } from '@/components/application/useRegions'

interface Tools {
  regions: ReturnType<typeof useRegions>
  recognition: ReturnType<typeof useRecognition>
  follow: (steps: FormStep[]) => void
}

/** How the agent answers the fields of the form. */
export function useFields(form: InsureForm, { regions, recognition, follow }: Tools) {
  const { readIdCard, readBankCard, chooseCustomer } = recognition
  const enter = (item: InsureItem, text: string) => follow(enterText(form, item, text))
  const pick = (item: InsureItem, position: number) => follow(choose(form, item, position))

  const helps: Record<HelpKind, Help<InsureItem>> = {
    sameAsApplicant: { text: '同投保人', run: (item) => copyFromApplicant(form, item) },
    sameAsFirst: { text: '同首期', run: () => copyFirstAccount(form) },
    idCard: { text: 'camera', run: ({ label }) => readIdCard(label.startsWith('appnt') ? 'appnt' : 'insured') },
    bankCard: { text: 'camera', run: readBankCard },
    longTerm: { text: '长期', run: (item) => follow(enterForLife(form, item)) },
  }

  /** What all kinds of fields have. */
  function commonOf(item: InsureItem) {
    const { insOrganCodeId: insurer } = form.productInfo
    const help = helpOf(item, insurer)
    return {
      title: item.name,
      field: 'defValue' as const,
      shown: shownValue,
      hint: ({ points }: InsureItem) => points,
      note: noteOf(item, insurer),
      required: Boolean(item.isRequired),
      helps: help && [helps[help]],
      isFixed: ({ isDisable }: InsureItem) => isDisable,
    }
  }

  const daysOf = (item: InsureItem) =>
    subjectOf(item) === 'Birthday' ? birthdays(form.productInfo.birthday) : dateLimits(item)

  function lineFor(item: InsureItem): Line<InsureItem> {
    const common = commonOf(item)
    const choice = {
      ...common,
      options: ({ optValues }: InsureItem) => optValues,
      choose: pick,
      // A default may come without its code.
      isChosen: ({ optValues, subValue }: InsureItem, position: number) =>
        subValue === choiceValue(optValues[position]),
    }
    switch (Number(item.dataType)) {
      case control.choice:
      case control.dropDown:
        return { ...choice, kind: 'choice' }
      case control.cards:
        return { ...choice, kind: 'cards' }
      case control.multipleChoice:
        // Several answers at once are shown only.
        return { ...choice, kind: 'choice', isFixed: () => true }
      case control.date:
        return { ...common, kind: 'day', days: daysOf, enter: (item, day) => follow(enterDate(form, item, day)) }
      case control.place: {
        const areas = () => regions.regionsOf(behaves(item, behaviour.bankRegion))
        return { ...common, kind: 'place', areas, choose: choosePlace }
      }
      case control.occupation:
        return {
          ...common,
          kind: 'occupation',
          productId: form.productInfo.id,
          preset: (item) => presetOccupation(form, item),
          choose: (item, occupation) => follow(chooseOccupation(form, item, occupation)),
        }
      default: {
        const capitals = isIdNumber(item)
        const isInvalid = (item: InsureItem) => capitals && hasWrongNumber(form, item)
        return { ...common, keyboard: keyboardOf(item), capitals, isInvalid, enter }
      }
    }
  }

  /** Each is made once, so that its row is redrawn only when its answer changes. */
  const lines = new WeakMap<InsureItem, Line<InsureItem>>()

  function lineOf(item: InsureItem) {
    if (!lines.has(item)) lines.set(item, lineFor(item))
    return lines.get(item)!
  }

  /** What helps to fill in a whole section. */
  function sectionHelp({ moduleName }: FormModule) {
    if (moduleName === '续期缴费信息') return { text: '同首期', run: () => copyFirstAccount(form) }
    if (moduleName === applicantSection) return { text: '选择客户', run: () => chooseCustomer('appnt') }
    if (moduleName !== insuredSection || insuredIsApplicant(form)) return undefined
    return { text: '选择客户', run: () => chooseCustomer('insured') }
  }

  const pageHelp: PageHelp = { homeRegions: () => regions.regionsOf(false), readIdCard, chooseCustomer }

  return { enter, pick, lineOf, sectionHelp, pageHelp }
}
