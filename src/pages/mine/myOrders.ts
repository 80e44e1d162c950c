import { useOrderList } from '@/components/orders/useOrderList'
import type { Page } from '@/page'
import { channelList } from '@/components/orders/channels'
import { textLine } from '@/components/rows/line'

/** The orders of one insurer. */
export function useInsurersOrders(page: Page) {
  const { type, status } = page.query
  const { filter: options, ...channel } = channelList(type, status)
  const list = useOrderList(page, {
    ...channel,
    filter: options && {
      texts: [textLine('投保单号', 'insuredCode'), textLine('投保人名称', 'appntName')],
      choice: { title: '保单状态', field: 'insuredStatus', options: () => options },
    },
    forgetsFilter: true,
  })

  if (!options) page.bar.buttons = []
  page.onBarButton(() => (list.showFilter.value = true))
  return list
}
