import { reactive } from 'vue'
import { carChannel } from '@/carChannels'
import { followStep } from '@/components/directCars/followStep'
import { useUnderwriter } from '@/components/directCars/underwriter'
import { textLine, type Line } from '@/components/rows/line'
import { placesFrom } from '@/components/rows/places'
import { pathNames, placeValue } from '@/domain/application/values'
import { isMobileNumber } from '@/domain/checks'
import { stepOf } from '@/domain/directCars/older'
import { wholeQuote, type PolicyAddress } from '@/domain/directCars/quote'
import { offerFault } from '@/domain/directCars/starts'
import type { Verdict } from '@/domain/directCars/underwriting'
import type { Region } from '@/domain/regions'
import { oneAtATime } from '@/domain/timing'
import { directQuote } from '@/handover'
import { isOnTop } from '@/navigator'
import type { Page } from '@/page'
import { hideBoard } from '@/platform/keyboard'
import { toast } from '@/prompts'
import { productService } from '@/services'

/** Where the paper policy of a car is sent; with that the offer is underwritten. */
export function usePolicyAddress(page: Page) {
  const quote = wholeQuote(directQuote.offer.take())
  const { ownerName: name = '', ownerPhone: phone = '' } = quote.carPersonInfo
  const address = reactive<PolicyAddress>({ name, phone, postCode: '', addrCode: '', addrInfo: '' })

  const underwriter = useUnderwriter(page, quote.quoteId)
  const areas = placesFrom(() => productService(page).post<Region[]>('/api/InsuredArea/selectArea', { prodId: '2' }))

  const lines: Line<PolicyAddress>[] = [
    textLine('收件人姓名', 'name'),
    textLine('收件人电话号码', 'phone', { keyboard: 'tel' }),
    textLine('收件人邮编', 'postCode', { keyboard: 'numeric', maxlength: 6 }),
    {
      kind: 'place',
      title: '收件人地址',
      field: 'addrCode',
      hint: '请输入收件人地址',
      areas,
      shown: ({ addrCode }) => pathNames(addrCode),
      choose: (entry, levels) => void (entry.addrCode = placeValue(levels)),
    },
    textLine('收件人详细地址', 'addrInfo'),
  ]

  function fault() {
    const missing = lines.find(({ field }) => !address[field])
    if (missing) return `请将${missing.title}填写`
    if (!isMobileNumber(address.phone)) return '手机号格式不正确'
    if (!/^\d{6}$/.test(address.postCode)) return '邮编格式不正确'
  }

  async function next() {
    hideBoard()
    const refusal = fault()
    if (refusal) return toast(refusal)
    const passed = offerFault(quote.carRiskInfos)
    if (passed) return page.tell(passed)
    const sent = { ...quote, addressInfo: { ...address } }
    const step = await underwriter.once(sent, async () => {
      const reply = await underwriter.post<Verdict>('/quote/againSubmitInfo', sent)
      return reply && stepOf(carChannel(quote.channelInfo.channelCode).older, quote, reply.data)
    })
    if (!step || !isOnTop(page)) return
    directQuote.offer.write(sent)
    await followStep(page, step)
  }

  return { address, lines, next: oneAtATime()(next) }
}
