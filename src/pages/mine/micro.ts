import { askProfile, pictureAt, sendPicture } from '@/components/agent/profile'
import { usePagedList } from '@/components/usePagedList'
import type { AgentProfile } from '@/domain/agentProfile'
import { oneAtATime } from '@/domain/timing'
import { isOnTop } from '@/navigator'
import { toast } from '@/prompts'
import type { Page } from '@/page'
import { productService } from '@/services'
import { agreesToShare, cardOf, shareHomepage, type ServedCard } from '@/sharing'

export const certificatesOf = ({ appAgentImgs }: AgentProfile) =>
  (appAgentImgs ?? []).map(({ id, imgPath, imgName }) => ({
    id,
    address: pictureAt(imgPath)!,
    name: imgName || '证书',
  }))

export function useHomepage(page: Page) {
  /** Nothing is shared while a photo is on its way. */
  const once = oneAtATime()
  const profile = usePagedList(askProfile, { rows: (profile) => [profile] })
  // One that failed is asked again by the list.
  page.onShow(() => profile.state !== 'failed' && profile.start())

  const add = ([photo]: string[]) =>
    once(async () => {
      if (await sendPicture(page, photo, 'certificate')) await profile.start()
    })()

  async function remove(address: string) {
    const [agent] = profile.rows
    const id = certificatesOf(agent).find((certificate) => certificate.address === address)?.id
    if (!(await page.ask({ title: '删除', text: '是否删除当前图片' }))) return toast('已取消', { duration: 2000 })
    const reply = await productService(page).form('/api/agent/deleteAgentImg', { id })
    // Without a reply it may be gone all the same.
    if (!reply) return profile.start()
    profile.change(() => true, { appAgentImgs: agent.appAgentImgs?.filter((certificate) => certificate.id !== id) })
  }

  async function share() {
    if (!(await agreesToShare())) return
    const reply = await productService(page).post<ServedCard | null>('/api/agent/getInsuredShare')
    if (!reply || !isOnTop(page)) return
    await shareHomepage(page, cardOf(reply.data))
  }
  page.onBarButton(once(share))

  return { profile, add, remove }
}
