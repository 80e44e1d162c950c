import { computed, reactive, ref, type Ref } from 'vue'
import { useAgreements } from '@/components/application/useAgreements'
import { useRecognition } from '@/components/application/useRecognition'
import type { useTrialPanel } from '@/components/trial/useTrialPanel'
import { sameCode, type Code } from '@/domain/codes'
import { lockToIdNumbers, offerBanks } from '@/domain/application/choices'
import { empty, type FormStep } from '@/domain/application/edit'
import { emptyForm, fieldOf, valueOf } from '@/domain/application/form'
import { buildForm, type FormModule, type ItemOption, type ServedItem } from '@/domain/application/items'
import { matchOccupation } from '@/domain/application/occupation'
import { insuredIsApplicant } from '@/domain/application/persons'
import { followPersons } from '@/domain/application/recompute'
import { fillPresets, isShown } from '@/domain/application/shown'
import { followSocialSecurity } from '@/domain/application/socialSecurity'
import { codeOf } from '@/domain/application/values'
import { isTaken, ridersOf } from '@/domain/trial/panel'
import type { Product } from '@/domain/trial/product'
import { coversApplicant, isWaiver } from '@/domain/trial/riders'
import { insurerRule } from '@/insurers'
import { currentSale } from '@/handover'
import { toast } from '@/prompts'
import type { Page, Query } from '@/page'
import { hideBoard } from '@/platform/keyboard'
import { productService } from '@/services'
import { noticeAnswers, openingOf, presetBirthday, webNoticeAnswers } from './insureInfo/opening'
import { useFields } from './insureInfo/useFields'
import { useKept } from './insureInfo/useKept'
import { usePremium } from './insureInfo/usePremium'
import { useRegions } from '@/components/application/useRegions'
import { useWaysOut } from './insureInfo/useWaysOut'

type TrialOperations = ReturnType<typeof useTrialPanel>['operations']

/** The application for a product: who is insured, who pays, who benefits. */
export function useInsureInfo(page: Page, panel: Readonly<Ref<TrialOperations | null>>) {
  /** The trial panel changes the same product. */
  const form = reactive(emptyForm())
  const product = form.productInfo
  const sale = currentSale()
  const service = productService(page)

  const premium = usePremium(page, form, follow)
  const agreements = useAgreements(() => product)
  const recognition = useRecognition(page, form, followCard)
  const regions = useRegions(page, product)
  const fields = useFields(form, { regions, recognition, follow })
  const { keep, countRiskChange } = useKept(page, form)
  const submission = useWaysOut(page, {
    form,
    agreements,
    webNotice: webNoticeAnswers(page.query),
    settled: premium.settled,
    told: () => told,
    keep,
  })
  /** The agent has yet to read what this product asks to be read before its form. */
  const confirming = ref(false)
  /** The service hasn't told what the form asks. */
  const failed = ref(false)
  let savedItems: ServedItem[] | undefined
  const droppedWaiver = ref<string>()
  /** How often the agent was told something about their entries. */
  let told = 0

  function follow(steps: FormStep[]) {
    for (const step of steps) take(step)
    fillPresets(form)
  }

  function take(step: FormStep) {
    switch (step[0]) {
      case 'toast':
        told++
        return toast(step[1])
      case 'dialog':
        told++
        return page.tell(step[1]).then(() => step[2] && empty(step[2]))
      case 'recompute':
        return step[1] ? follow(matchOccupation(form)) : premium.recompute()
      case 'socialSecurity':
        return panel.value?.changeIsInsure(step[1])
      case 'banks':
        return loadBanks(step[1])
    }
  }

  function load(query: Query) {
    sale.appntMobile.remove()
    sale.appntMobileCode.remove()
    const opening = openingOf(query)
    if (!opening) return

    Object.assign(product, opening.product)
    form.reopened = sameCode(query.pageType, 1)
    form.insuredId = opening.insuredId
    form.apiHealthNoticeVoList = noticeAnswers(query)
    savedItems = opening.items
    droppedWaiver.value = opening.droppedWaiver
    begin()
    agreements.load()
    regions.load()
  }

  async function begin() {
    failed.value = false
    const items = await loadItems()
    failed.value = !items?.length
    if (items?.length) build(items)
  }

  /** A saved application has them, but doesn't tell whom its product is for, on which the riders depend. */
  async function loadItems() {
    const body = { productId: product.id }
    if (!savedItems) return (await service.post<ServedItem[]>('/api/insured/selectInsureItem', body))?.data
    const detail = (await service.form<Product>('/api/product/productDetailsInit', body))?.data
    product.prodSort = detail?.prodSort
    return detail && savedItems
  }

  function build(items: ServedItem[]) {
    const { insOrganCodeId: insurer } = product
    form.insureItemList = buildForm(items, { insuredId: form.insuredId, insurer })
    if (form.reopened) lockToIdNumbers(form)
    else presetBirthday(form)
    fillPresets(form)
    confirming.value = Boolean(product.insureConfirm)
    premium.recompute()
    const isPayTypeChosen = fieldOf(form, 'payType')?.selIndex !== undefined
    keep()
    if (isPayTypeChosen && insurerRule(insurer).banksByPayType) {
      loadBanks(codeOf(valueOf(form, 'payType')), true).then(keep)
    }
  }

  async function loadBanks(payType: string, isSaved = false) {
    const reply = await service.get<ItemOption[]>(`/lian/bankList/${payType}`)
    const isCurrent = payType === codeOf(valueOf(form, 'payType'))
    if (reply?.data && isCurrent) offerBanks(form, reply.data, isSaved)
  }

  function followCard() {
    lockToIdNumbers(form)
    follow(followPersons(form))
  }

  /** What the trial panel has to say. */
  const panelEvents = {
    trial(_changed?: Code, riderClass?: boolean) {
      countRiskChange()
      follow(followPersons(form, undefined, riderClass))
    },
    socialSecurity: (position: number) => followSocialSecurity(form, position),
  }

  /** The name of the dropped waiver, while it can be chosen again. */
  const waiverToChoose = computed(() => {
    const waivers = ridersOf(product).filter(isWaiver)
    if (waivers.some(isTaken)) return
    const dropped = waivers.find(({ riskId }) => riskId === droppedWaiver.value)
    return dropped && !(coversApplicant(dropped) && insuredIsApplicant(form)) ? dropped.riskName : undefined
  })

  const shownItems = ({ moduleList }: FormModule) => moduleList.filter((item) => isShown(form, item))

  function toggle(section: FormModule) {
    hideBoard()
    section.showInfo = !section.showInfo
  }

  page.onLoad(load)

  return {
    form,
    confirming,
    failed,
    begin,
    premium,
    agreements,
    recognition,
    fields,
    submission,
    panelEvents,
    waiverToChoose,
    shownItems,
    toggle,
    insuredIsApplicant: computed(() => insuredIsApplicant(form)),
    /** The answers of a web notice can't be kept. */
    canSave: sale.healthType.read() !== '2',
  }
}
