import { namedCodes, sameCode, type Code, type NamedCode } from '@/domain/codes'
import type { OrderButton } from '@/domain/orders/buttons'
import type { Order } from '@/domain/orders/order'
import { orderStates } from '@/domain/orders/states'
import { cancel, open, uploadDocuments } from '@/domain/orders/steps'
import { buttonsOf } from '@/insurers/orders'

/** The list of a single insurer: where its orders are asked for, and what it does unlike the list of all insurers. */
interface Channel {
  name: string
  /** Which tiles of the order hub lead to it, if not only 1: to drafts (0), all orders (1), those without receipt (2). */
  tiles?: string
  path: string
  /** Without one the list holds issued policies, which can only be looked at. */
  insurer?: string
  /** What the service calls the tile that the agent came from; null where it doesn't ask. */
  tileField?: 'insuredStatus' | 'insureStatus' | null
  /** The states by which the agent can filter all its orders. */
  filter?: NamedCode[]
  read?: (row: ServedRow) => Partial<Order>
  /** These take the place of the insurer's buttons with the same text. */
  buttons?: OrderButton[]
  without?: string
}

interface Person {
  name?: string
  clientType?: Code
}

/** Not every service calls its columns alike. */
interface ServedRow extends Order {
  productName?: string
  insuredDetailsList?: { insuredName?: string }[]
  apiZhonganClientList?: Person[]
  prodZhonganClientList?: Person[]
  contNo?: string
  policyno?: string
  appName?: string
  insName?: string
  nowDate?: string
}

const states = namedCodes('1 核保成功 | 2,6 承保中 | 5 生效 | 7 已承保 | 100 异常 | 101 人工核保')

/** The list shows everything as issued, under the product's name and with all who are insured. */
const issued = ({ productName, insuredDetailsList = [] }: ServedRow) => ({
  prodName: productName,
  policyType: 1,
  insuredName: insuredDetailsList.flatMap(({ insuredName }) => insuredName || []).join('、'),
})

const withPersons = (persons: Person[] = []) => ({
  appntName: persons.findLast(({ clientType }) => sameCode(clientType, 0))?.name ?? '',
  insuredName: persons
    .filter(({ clientType }) => !sameCode(clientType, 0))
    .map(({ name }) => name)
    .join('、'),
})

const viewPolicy: OrderButton = ['查看', '', open('/pages/mine/myOrderDetail_new?id={id}&orderType={channel}')]
const policies = (name: string, path: string): Channel => ({ name, path, read: issued })

/**
 * By the number under which the agency keeps them. Only 订单列表 leads to these lists, and nothing leads to that one: agents
 * use the list of all insurers, `myOrdersNew`.
 */
