import { reactive } from 'vue'
import { followIdCard, identityLines } from '@/components/customers/identity'
import { useRecordForm } from '@/components/records/useRecordForm'
import { codeLine, missingAnswer, type Line } from '@/components/rows/line'
import { customerServer } from '@/config'
import { educations, incomeSources, maritalStates, socialSecurity, type Customer } from '@/domain/customers/customer'
import { customerOf, profileFault, profileOf, type Profile } from '@/domain/customers/profile'
import { http } from '@/http'
import { offeredBelow, offeredByTab } from '@/navigator'
import type { Page } from '@/page'
import { customerService } from '@/services'
import type { CustomerTab } from './list'
import type { CustomerDetail } from './listInfo'

const hint = '请输入'

export const basicLines: Line<Profile>[] = [
  ...identityLines,
  { title: '手机号', field: 'customerPhone', hint, required: true, keyboard: 'tel' },
  { title: '身高(厘米)', field: 'customerHeight', hint, keyboard: 'decimal' },
  { title: '体重(千克)', field: 'customerWeight', hint, keyboard: 'decimal' },
  codeLine({ title: '婚姻状况', field: 'customerMaritalStatus', codes: maritalStates }),
  codeLine({ title: '教育程度', field: 'customerEducation', codes: educations }),
  { title: '联系地址', field: 'customerAddress', hint, maxlength: 100 },
  { title: '工作单位', field: 'customerWorkAddress', hint, maxlength: 100 },
  codeLine({ title: '有无社保', field: 'customerSocialSecurity', codes: socialSecurity }),
]

export const financialLines: Line<Profile>[] = [
  codeLine({ title: '个人收入来源', field: 'customerIncomeSource', codes: incomeSources }),
  { title: '个人年总收入(万元)', field: 'customerIncome', hint, keyboard: 'numeric', maxlength: 5 },
  { title: '家庭年总收入(万元)', field: 'customerFamilyIncom', hint, keyboard: 'numeric', maxlength: 5 },
  { title: '家庭年总支出(万元)', field: 'customerFamilyOut', hint, keyboard: 'numeric', maxlength: 5 },
]

/** Adds a customer, or edits one. */
export function useCustomerForm(page: Page) {
  const { id = '', familyId = '' } = page.query
  if (id) page.bar.title = '基本信息'

  const profile = reactive(profileOf())
  followIdCard(profile)

  async function load() {
    const reply = await customerService(page).get<Customer | null>('/MarketCustomer/detail', { id })
    if (reply?.data) Object.assign(profile, profileOf(reply.data))
    return Boolean(reply?.data)
  }

  const form = useRecordForm(page, {
    isNew: !id,
    typed: () => profile,
    load: id ? load : undefined,
    fault: () => missingAnswer(basicLines, profile) ?? profileFault(profile),
    send() {
      const customer = { ...customerOf(profile), ...(id && { id, familyId }) }
      return http.post(`${customerServer}/MarketCustomer/${id ? 'update' : 'add'}`, customer)
    },
    reloads: () => [
      id
        ? offeredBelow<CustomerDetail>(page, '/pages/threeP/customer/listInfo')?.reload
        : offeredByTab<CustomerTab>('/pages/threeP/customer/list')?.reload,
    ],
  })
  return { profile, ...form }
}
