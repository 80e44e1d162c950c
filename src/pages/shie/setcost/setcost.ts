import { computed, reactive, ref, shallowRef } from 'vue'
import type { Way } from '@/components/SharePanel.vue'
import { carServer } from '@/config'
import { sameCode, type Code } from '@/domain/codes'
import { readJson, writeJson } from '@/domain/json'
import { pointsOf, totalPoints, type Basis, type Commission, type QuotedOrder } from '@/domain/shie/commission'
import { http, type Envelope } from '@/http'
import { redirectTo } from '@/navigator'
import type { Page } from '@/page'

/** What the agency pays for an order, in percent of its premiums. */
interface AgencyRates {
  settleCIRate?: Code
  settleBIRate?: Code
}

/** What the agent earns with an order, and could leave to the customer. */
export function useCommission(page: Page) {
  const order = readJson(page.query.insureList) as QuotedOrder
  const commission = reactive<Commission>({
    order,
    rates: { ciPremium: '', biPremium: '', carshipTax: '', fcPremium: '' },
    reward: '',
  })
  const basis = ref<Basis>('net')
  /** What was reckoned last, and from what. */
  const reckoned = shallowRef({ points: pointsOf(commission, 'net'), from: '' })
  const entered = () => writeJson([commission.rates, commission.reward])
  const isOutdated = computed(() => reckoned.value.from !== entered())
  const total = computed(() => totalPoints(reckoned.value.points))

  function reckon(wanted = basis.value) {
    basis.value = wanted
    reckoned.value = { points: pointsOf(commission, wanted), from: entered() }
  }

  async function loadRates() {
    const address = `${carServer}/shie/api/rateInfo/${encodeURIComponent(String(order.orderId))}`
    const call = http.get<Envelope<AgencyRates | null>>(address).catch(() => undefined)
    const { code, data } = (await page.during(call))?.data ?? {}
    const { settleCIRate, settleBIRate } = (sameCode(code, 200) && data) || {}
    Object.assign(commission.rates, { ciPremium: settleCIRate ?? '', biPremium: settleBIRate ?? '' })
    reckon()
    if (!Number(settleCIRate) && !Number(settleBIRate)) await page.tell('获取政策失败，请联系内勤咨询', '提示')
  }

  const shareAs = (route: string) => redirectTo(route, { setcostList: writeJson(commission) })
  const ways: Way[] = [
    { text: '复制文字', icon: 'copy', run: () => shareAs('/pages/shie/sharetext/sharetext') },
    { text: '分享图片', icon: 'share', run: () => shareAs('/pages/shie/shareimg/shareimg') },
  ]

  page.bar.title = '积分计算'
  reckon()
  page.onLoad(() => void loadRates())
  return { commission, basis, reckon, reckoned, total, isOutdated, ways }
}