export const channels: Record<string, Channel> = {
  1: { name: '天安', tiles: '0 1 2', path: '/api/insured/selectProductName', insurer: '8018', filter: states },
  2: {
    name: '泰康',
    tiles: '0 1',
    path: '/api/insured/selectProductNameTaiKang',
    insurer: '8045',
    tileField: 'insuredStatus',
  },
  3: {
    name: '华贵',
    path: '/api/insured/huaGuiSelectAll',
    insurer: '804601',
    tileField: null,
    read: ({ productName, contNo, policyno, appName, insName, nowDate }) => ({
      ledgerType: 1,
      insuredStatus: 5,
      prodName: productName,
      insuredCode: contNo,
      insuredContNo: policyno,
      appntName: appName,
      insuredName: insName,
      makeDate: nowDate,
    }),
  },
  4: {
    name: '爱心',
    tiles: '0 1',
    path: '/api/insured/selectAXProduct',
    insurer: '804703',
    filter: states.filter(({ code }) => ['1', '100', '101'].includes(code)),
  },
  5: { name: '燕赵', tiles: '0 1', path: '/api/insured/selectProductNameYanZhao', insurer: '8050' },
  6: { name: '大地', tiles: '0 1', path: '/api/insured/selectProductNameDaDi', insurer: '8049' },
  7: {
    name: '富德生命',
    tiles: '0 1',
    path: '/api/insured/selectProductNameFuDe',
    insurer: '8001',
    buttons: [['撤单', '100 1 101', cancel]],
  },
  8: { name: '众安', path: '/api/insured/zhongAnqueryAll', insurer: '8052', read: issued, buttons: [viewPolicy] },
  9: {
    name: '泰康团险',
    path: '/api/tkGroup/queryList',
    insurer: '8016',
    tileField: 'insureStatus',
    read: ({ productName }) => ({ prodName: productName }),
  },
  10: {
    name: '安盛',
    path: '/api/insured/anShengqueryAll',
    insurer: '8054',
    tileField: null,
    read: ({ apiZhonganClientList }) => withPersons(apiZhonganClientList),
  },
  11: {
    name: '信泰',
    tiles: '0 1 2',
    path: '/api/insured/selectXTProduct',
    insurer: '8004',
    buttons: [['再次上传影像', '1 | 101 / not 6', uploadDocuments]],
  },
  12: { name: '长生', path: '/api/insured/policyList', insurer: '8048', tileField: null },
  13: {
    name: '百年',
    tiles: '0 1 2',
    path: '/api/insured/selectBNProduct',
    insurer: '8021',
    buttons: [
      [
        '再次上传影像',
        '1 101 / 17 18',
        {
          do: 'uploadDocuments',
          further: ({ seqNo, insuredCode = '' }): Record<string, string> =>
            sameCode(seqNo, 1) ? { bnSLId: insuredCode } : {},
        },
      ],
    ],
  },
  14: policies('复兴', '/api/insured/fuxingQueryAll'),
  15: policies('瑞华', '/api/insured/rhQueryAll'),
  16: policies('太平养老', '/api/insured/tpQueryAll'),
  17: policies('国寿财', '/api/insured/gscQueryAll'),
  18: policies('阳光', '/api/insured/ygQueryAll'),
  19: {
    name: '信美',
    path: '/api/insured/xmQueryAll',
    read: ({ productName }) => ({ prodName: productName, policyType: 1 }),
  },
  20: { name: '平安', tiles: '0 1', path: '/api/insured/selectPAProduct', insurer: '8064' },
  21: { name: '太平财险', tiles: '0 1', path: '/api/insured/selectTPCXProduct', insurer: '8065' },
  22: {
    name: '国任',
    path: '/api/guoren/queryList',
    insurer: '8066',
    tileField: null,
    read: ({ prodZhonganClientList }) => withPersons(prodZhonganClientList),
  },
  23: { ...policies('慧择', '/api/insured/huiZeQueryAll'), tileField: null },
  24: { name: '长城', tiles: '0 1 2', path: '/api/insured/selectCCProduct', insurer: '8005' },
  25: { name: '非车', path: '/api/insured/shoushuQueryAll', insurer: '8058', without: '电子保单' },
}

const allOrders = '1'

/** How the list of a channel is asked for and shown. `tile` is what of it the agent wants to see. */
export function channelList(number: string, tile: string) {
  const channel = channels[number]
  const { path, insurer, tileField = 'bigStatus', filter, read, buttons = [], without } = channel

  function buttonsFor(order: Order) {
    if (!insurer) return [viewPolicy]
    return buttonsOf(order)
      .filter(([text]) => text !== without)
      .map((button) => buttons.find(([text]) => text === button[0]) ?? button)
  }

  return {
    path,
    fixed: {
      ...(filter && { insuredStatus: '', insuredCode: '', appntName: '' }),
      ...(tileField && { [tileField]: tile }),
    },
    filter: filter && tile === allOrders ? filter : undefined,
    read: (row: ServedRow): Order => ({
      ...row,
      insCode: insurer,
      ledgerType: 2,
      policyType: undefined,
      channel: number,
      ...read?.(row),
    }),
    // Lapsed orders aren't told apart here.
    states: Object.fromEntries(Object.entries(orderStates).filter(([code]) => code !== '-1')),
    buttonsOf: buttonsFor,
  }
}
