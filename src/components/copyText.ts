import { toast } from '@/prompts'

/** Puts a text where the agent can paste it from. */
export async function copyText(text: string) {
  try {
    await navigator.clipboard.writeText(text)
    toast('复制成功')
  } catch (error) {
    console.error('clipboard', error)
    toast('复制失败，请长按文字复制')
  }
}
