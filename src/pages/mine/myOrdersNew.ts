import { useOrderList } from '@/components/orders/useOrderList'
import { usePagedList } from '@/components/usePagedList'
import { prodSarverIP } from '@/config'
import { $http, type Envelope } from '@/http'
import { buttonsOf } from '@/insurers/orders'
import type { Page } from '@/page'

interface Insurer {
  insOrganCodeId: string
  insOrganName: string
}

const askInsurers = () => $http.post<Envelope<Insurer[]>>(prodSarverIP + '/api/product/selectProdName')

/** The orders of all insurers. */
export function useMyOrdersNew(page: Page) {
  const insurers = usePagedList(askInsurers, { rows: (insurers) => insurers })
  const list = useOrderList(page, {
    path: '/api/page/queryPage',
    filter: {
      texts: [
        { title: '投保单号', field: 'insuredCode', hint: '请输入投保单号' },
        { title: '投保人姓名', field: 'appntName', hint: '请输入投保人姓名' },
        { title: '产品名称', field: 'prodName', hint: '请输入产品名称' },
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
