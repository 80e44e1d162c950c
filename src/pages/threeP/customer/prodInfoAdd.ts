import { reactive, ref } from 'vue'
import { useRecordForm } from '@/components/records/useRecordForm'
import { missingAnswer, type Line } from '@/components/rows/line'
import { customerServer } from '@/config'
import { dayOf, textOf } from '@/domain/customers/member'
import { daysFault, policyOf, type Picked, type PolicyForm, type RiskEntry } from '@/domain/customers/policy'
import { http } from '@/http'
import { navigateTo, offeredBelow } from '@/navigator'
import type { Page } from '@/page'
import { customerService } from '@/services'
import type { PolicyBook } from './prodInfo'

/** Enters a policy that a customer has from elsewhere. */
export function usePolicyForm(page: Page) {
  const { customerId: ownerId = '', customerName = '', id } = page.query
  const entry = reactive<PolicyForm>({
    appntId: '',
    appntName: '',
    customerId: ownerId,
    customerName,
    policyNo: '',
    insuranceDate: '',
    acceptDate: '',
    validTime: '',
  })
  const beneficiaries = reactive<Picked[]>([])
  /** The risks as they were last confirmed. */
  const risks = ref<RiskEntry[]>([])

  /** Whom the customer is for that is picked next. */
  let take: (customer: Picked) => void
  function pick(taking: typeof take) {
    take = taking
    navigateTo('/pages/threeP/customer/selectPage?tabNum=0&topFun=topFun')
  }
  page.offer({
    takeCustomer: ({ id, customerName }: { id: string; customerName: string }) => take({ id, name: customerName }),
  })

  const day = { kind: 'day', required: true, days: () => ({}) } as const
  const lines: Line<PolicyForm>[] = [
    {
      title: '投保人',
      kind: 'page',
      field: 'appntId',
      shown: ({ appntName }) => appntName,
      required: true,
      open: (policy) => pick(({ id, name }) => Object.assign(policy, { appntId: id, appntName: name })),
    },
    {
      title: '被保人',
      kind: 'page',
      field: 'customerId',
      shown: ({ customerName }) => customerName,
      required: true,
      open: (policy) => pick(({ id, name }) => Object.assign(policy, { customerId: id, customerName: name })),
    },
    { title: '保单号', field: 'policyNo', hint: '请输入', required: true, capitals: true },
    { ...day, title: '投保日期', field: 'insuranceDate' },
    { ...day, title: '承保日期', field: 'acceptDate' },
    { ...day, title: '生效日期', field: 'validTime' },
  ]

  async function removeBeneficiary(position: number) {
    if (await page.ask({ text: `是否删除第${position + 1}个受益人？` })) beneficiaries.splice(position, 1)
  }

  async function removeRisks() {
    if (await page.ask({ text: '是否删除此产品？' })) risks.value = []
  }

  /** Without the agent's customers there is nobody to pick. */
  async function load() {
    if (!(await customerService(page).get('/MarketCustomer/queryAll'))) return false
    return !id || loadPolicy()
  }

  async function loadPolicy() {
    const reply = await customerService(page).post<Partial<PolicyForm> | null>('/policyInfo/policyInfo', { infoId: id })
    if (!reply?.data) return false
    const { insuranceDate, acceptDate, validTime, ...policy } = reply.data
    for (const field of ['appntId', 'appntName', 'customerId', 'customerName', 'policyNo'] as const) {
      entry[field] = textOf(policy[field])
    }
    Object.assign(entry, {
      insuranceDate: dayOf(insuranceDate),
      acceptDate: dayOf(acceptDate),
      validTime: dayOf(validTime),
    })
    return true
  }

  function fault() {
    if (!risks.value.length) return '至少添加一个险种'
    const missing = missingAnswer(lines, entry)
    if (missing) return missing
    const nobody = beneficiaries.findIndex(({ id }) => !id)
    return nobody >= 0 ? `请选择第${nobody + 1}受益人` : daysFault(entry)
  }

  const form = useRecordForm(page, {
    isNew: !id,
    typed: () => [entry, beneficiaries, risks.value],
    load,
    fault,
    send() {
      const policy = { ...policyOf(entry, risks.value, beneficiaries, ownerId), ...(id && { id }) }
      return http.post(`${customerServer}/policyInfo/${id ? 'update' : 'addPolicy'}`, policy)
    },
    reloads: () => [offeredBelow<PolicyBook>(page, '/pages/threeP/customer/prodInfo')?.reload],
  })

  return {
    lines,
    entry,
    ...form,
    beneficiaries,
    addBeneficiary: () => beneficiaries.push({ id: '', name: '' }),
    pickBeneficiary: (beneficiary: Picked) => pick((customer) => Object.assign(beneficiary, customer)),
    removeBeneficiary,
    risks,
    removeRisks,
  }
}
