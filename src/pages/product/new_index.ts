import { ref, shallowReactive, shallowRef } from 'vue'
import { useProductList } from '@/components/catalogue/useProductList'
import { useProductRouting } from '@/components/catalogue/useProductRouting'
import { prodSarverIP } from '@/config'
import { $http, succeeded } from '@/http'
import type { Page } from '@/page'

export const productTypes = [
  { label: '全部', modeType: '' },
  { label: '最新', modeType: 'X' },
  { label: '最热', modeType: 'R' },
  { label: '重疾', modeType: '1' },
  { label: '寿险', modeType: '7' },
  { label: '意外', modeType: '2' },
  { label: '医疗', modeType: '3' },
  { label: '年金', modeType: '4' },
  { label: '其他', modeType: '8' },
]

export const productKinds = [
  { label: '全部', prodSort: '' },
  { label: '个险', prodSort: '2' },
  { label: '非车', prodSort: '1' },
  { label: '渠道', prodSort: '3' },
]

interface Insurer {
  insOrganCodeId: string
  insOrganName: string
}
const allInsurers: Insurer = { insOrganCodeId: '', insOrganName: '全部公司' }

export function useCatalogue(page: Page) {
  const { popup, lifeInsurance } = useProductRouting()
  const { rows: listData, start, clear } = useProductList()
  const chosen = shallowReactive({ type: productTypes[0], kind: productKinds[0], insurer: allInsurers })
  const insurers = shallowRef<Insurer[]>([])
  const showInsurers = ref(false)

  function queryList() {
    const { modeType } = chosen.type
    const { prodSort } = chosen.kind
    const { insOrganCodeId } = chosen.insurer
    clear()
    return page.during(start({ modeType, insOrganCodeId, prodSort }))
  }

  function choose(choice: Partial<typeof chosen>) {
    showInsurers.value = false
    Object.assign(chosen, choice)
    return queryList()
  }

  /** Without the list the products of all insurers are shown: no need to trouble the agent. */
  async function queryInsurers() {
    const asked = $http.post(prodSarverIP + '/api/product/selectProdName')
    const reply = await succeeded<Insurer[]>(asked.catch((failure) => console.warn('insurers', failure)))
    if (reply) insurers.value = [allInsurers, ...(reply.data ?? [])]
  }

  page.onLoad(queryInsurers)
  page.onReady(queryList)

  return { chosen, insurers, showInsurers, listData, popup, choose, lifeInsurance }
}
