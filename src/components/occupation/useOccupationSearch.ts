import { onScopeDispose, ref, shallowRef } from 'vue'
import { sameCode } from '@/domain/codes'
import { foundOccupations, type OccupationEntry } from '@/domain/occupations'
import { succeeded } from '@/http'
import { toast } from '@/prompts'
import type { Page } from '@/page'
import { requestOccupations } from './useOccupationPicker'

/** Searches a product's occupations by name. What arrives after a newer search, or after the end, is dropped. */
export function useOccupationSearch(page: Page, productId: string, noneFound = '暂无相关数据!', classes?: string) {
  const text = ref('')
  const found = shallowRef<OccupationEntry[]>([])
  let latest = 0
  onScopeDispose(() => latest++)

  async function search() {
    const current = ++latest
    found.value = []
    const reply = await page.during(succeeded(ask(productId, text.value, classes)))
    if (!reply || current !== latest) return
    found.value = foundOccupations(reply.data ?? [])
    if (!found.value.length) toast(noneFound)
  }

  return { text, found, search }
}

/** The agent isn't told of a refusal: it leaves the list empty. */
async function ask(productId: string, name: string, classes?: string) {
  const result = await requestOccupations(productId, name, classes)
  if (sameCode(result?.data.code, 200)) return result
  console.error('occupations', result?.data)
}
