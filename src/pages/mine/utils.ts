import { useCompanyInfo } from '@/components/useCompanyInfo'
import type { Page } from '@/page'
import { carService } from '@/services'

interface CheckCode {
  title: string
  path: string
  /** What the service answers holds the code. */
  read: (data: any) => string | undefined // eslint-disable-line @typescript-eslint/no-explicit-any
}

/** Car insurers want the code on the photos by which a car is inspected. */
export const checkCodes: CheckCode[] = [
  { title: '燕赵验车码', path: '/yzChannel/searchCarCheck', read: (data) => data?.checkcarno },
  { title: '珠峰验车码', path: '/zhufeng/pinNumber', read: (data) => data },
]

export function useTools(page: Page) {
  const phones = useCompanyInfo(page, 'phone')
  page.onShow(phones.retry)

  /** Of two numbers with one name the later one holds. */
  const phoneOf = (name: string) => phones.rows.findLast(({ dataKey }) => dataKey === name)?.dataValue

  async function showCheckCode({ title, path, read }: CheckCode) {
    const reply = await carService(page).get(path)
    if (reply) await page.tell(read(reply.data) ?? '', title)
  }

  return { phones, phoneOf, showCheckCode }
}
