import { beforeEach, describe, expect, it, test, vi } from 'vitest'
import { birthdayNote } from '@/domain/customers/listed'
import { listInfo, wxListInfo } from '@/handover'
import { navigateBack, navigateTo, topPage } from '@/navigator'
import { useCustomerSearch } from '@/pages/threeP/customer/selectPage'
import { runPage, signIn, startApp } from './app'

let demo: ReturnType<typeof startApp>
const route = (name: string) => `/pages/threeP/customer/${name}`
const where = () => topPage.value!.route.split('/').at(-1)

beforeEach(async () => {
  demo = startApp()
  await signIn(demo)
})

test.each([
  ['1990-03-05', '2027-03-05', '今天生日'],
  ['1990-03-05 00:00:00', '2027-03-04', '1天后生日'],
  ['1990-01-29', '2026-12-31', '29天后生日'],
  ['1990-01-30', '2026-12-31', ''],
  ['1990-03-04', '2027-03-05', ''],
  ['1992-02-29', '2027-02-28', '1天后生日'],
  ['1992-02-29', '2027-03-01', ''],
])('who was born on %s reads on %s: %s', (customerBirthday, today, note) => {
  expect(birthdayNote({ id: '', customerName: '', customerBirthday }, 30, today)).toBe(note)
})

describe('the search', () => {
  async function search(query: string, text: string) {
    navigateTo(route('selectPage') + query)
    const found = runPage(useCustomerSearch)
    const list = found.ofVisitors ? found.visitors : found.customers
    topPage.value!.onSearch.run(text)
    await vi.waitFor(() => expect(list.state).toBe('ready'))
    return found
  }

  it('hands a picked customer to the page below, and opens nothing', async () => {
    navigateTo(route('prodInfoAdd'))
    const topFun = vi.fn()
    topPage.value!.offer({ topFun })
    const { customers, chooseCustomer } = await search('?tabNum=0&topFun=topFun', '王秀兰')
    chooseCustomer(customers.rows[0])
    expect(topFun).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ customerName: '王秀兰' }))
    expect([where(), listInfo.read()]).toEqual(['prodInfoAdd', undefined])
  })

  it('opens a stranger as a visitor, and a bound visitor as the customer who they are', async () => {
    const { visitors, chooseVisitor } = await search('?tabNum=1', '子')
    const bound = visitors.rows.find(({ customerId }) => customerId)!
    const stranger = visitors.rows.find(({ customerId }) => !customerId)!
    chooseVisitor(bound)
    expect([where(), topPage.value!.query.id]).toEqual(['listInfo', bound.customerId])
    navigateBack()
    chooseVisitor(stranger)
    expect([where(), wxListInfo.read()]).toEqual(['wxListInfo', stranger])
  })
})
