import type { MiddlewareHandler } from 'hono'

/** What takes premiums, applications and changes of a company's staff, and what makes car policies. */
const unrepeated = [
  '/BaiNian/payPolicy',
  '/FuDe/payInsured',
  '/xinTai/payAgain',
  '/ChangCheng/payAgain',
  '/zhonghua/payMoney',
  '/lian/onlinePayment',
  '/lian/offLinePayment',
  '/api/insured/AXpayBank',
  '/api/insured/submitBank',
  '/api/insured/addInsureInfo',
  '/api/guoren/addPolicy',
  '/api/insured/addPolicy',
  '/api/insured/insertFuxing',
  '/api/insured/addAnsheng',
  '/api/insured/addMoreInsured',
  '/api/new/addPolicy',
  '/api/insured/renshouCheckPolicy',
  '/api/tkGroup/add',
  '/api/tkGroup/addBatch',
  '/api/tkGroup/replace',
  '/quote/insertPolicy',
  '/quote/againSubmitInfo',
  '/quote/transTempPolicy',
  '/quote/commitUdwrt',
  '/quote/generateSmsCode',
  '/bohaiChannel/carProposalUndwrt/',
  '/yzChannel/carProposalSave/',
  '/yzChannel/carProposalUndwrt/',
  '/chengtai/getCheck',
  '/zhufeng/sendUnderwrite',
  '/shie/api/submitUnderWrite',
]

/** No two of them share a connection: browsers repeat by themselves what breaks off on one that has served before. */
export const closeUnrepeated: MiddlewareHandler = async (c, next) => {
  await next()
  if (unrepeated.some((path) => c.req.path.includes(path))) c.header('connection', 'close')
}
