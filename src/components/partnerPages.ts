import { agencyOrigin, carServer } from '@/config'
import { sameCode } from '@/domain/codes'
import { carSettings, carToken } from '@/handover'
import { http, type Envelope } from '@/http'
import { isOnTop } from '@/navigator'
import { toast } from '@/prompts'
import type { Page } from '@/page'
import { userInfo, withToken } from '@/session'
import { productService } from '@/services'
import { openWeb } from '@/web'

/** Opens a page whose address the service makes for the agent. */
async function openServed(page: Page, asked: Promise<Envelope<string | null> | undefined>) {
  const reply = await asked
  if (!reply || !isOnTop(page)) return
  if (reply.data) openWeb(reply.data)
  else toast('没有取到网页地址，请稍后再试')
}

const openCardPage = (page: Page, path: string) =>
  openServed(page, productService(page).get('/api/jianyi/jumpUrl', { path }))

/** The health cards that were given away. */
export const openGiftRecord = (page: Page) => openCardPage(page, '/health-card/gift-record')

/* Nothing in the app leads to the following ones yet. */

/** The agent's health cards. */
export const openHealthCards = (page: Page) => openCardPage(page, '/health-card/card-list')

/** The agency's own web app, inside the tabs' container. */
export function openAgencyApp() {
  const address = withToken(`${agencyOrigin}/xbApph5/index.html`)
  openWeb(`${address}&agentCode=${userInfo().agentCode}#/`, '/pages/product/webToTab')
}

/** The insurer's own application page of a product. */
export const openInsurersForm = (page: Page, prodCode: string) =>
  openServed(page, productService(page).form('/api/insured/getXinMeiUrl', { prodCode }))

/** The car platform's web pages, if the agent may order there. */
export async function openCarPlatform() {
  const asked = http.get<string | number>(carServer + '/shie/h5/isOpen')
  const result = await asked.catch(() => ({ data: '' }))
  if (!result) return
  if (!sameCode(result.data, 1)) return toast('尚未开通车险H5下单功能')

  const token = carToken.read()
  if (!token) return toast('当前用户尚未开通车险H5页面下单权限，请联系管理员')

  const address = carSettings.address.read()
  if (!address) return toast('没有维护车险H5页面，请联系管理员')

  openWeb(withToken(address, 'token', token))
}
