import { toast } from '@/prompts'

/** Puts a text where the agent can paste it from, and says so. */
export async function copyText(text: string, notice = '复制成功') {
  try {
    await navigator.clipboard.writeText(text)
    toast(notice)
  } catch (error) {
    console.error('clipboard', error)
    toast('复制失败，请长按文字复制')
  }
}
