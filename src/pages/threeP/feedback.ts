import { reactive } from 'vue'
import { usePhotoBatch } from '@/components/photos/usePhotoBatch'
import { fitting } from '@/components/photos/sending'
import { useTyped } from '@/components/underWay'
import { productServer } from '@/config'
import { namedCodes, type Code } from '@/domain/codes'
import { oneAtATime } from '@/domain/timing'
import { isOnTop, navigateBack } from '@/navigator'
import { showSuccess, toast } from '@/prompts'
import type { Page } from '@/page'
import type { Picture } from '@/platform/camera'
import { productService } from '@/services'

export const types = namedCodes('1 产品资料 | 2 保单管理 | 3 计划书 | 4 系统问题 | 5 建议意见')
export const mostPhotos = 9

/** What the agent tells the agency about the app. */
export function useFeedback(page: Page) {
  const feedback = reactive({ type: types[0].code, problemDirections: '' })
  let feedBackId: Code
  const { photos, sending, add, drop, sendAll } = usePhotoBatch(page, {
    address: productServer + '/api/feedback/insertImage',
    field: 'file',
    fields: () => ({ feedBackId: String(feedBackId) }),
    refusal: (number, message) => `上传第${number}张图片错误：${message}`,
  })
  const keep = useTyped(page, () => feedback.problemDirections)

  /** One after the other: drawn, a photo takes 50 MB. */
  async function fitAll(pictures: Picture[]) {
    for (const picture of pictures) {
      let photo: string | undefined
      try {
        photo = await fitting(picture)
        add([photo])
      } catch (error) {
        console.error('photo', error)
        toast('照片处理失败，请重新选择')
      }
      if (photo !== picture.path) URL.revokeObjectURL(picture.path)
    }
  }

  async function remove(photo: string) {
    if (await page.ask({ title: '提示', text: '是否删除此照片？' })) drop(photo)
  }

  /** The photos belong to a text that the service has already. */
  async function send() {
    const reply = await productService(page).form<Code>('/api/feedback/insertFeedBack', { ...feedback })
    feedBackId = reply?.data
    return Boolean(reply) && sendAll()
  }

  async function submit() {
    if (!feedback.problemDirections.trim()) return toast('请输入沟通内容')
    if (!(await page.during(send()))) return
    keep()
    await showSuccess('反馈提交成功。', 1500)
    if (isOnTop(page)) navigateBack()
  }

  return {
    feedback,
    photos,
    sending,
    take: (pictures: Picture[]) => page.during(fitAll(pictures)),
    remove,
    submit: oneAtATime()(submit),
  }
}
