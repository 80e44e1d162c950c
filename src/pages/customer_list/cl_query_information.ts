import { computed } from 'vue'
import { carChannel } from '@/carChannels'
import { useRecord } from '@/components/useRecord'
import { agencyOrigin } from '@/config'
import { usualPhotos } from '@/domain/directCars/codes'
import type { CustomersCar } from '@/domain/directCars/customers'
import { photosByKind } from '@/domain/directCars/photos'
import { wholeQuote, type DirectQuote } from '@/domain/directCars/quote'
import { readJson } from '@/domain/json'
import { beginDirectQuote, directQuote } from '@/handover'
import { navigateTo } from '@/navigator'
import type { Page } from '@/page'
import { carService } from '@/services'

/** A customer's car with last year's policy, from which the next quote begins. */
export function useCustomersCar(page: Page) {
  const { licenseNo, updateTime = '', agentName } = readJson(page.query.row || '{}') as CustomersCar

  const { data, state, load, outdate, renew } = useRecord(async () => {
    const reply = await carService(page).get<DirectQuote>('/car/selectCustomerInfo', { licenseNo })
    return reply && wholeQuote(reply.data)
  })
  const quote = computed(() => data.value ?? wholeQuote())

  const channelCode = computed(() => quote.value.channelInfo.channelCode)
  const keepsPhotos = computed(() => Boolean(carChannel(channelCode.value).keepsPhotos))
  const photos = computed(() =>
    photosByKind(usualPhotos, quote.value.policyFileList, agencyOrigin).map(({ name, photos }) => ({
      name,
      photos: photos.map(({ address }) => address),
    })),
  )

  function editCustomer() {
    const { uuid = '', autoAppClient = {} } = quote.value
    const peopleInfo = JSON.stringify(autoAppClient)
    outdate()
    navigateTo('/pages/index/customerData', { detailsOrOffer: '1', uuid, peopleInfo })
  }

  function beginQuote() {
    // Some cars came without an insurer: one is chosen where quotes begin.
    if (!channelCode.value) return navigateTo('/pages/index/index')
    beginDirectQuote()
    const isKnown = Boolean(quote.value.carInfo.engineNo)
    directQuote[isKnown ? 'toCover' : 'found'].write(quote.value)
    navigateTo(isKnown ? '/pages/index/choicePlantedNew' : '/pages/index/perfectTravelInfo')
  }

  page.onShow(() => renew(page))
  const entered = { time: updateTime, agentName }
  return { data, state, load, quote, entered, channelCode, keepsPhotos, photos, editCustomer, beginQuote }
}
