import { useTypedList } from '@/components/study/useTypedList'
import { imageSarverIP, prodSarverIP } from '@/config'
import { picturePaths, type Post } from '@/domain/study/post'
import { $http } from '@/http'
import { toast } from '@/prompts'
import type { Page } from '@/page'
import { savePicture } from '@/platform/album'

const service = prodSarverIP + '/api/prodCircleOfFriends'

export const picturesOf = (post: Post) => picturePaths(post).map((path) => imageSarverIP + path)

/** Whether it could be done; why not is only traced. */
const isDone = (work: Promise<void>) =>
  work.then(
    () => true,
    (error) => (console.error('moments', error), false),
  )

export function useMoments(page: Page) {
  const posts = useTypedList<Post>(page, '1', (request) => $http.get(service + '/queryAll', { ...request }), '暂无更多')
  page.bar.title = '朋友圈助手'

  /** Puts a post where the agent needs it to publish it in WeChat: its text on the clipboard, its pictures in the album. */
  async function upLoadFile(post: Post) {
    if (!(await page.ask({ title: '提示', text: '是否获取该朋友圈信息' }))) return
    const done = [await isDone(navigator.clipboard.writeText(post.value ?? ''))]
    const pictures = picturesOf(post)
    for (const picture of pictures) done.push(await isDone(savePicture(picture, picture.split('/').at(-1)!)))
    // It only counts.
    $http.get(`${service}/share?id=${post.id}`).catch(() => {})

    if (done.includes(false))
      return toast(done[0] ? '部分图片保存失败，请检查相册权限' : '文字复制失败，请长按文字复制')
    toast(pictures.length ? '文字已复制，图片已保存到相册' : '文字已复制', { duration: 2500 })
  }

  return { ...posts, upLoadFile }
}
