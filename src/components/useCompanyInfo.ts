import { customerSarverIP } from '@/config'
import { sameCode, type Code } from '@/domain/codes'
import { $http, formBody, type Envelope } from '@/http'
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
    async (request) => {
      const address = customerSarverIP + '/company/queryAll'
      const result = await $http.post<Envelope<{ list?: CompanyInfo[] }>>(address, { ...request }, formBody)
      const list = result?.data?.data?.list?.filter(({ dataType }) => sameCode(dataType, kinds[kind]))
      return result && { ...result, data: { ...result.data, data: { list } } }
    },
    { size, onlyFirst: true },
  )
  page.onLoad(() => infos.start())
  return infos
}
