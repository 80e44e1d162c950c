import { reactive, ref } from 'vue'
import { leadTo } from '@/components/leadTo'
import { underNotice } from '@/components/underNotice'
import { useTyped } from '@/components/underWay'
import { personsOf } from '@/domain/application/persons'
import { pause } from '@/domain/timing'
import { currentSale } from '@/handover'
import { respondentsOf } from '@/insurers/8091/notice/answers'
import { closingFault } from '@/insurers/8091/notice/checks'
import type { Question } from '@/insurers/8091/notice/questions'
import { dualNotice } from '@/insurers/8091/notice/record'
import { navigateTo } from '@/navigator'
import { toast } from '@/prompts'
import type { Page } from '@/page'
import { hideBoard } from '@/platform/keyboard'

/** The row of a question on screen. */
export const rowId = (page: Page, { number }: Question) => `question-${page.id}-${number}`

/** The health notice that applicant and insured fill in side by side. */
export function useDualNotice(page: Page) {
  const sale = currentSale()
  const application = sale.insureInfoData.read()
  const respondents = reactive(application ? respondentsOf(personsOf(application)) : [])
  /** Newest first. */
  const photos = ref<string[]>([])
  useTyped(page, () => [respondents, photos.value.length])

  function add(taken: string[]) {
    photos.value = [...taken.toReversed(), ...photos.value]
  }

  async function remove(photo: string) {
    await underNotice('努力加载中...', pause(2000))
    await pause(500)
    photos.value = photos.value.filter((other) => other !== photo)
  }

  function close(kind: 'some' | 'none') {
    hideBoard()
    const fault = closingFault(kind, respondents, photos.value)
    if (fault) {
      toast(fault.text)
      if (fault.at) leadTo(document.getElementById(rowId(page, fault.at)))
      return
    }
    sale.form.write(dualNotice(respondents, photos.value))
    navigateTo('/pages/mine/la_uploadFiles')
  }

  return { respondents, photos, add, remove, close }
}
