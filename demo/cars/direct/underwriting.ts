import { Hono } from 'hono'
import type { DirectQuote, PersonPrefix, Persons } from '../../../src/domain/directCars/quote.ts'
import type { Agent } from '../../data.ts'
import { ok, readJson, refuse, signedIn } from '../../http.ts'
import { qrCode } from '../../qrCode.ts'
import { country } from '../../sale/application/regions.ts'
import type { Store } from '../../store.ts'
import { findOffer, type DirectOffer } from './offers.ts'

const byHand = '该车辆需人工核保，请留意核保结果'

/** Cars whose plate ends in 6 are underwritten by hand, by every insurer. */
const isByHand = ({ record }: DirectOffer) => Boolean(record.carInfo.licenseNo?.endsWith('6'))

/** A person as insurer 7 is told of them. */
interface Party {
  insuredName?: string
  identifyType?: string
  identifyNumber?: string
  insuredMobilePhone?: string
}

const personOf = (party: Party, prefix: PersonPrefix): Persons => ({
  [`${prefix}Name`]: party.insuredName,
  [`${prefix}IdType`]: party.identifyType,
  [`${prefix}IdCard`]: party.identifyNumber,
  [`${prefix}Phone`]: party.insuredMobilePhone,
})

/** What brings an offer to its policy: each insurer is asked in a way of its own. */
export function underwriting(demo: Store) {
  const guard = signedIn(demo)

  /**
   * Has an offer underwritten. By hand that begins its policy; otherwise only the insurers do who make it themselves,
   * in the state `made`.
   */
  function underwrite(agent: Agent, id: unknown, reply: (isByHand: boolean) => Response, made?: string) {
    const offer = findOffer(demo, agent, String(id))
    if (!offer) return refuse('没有查询到报价')
    const waits = isByHand(offer)
    offer.record.carRiskInfos.submitStatus = waits ? 2 : 1
    offer.policyState = waits ? '1' : (made ?? offer.policyState)
    return reply(waits)
  }

  return (
    new Hono()
      .post('/policyCity/selectArea', guard, () => ok(country))

      .post('/quote/againSubmitInfo', guard, async (c) => {
        const { quoteId } = await readJson<DirectQuote>(c)
        const verdict = (waits: boolean) => ({
          quoteStatus: 1,
          submitStatus: waits ? 2 : 1,
          submitMsg: waits ? byHand : '',
        })
        // Where the applicant signs and pays, as a picture to scan.
        const payUrl = qrCode(new URL(`/2.0/partner/cars?quoteId=${quoteId}`, c.req.url).href).toString('base64')
        return underwrite(c.var.agent, quoteId, (waits) => ok({ carRiskInfo: verdict(waits), payUrl }))
      })

      .post('/quote/transTempPolicy', guard, async (c) => {
        const { id, email } = await readJson(c)
        if (!email) return refuse('投保人邮箱不能为空')
        return findOffer(demo, c.var.agent, id) ? ok() : refuse('没有查询到报价')
      })
      .get('/quote/commitUdwrt', guard, (c) =>
        underwrite(
          c.var.agent,
          c.req.query('id'),
          (waits) => ok(waits ? { state: 2, handleText: byHand } : { state: 1, handleText: '核保通过' }),
          '2',
        ),
      )
      .get('/quote/generateSmsCode', guard, () => ok())

      .post('/bohaiChannel/carProposalUndwrt/:id', guard, (c) =>
        underwrite(c.var.agent, c.req.param('id'), (waits) => ok(waits ? { state: '2', msg: byHand } : { state: '1' })),
      )

      // Its documents are uploaded before it looks at them.
      .post('/yzChannel/carProposalSave/:id', guard, async (c) => {
        const { carOwner, holder, insure } = await readJson<Record<string, Party>>(c)
        const offer = findOffer(demo, c.var.agent, c.req.param('id'))
        if (!offer) return refuse('没有查询到报价')
        if (![carOwner, holder, insure].every((party) => party?.insuredName)) return refuse('关系人信息不完整')
        offer.policyState = '7'
        offer.record.carRiskInfos.submitStatus = 9
        Object.assign(offer.record.carPersonInfo, {
          ...personOf(carOwner, 'owner'),
          ...personOf(holder, 'holder'),
          ...personOf(insure, 'insured'),
        })
        return ok()
      })

      .post('/zhufeng/sendUnderwrite', guard, async (c) => {
        const { orderId } = await readJson(c)
        return underwrite(c.var.agent, orderId?.slice(1), (waits) => ok(waits ? '2' : '1'), '2')
      })
  )
}
