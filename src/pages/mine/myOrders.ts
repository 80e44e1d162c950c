import { useOrderList } from '@/components/orders/useOrderList'
import type { Page } from '@/page'
import { channelList } from '@/components/orders/channels'

/** The orders of one insurer. */
export function useMyOrders(page: Page) {
  const { type, status } = page.query
  const { filter: options, ...channel } = channelList(type, status)
  const list = useOrderList(page, {
    ...channel,
    filter: options && {
      texts: [
        { title: '投保单号', field: 'insuredCode', hint: '请输入投保单号' },
        { title: '投保人名称', field: 'appntName', hint: '请输入投保人名称' },
      ],
      choice: { title: '保单状态', field: 'insuredStatus', options: () => options },
    },
    forgetsFilter: true,
  })

  if (!options) page.bar.buttons = []
  page.onBarButton(() => (list.showFilter.value = true))
  return list
}
