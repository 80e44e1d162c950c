import { computed, reactive, ref, type Ref } from 'vue'
import { useSheet } from '@/components/insure/useSheet'
import type { useTrialPanel } from '@/components/trial/useTrialPanel'
import { useTrial } from '@/components/trial/useTrial'
import { prodSarverIP } from '@/config'
import { sameCode } from '@/domain/codes'
import { insuredIsApplicant, type InsureForm } from '@/domain/insure/form'
import { buildForm, control, isKind, type InsureItem, type ServedItem } from '@/domain/insure/items'
import { choiceValue } from '@/domain/insure/values'
import type { Product } from '@/domain/trial/product'
import { followRenewal, type Renewal } from '@/domain/trial/renewal'
import { $http, type Envelope } from '@/http'
import { tell } from '@/notices'
import type { Page, Query } from '@/page'
import { storage } from '@/storage'
import { noticeAnswers, openingOf, webNoticeAnswers } from './insureInfo/opening'
import { quietly } from './insureInfo/quietly'

export type TrialOperations = ReturnType<typeof useTrialPanel>['operations']

/** The application for a product: who is insured, who pays, who benefits. */
export function useInsureInfo(page: Page, panel: Readonly<Ref<TrialOperations | null>>) {
  const product = reactive<Product>({ id: '' })
  const { computeTip, monthly, trial } = useTrial(page, product, { showFault: tell })
  const form: InsureForm = reactive({
    insureItemList: [],
    productInfo: product,
    insuredId: '',
    reopened: false,
    huoMianType: 0,
    showRiskInfo: false,
    computeTip,
    istrialSuccess: false,
    zyAdopt: true,
    zyStr: '',
    apiHealthNoticeVoList: [],
  })
  const confirming = ref(false)
  const options = useSheet<InsureItem, number>()

  function load(query: Query) {
    storage.remove('appntMobile')
    storage.remove('appntMobileCode')
    const opening = openingOf(query)
    if (!opening) return page.isLoading(false)
    Object.assign(product, opening.product)
    form.reopened = sameCode(query.pageType, 1)
    form.insuredId = opening.insuredId
    form.huoMianType = opening.huoMianType
    form.apiHealthNoticeVoList = noticeAnswers(query)
    if (opening.items) build(opening.items)
    else requestItems()
    trial()
  }

  async function requestItems() {
    const address = prodSarverIP + '/api/insured/selectInsureItem'
    const items = await page.during(quietly($http.post<Envelope<ServedItem[]>>(address, { productId: product.id })))
    if (items) build(items)
  }

  function build(items: ServedItem[]) {
    const { insuredId, reopened } = form
    const { birthday, insOrganCodeId: insurer } = product
    form.insureItemList = buildForm(items, { insuredId, reopened, insurer, birthday })
    confirming.value = Boolean(product.insureConfirm)
  }

  function followRiders(renewal: Renewal, first: boolean) {
    const items = form.insureItemList.flatMap(({ moduleList }) => moduleList)
    form.showRiskInfo = followRenewal(items, renewal, form.showRiskInfo, first && form.reopened)
  }

  function enter(item: InsureItem, text: string) {
    item.subValue = text
  }

  async function open(item: InsureItem) {
    if (isKind(item, control.choice) || isKind(item, control.dropDown)) {
      const position = await options.open(item)
      if (position !== undefined) pick(item, position)
    }
  }

  function pick(item: InsureItem, position: number) {
    const option = item.optValues[position]
    Object.assign(item, { selIndex: position, defValue: option.name, subValue: choiceValue(option) })
  }

  page.onLoad(load)

  return {
    form,
    monthly,
    confirming,
    options,
    insuredIsApplicant: computed(() => insuredIsApplicant(form)),
    canSave: storage.get('healthType') !== '2',
    webNotice: webNoticeAnswers(page.query),
    panel,
    followRiders,
    enter,
    open,
    pick,
  }
}
