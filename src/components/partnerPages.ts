import { appImgRBUrl, autoSarverIP, prodSarverIP } from '@/config'
import { sameCode } from '@/domain/codes'
import { $http, formBody, succeeded } from '@/http'
import { toast } from '@/prompts'
import type { Page } from '@/page'
import { userInfo, withToken } from '@/session'
import { storage } from '@/storage'
import { openWeb } from '@/web'

/** Opens a page of the health card, whose address the service makes for the agent. */
export async function openHealthCard(path: string) {
  const reply = await succeeded<string>($http.get(prodSarverIP + '/api/jianyi/jumpUrl', { path }))
  if (reply) openWeb(reply.data)
}

/** The agent's health cards. */
export function jumpUrl(page: Page) {
  return page.during(openHealthCard('/health-card/card-list'))
}

/** The agency's own web app, inside the tabs' container. */
export function goXB() {
  const address = withToken(`${appImgRBUrl}/xbApph5/index.html`)
  openWeb(`${address}&agentCode=${userInfo().agentCode}#/`, '/pages/product/webToTab')
}

/** The insurer's own application page of a product. */
export async function queryXMTBUrl(page: Page, prodCode: string) {
  const asked = $http.post(prodSarverIP + '/api/insured/getXinMeiUrl', { prodCode }, formBody)
  const reply = await page.during(succeeded<string>(asked))
  if (reply) openWeb(reply.data)
}

/** The car platform's web pages, if the agent may order there. */
export async function gotoShieH5Page() {
  const asked = $http.get<string | number>(autoSarverIP + '/shie/h5/isOpen')
  const result = await asked.catch(() => ({ data: '' }))
  if (!result) return
  if (!sameCode(result.data, 1)) return toast('尚未开通车险H5下单功能')

  const token = storage.get('shieToken')
  if (!token) return toast('当前用户尚未开通车险H5页面下单权限，请联系管理员')

  const address = storage.get('shieUrl')
  if (!address) return toast('没有维护车险H5页面，请联系管理员')

  openWeb(withToken(address, 'token', token))
}
