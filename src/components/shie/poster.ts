import { underNotice } from '@/components/underNotice'
import type { Page } from '@/page'
import { savePicture } from '@/platform/album'
import { photograph } from '@/platform/picture'
import { toast } from '@/prompts'

/** A part of the page as a picture. The agent is told when it can't be had. */
export async function drawPoster(poster: HTMLElement, waiting: string) {
  try {
    return await underNotice(waiting, photograph(poster))
  } catch (error) {
    console.error('poster', error)
    toast('图片生成失败，请重试')
  }
}

/** Puts a part of the page into the photo album, as a picture of that name. */
export async function savePoster(page: Page, poster: HTMLElement, name: string, waiting: string) {
  const picture = await drawPoster(poster, waiting)
  if (!picture) return
  try {
    await savePicture(picture, `${name}.png`)
    await page.tell('保存成功，请到相册查看')
  } catch (error) {
    console.error('album', error)
    toast('保存失败')
  }
}
