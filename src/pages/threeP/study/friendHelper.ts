import { useTypedList } from '@/components/study/useTypedList'
import { productServer, serviceRoot } from '@/config'
import { picturePaths, type Post } from '@/domain/study/post'
import { http } from '@/http'
import { toast } from '@/prompts'
import type { Page } from '@/page'
import { savePicture } from '@/platform/album'

const service = productServer + '/api/prodCircleOfFriends'

export const picturesOf = (post: Post) => picturePaths(post).map((path) => serviceRoot + path)

/** Whether it could be done; why not is only traced. */
const isDone = (work: Promise<void>) =>
  work.then(
    () => true,
    (error) => (console.error('moments', error), false),
  )

/** Whether all of them have come into the phone's album. */
async function saveAll(pictures: string[]) {
  const saved = []
  for (const picture of pictures) saved.push(await isDone(savePicture(picture, picture.split('/').at(-1)!)))
  return !saved.includes(false)
}

export function useMoments(page: Page) {
  const posts = useTypedList<Post>(page, '1', (request) => http.get(service + '/queryAll', { ...request }), '暂无更多')
  page.bar.title = '朋友圈助手'

  /** Puts a post where the agent needs it to publish it in WeChat: its text on the clipboard, its pictures in the album. */
  async function prepare(post: Post) {
    if (!(await page.ask({ title: '提示', text: '是否获取该朋友圈信息' }))) return
    const isCopied = await isDone(navigator.clipboard.writeText(post.value ?? ''))
    const pictures = picturesOf(post)
    const areSaved = await page.during(saveAll(pictures))
    // It only counts.
    http.get(`${service}/share?id=${post.id}`).catch(() => {})

    if (!isCopied) return toast('文字复制失败，请长按文字复制')
    if (!areSaved) return toast('部分图片保存失败，请检查相册权限')
    toast(pictures.length ? '文字已复制，图片已保存到相册' : '文字已复制', { duration: 2500 })
  }

  return { ...posts, prepare }
}
