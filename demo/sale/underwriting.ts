import { Hono } from 'hono'
import { html } from 'hono/html'
import { getAge } from '../../src/domain/date.ts'
import { hostedPage } from '../hostedPage.ts'
import { ok, readJson, signedIn } from '../http.ts'
import { newRow, type Store } from '../store.ts'
import { siteOf } from './products.ts'

/** "0": something in the health notice applies to the person. */
interface Checked {
  name: string
  idNo: string
  birthday: string
  healthInfoFlag: string
}

/**
 * An insurer's quick look at who isn't quite healthy. Nothing is held against children, and who is older than 55 isn't
 * insured. The others answer for themselves on a page of the insurer.
 */
export function underwritingCheck(demo: Store) {
  return new Hono().post('/ansheng/inteCheck', signedIn(demo), async (c) => {
    const { anshengModel: persons } = await readJson<{ anshengModel: Checked[] }>(c)
    const concerned = persons.filter(({ healthInfoFlag, birthday }) => healthInfoFlag === '0' && getAge(birthday) >= 18)
    const refused = concerned.find(({ birthday }) => getAge(birthday) > 55)
    if (refused) return ok({ status: '0', message: `${refused.name}的健康状况不符合智能核保条件，暂不能承保。` })
    if (!concerned.length) return ok({ status: '1' })
    const no = `HB${newRow(demo, c.var.agent).id}`
    const asked = concerned.map(({ name, idNo }) => ['person', `${name} ${idNo}`])
    const netSalesUrl = `${siteOf(c)}/insurer/underwriting?${new URLSearchParams([['no', no], ...asked])}`
    return ok({ status: '1', netSalesUrl, transRefId: no })
  })
}

/** Where they answer. The page hands the result over to the app. */
export function underwritingPage() {
  return new Hono().get('/underwriting', (c) => {
    const persons = (c.req.queries('person') ?? []).map((person) => person.split(' '))
    /** 1: the insurer takes them as they are. */
    const returnWith = (healthInfo: string) => {
      const insuredList = persons.map(([name, certiNo]) => ({ name, certiNo, healthInfo }))
      const result = JSON.stringify({ insuredList, policyUnderwriteNo: c.req.query('no') })
      return `/pages/product/ASInfoSubmit?healthInfoResultJson=${escape(result)}`
    }
    return c.html(
      hostedPage(
        '智能核保',
        html`<section>
          <h1>智能核保</h1>
          <p>${persons.map(([name]) => name).join('、')}的病症是否已经治愈，并且一年内没有复发？</p>
          <button data-open="${returnWith('1')}">是，继续投保</button>
          <button data-open="${returnWith('0')}">否，继续投保</button>
        </section>`,
      ),
    )
  })
}
