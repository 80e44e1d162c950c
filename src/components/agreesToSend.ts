import type { Page } from '@/page'
import { toast, type Question } from '@/prompts'

/** The last question before something goes out for good. */
export async function agreesToSend(page: Page, question: Partial<Question> = {}) {
  const agreed = await page.ask({
    title: '信息',
    text: '请确认信息是否正确',
    buttons: ['取消', '确认'],
    ...question,
  })
  if (!agreed) toast('已取消')
  return agreed
}
