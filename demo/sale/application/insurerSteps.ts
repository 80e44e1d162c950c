import { Hono } from 'hono'
import { codeOf } from '../../../src/domain/application/values.ts'
import { ok, readForm, readJson, signedIn } from '../../http.ts'
import type { Store } from '../../store.ts'
import { banksFor } from './banks.ts'

interface OnlineTrial {
  apiInsuredDataList: { label: string; dataLabel: string }[]
  riskDetailList: { prem: string | number }[]
}

/** What single insurers want to know before an application goes on. */
export function insurerSteps(demo: Store) {
  return new Hono()
    .get('/lian/bankList/:payType', signedIn(demo), (c) => ok(banksFor(c.req.param('payType'))))

    .post('/xinTai/onlineTryCompute', signedIn(demo), async (c) => {
      const { apiInsuredDataList, riskDetailList } = await readJson<OnlineTrial>(c)
      const answerTo = (key: string) => apiInsuredDataList.find(({ label }) => label === key)?.dataLabel ?? ''
      const premium = riskDetailList.reduce((sum, { prem }) => sum + Number(prem), 0)
      if (premium > Number(answerTo('appntSalary')) * 10000) {
        return ok({ Flag: 0, Desc: '年交保费不能超过投保人的年收入' })
      }
      const { agentName } = c.var.agent
      const sameFamily = answerTo('appntName').startsWith(agentName[0])
      return ok({
        Flag: 1,
        Msg: {
          DRAgentRelated: sameFamily ? 'Y' : 'N',
          DRAgentRelatedQuestion: sameFamily ? `投保人与销售人员${agentName}是否为亲属？` : '',
        },
      })
    })

    .post('/api/insured/signature', signedIn(demo), async (c) => {
      const { appntName, insuredName, relaToAppnt } = await readForm(c)
      const pageFor = (name: string) =>
        new URL(`/2.0/insurer/signature?name=${encodeURIComponent(name)}`, c.req.url).href
      const isApplicant = codeOf(relaToAppnt) === '00'
      const appntUrl = pageFor(appntName)
      const insuredUrl = isApplicant ? '' : pageFor(insuredName)
      return ok({ appntUrl, appntShareUrl: appntUrl, insuredUrl, insuredShareUrl: insuredUrl })
    })
}
