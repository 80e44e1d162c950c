import { customerServer } from '@/config'
import { sameCode, type Code } from '@/domain/codes'
import { formBody, http } from '@/http'
import type { Page } from '@/page'
import { usePagedList } from './usePagedList'

/** A text that the agency keeps up for its agents: a phone number by its name, about the agency, or an answer. */
interface CompanyInfo {
  id: string | number
  dataType: Code
  dataKey?: string
  dataValue?: string
}

const kinds = { phone: '1', about: '2', question: '3' }

/** The texts of one kind. The service gives all kinds together, `size` of them at most. */
export function useCompanyInfo(page: Page, kind: keyof typeof kinds, size = 10) {
  const infos = usePagedList<CompanyInfo>(
    (request) => http.post(customerServer + '/company/queryAll', { ...request }, formBody),
    {
      size,
      onlyFirst: true,
      rows: ({ list = [] }) => list.filter(({ dataType }) => sameCode(dataType, kinds[kind])),
    },
  )
  page.onLoad(() => infos.start())
  return infos
}
