import { reactive, ref } from 'vue'
import { openGiftRecord } from '@/components/partnerPages'
import { aboutUrl, carCollection, privacyUrl, userAgreementUrl } from '@/config'
import { navigateTo } from '@/navigator'
import { toast } from '@/prompts'
import type { Page } from '@/page'
import { userInfo, withToken } from '@/session'
import { storage } from '@/storage'
import { openWeb } from '@/web'

/** The menu. Glyphs are those of the app's icon font; an action gets the page. */
export const groups = [
  {
    title: '订单管理',
    entries: [
      { text: '寿险保单', glyph: '\ue624', action: toPage('/pages/mine/myOrdersNew') },
      { text: '寿险问题件', glyph: '\ue64d', action: toPage('/pages/mine/odersListNew') },
      { text: '车险保单', glyph: '\ue609', action: toPage('/pages/shie/order/order') },
    ],
  },
  {
    title: '运营管理',
    entries: [
      { text: '保单管理', glyph: '\ue6ba', action: toPage('/pages/threeP/policy/list') },
      { text: '续期管理', glyph: '\ue617', action: toPage('/pages/threeP/renewal/list') },
      { text: '需求分析', glyph: '\ue658', action: toPage('/pages/threeP/customer/homeAnalysis') },
      { text: '团队管理', glyph: '\ue608', action: toPage('/pages/mine/team') },
      { text: '工作计划', glyph: '\ue610', action: toPage('/pages/mine/workPlan') },
      { text: '工具', glyph: '\ue627', action: toPage('/pages/mine/utils') },
      { text: '学习', glyph: '\ue640', action: toPage('/pages/threeP/study/index') },
      { text: '朋友圈助手', glyph: '\ue6c5', action: toPage('/pages/threeP/study/friendHelper') },
      { text: '车辆收集', glyph: '\ue647', action: collectVehicles },
      { text: '转赠记录', glyph: '\ue64f', action: openGiftRecord },
    ],
  },
  {
    title: '车险直投',
    entries: [
      { text: '直投报价', glyph: '\ue609', action: toPage('/pages/index/index') },
      { text: '报价记录', glyph: '\ue610', action: toPage('/pages/mine/policyHistory') },
      { text: '出单记录', glyph: '\ue6ba', action: toPage('/pages/mine/single_list') },
      { text: '车险客户', glyph: '\ue608', action: toPage('/pages/customer_list/index?tab=0') },
    ],
  },
]

export const list = [
  { text: '问题反馈', glyph: '\ue682', action: toPage('/pages/threeP/feedback') },
  { text: '关于Norvane', glyph: '\ue619', action: toSite(aboutUrl) },
  { text: '服务协议', glyph: '\ue619', action: toSite(userAgreementUrl) },
  { text: '隐私政策', glyph: '\ue619', action: toSite(privacyUrl) },
]

function toPage(route: string) {
  return () => navigateTo(route)
}

function toSite(address: string) {
  return () => (address ? openWeb(address) : toast('该页面地址尚未配置'))
}

function collectVehicles() {
  openWeb(withToken(carCollection))
}

export function useMine(page: Page) {
  const agent = reactive(userInfo())
  const version = ref('')

  page.onLoad(() => {
    version.value = storage.get('version') || '1.0.0'
  })
  page.onShow(() => {
    Object.assign(agent, userInfo())
  })
  return { agent, version }
}
