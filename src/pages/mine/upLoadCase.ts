import { usePhotoBatch } from '@/components/photos/usePhotoBatch'
import { productServer } from '@/config'
import { isOnTop, navigateBack } from '@/navigator'
import { toast } from '@/prompts'
import type { Page } from '@/page'

export const mostPhotos = 20

/** Photos of the customer's medical records. They go as they were taken: small print has to stay legible. */
export function useCasePhotos(page: Page) {
  const { photos, sending, add, drop, sendAll } = usePhotoBatch(page, {
    address: productServer + '/api/client/uploadCase',
    field: 'files',
    fields: (number) => ({
      clientDataType: String(1000 + number),
      insuredId: page.query.insuredId ?? '',
      type: number === photos.value.length ? '1' : '0',
    }),
    refusal: (number, message) => `上传第${number}张图片错误为:${message}`,
  })

  async function agrees(title: string, text: string) {
    const answer = await page.ask({ title, text })
    if (!answer) toast('已取消', { duration: 2000 })
    return answer
  }

  async function remove(photo: string) {
    if (await agrees('删除', '是否删除当前图片')) drop(photo)
  }

  async function submit() {
    if (!(await agrees('提交', '是否提交照片'))) return
    if (!(await page.during(sendAll()))) return
    await page.tell('上传成功，返回列表页。', '上传')
    if (isOnTop(page)) navigateBack()
  }

  return { photos, sending, add, remove, submit }
}
