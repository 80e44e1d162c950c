/* An application form that a product has of its own, with somebody in front of it. */
import { expect, vi } from 'vitest'
import type { Line } from '@/components/rows/line'
import { enter } from '@/components/rows/line'
import type { Answers } from '@/domain/productForms/fields'
import { productRule } from '@/domain/productRules'
import type { Product } from '@/domain/trial/product'
import { navigateTo } from '@/navigator'
import { useOwnForm } from '@/pages/product/ownForm'
import { storage } from '@/storage'
import { runPage, settled } from './app'
import { agree, handOver } from './insurePage'

export type OwnForm = Awaited<ReturnType<typeof openForm>>

/** Opens the form of a product as the product's page does; `choose` is what the agent has chosen there. */
export async function openForm(productId: string, query = '', choose?: (product: Product) => void) {
  await handOver(productId)
  if (choose) {
    const product = storage.read<Product>('productInfo1')!
    choose(product)
    storage.write('productInfo1', product)
  }
  vi.mocked(fetch).mockClear()
  navigateTo(`${productRule(productId).application!.page}?id=${productId}${query}`)
  const unit = runPage(useOwnForm)
  await vi.waitFor(() => expect(unit.lines.value).toBeDefined(), { interval: 2 })
  await settled()
  return unit
}

/** Answers rows by their titles: texts and days as they are typed, options by their names. */
export async function answer(lines: Line<Answers>[], entry: Answers, answers: Record<string, string>) {
  for (const [title, text] of Object.entries(answers)) {
    const line = lines.find((line) => line.title === title && (line.isAsked?.(entry) ?? true))
    if (!line) throw new Error(`${title} isn't asked`)
    if (line.kind === 'choice') {
      const position = line.options(entry).findIndex(({ name }) => name === text)
      expect(position, text).not.toBe(-1)
      line.choose(entry, position)
    } else if (line.kind === 'occupation') {
      line.choose(entry, { name: text, nameCode: `一般职业:00,0-${text}:000101,1`, level: '1' })
    } else if (line.kind === 'place') {
      line.choose(entry, [{ name: text, code: '130000' }])
    } else enter(line, entry, text)
  }
  await settled()
}

export const answerApplicant = ({ lines, application }: OwnForm, answers: Record<string, string>) =>
  answer(lines.value!.applicant, application.value!.applicant, answers)

export function answerInsured({ lines, application }: OwnForm, position: number, answers: Record<string, string>) {
  const { first, further } = lines.value!
  return answer(position ? further : first, application.value!.insured[position].answers, answers)
}

export { agree }
