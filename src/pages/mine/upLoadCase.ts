import { ref } from 'vue'
import { prodSarverIP } from '@/config'
import { sameCode } from '@/domain/codes'
import { RequestFailure, upload } from '@/http'
import { isOnTop, navigateBack } from '@/navigator'
import { showNotice } from '@/notices'
import type { Page } from '@/page'

export const mostPhotos = 20
const noticeTime = 2000

/** Photos of the customer's medical records, sent one after the other as they were taken. */
export function useCasePhotos(page: Page) {
  const photos = ref<string[]>([])
  /** The number of the photo that is on its way; 0: none is. */
  const sending = ref(0)
  let closed = false

  const add = (taken: string[]) => photos.value.push(...taken)

  async function agrees(title: string, text: string) {
    const answer = await page.ask({ title, text })
    if (!answer) showNotice('已取消', { duration: noticeTime })
    return answer
  }

  async function remove(photo: string) {
    if (!(await agrees('删除', '是否删除当前图片'))) return
    photos.value = photos.value.filter((other) => other !== photo)
    URL.revokeObjectURL(photo)
  }

  /** Gives why the service doesn't have the photo now. */
  async function send(path: string, number: number) {
    const fields = {
      clientDataType: String(1000 + number),
      insuredId: page.query.insuredId ?? '',
      type: number === photos.value.length ? '1' : '0',
    }
    const failure = `上传第${number}张图片失败`
    try {
      const { data } = await upload(prodSarverIP + '/api/client/uploadCase', { field: 'files', path }, fields)
      if (sameCode(data.code, 200)) return
      return data.message ? `上传第${number}张图片错误为:${data.message}` : failure
    } catch (error) {
      // Without a reply, or without the photo: it may have gone from the phone meanwhile.
      if (!(error instanceof RequestFailure)) console.error('photo', error)
      return failure
    }
  }

  /** Up to the first that isn't taken. True when the service has them all. */
  async function sendAll() {
    for (const [position, photo] of photos.value.entries()) {
      sending.value = position + 1
      const fault = await send(photo, sending.value)
      if (closed) return false
      if (fault) {
        showNotice(fault, { duration: noticeTime })
        return false
      }
    }
    return true
  }

  async function submit() {
    if (!(await agrees('提交', '是否提交照片'))) return
    const areSent = await page.during(sendAll()).finally(() => (sending.value = 0))
    if (!areSent) return
    await page.tell('上传成功，返回列表页。', '上传')
    if (isOnTop(page)) navigateBack()
  }

  async function askToLeave() {
    const text = '照片正在上传。现在离开，所有照片需要重新上传。'
    const leaves = await page.ask({ text, buttons: ['继续上传', '离开'] })
    if (leaves && sending.value) navigateBack()
  }

  page.onReady(page.uncover)
  page.onBackPress(() => {
    if (sending.value) askToLeave()
    return sending.value > 0
  })
  page.onUnload(() => {
    closed = true
    photos.value.forEach(URL.revokeObjectURL)
  })

  return { photos, sending, add, remove, submit }
}
