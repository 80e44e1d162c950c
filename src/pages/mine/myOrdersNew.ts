import { useOrderList } from '@/components/orders/useOrderList'
import { textLine } from '@/components/rows/line'
import { usePagedList } from '@/components/usePagedList'
import { productServer } from '@/config'
import { http, type Envelope } from '@/http'
import { buttonsOf } from '@/insurers/orders'
import type { Page } from '@/page'

interface Insurer {
  insOrganCodeId: string
  insOrganName: string
}

const askInsurers = () => http.post<Envelope<Insurer[]>>(productServer + '/api/product/selectProdName')

/** The orders of all insurers. */
export function useAllOrders(page: Page) {
  const insurers = usePagedList(askInsurers, { rows: (insurers) => insurers })
  const list = useOrderList(page, {
    path: '/api/page/queryPage',
    filter: {
      texts: [
        textLine('投保单号', 'insuredCode'),
        textLine('投保人姓名', 'appntName'),
        textLine('产品名称', 'prodName'),
      ],
      choice: {
        title: '保险公司',
        field: 'insCode',
        options: () =>
          insurers.rows.map(({ insOrganCodeId, insOrganName }) => ({ code: insOrganCodeId, name: insOrganName })),
      },
    },
    // Who only looks up something for the sale under way begins no other one from here.
    buttonsOf: page.query.looks ? () => [] : buttonsOf,
  })

  page.onLoad(() => insurers.start())
  page.onBarButton(() => {
    list.showFilter.value = true
    insurers.retry()
  })
  return { list, insurers }
}
