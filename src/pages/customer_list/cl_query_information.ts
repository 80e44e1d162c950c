import { computed, ref, shallowRef } from 'vue'
import { carChannel } from '@/carChannels'
import { agencyOrigin, carServer } from '@/config'
import { usualPhotos } from '@/domain/directCars/codes'
import type { CustomersCar } from '@/domain/directCars/customers'
import { photosByKind } from '@/domain/directCars/photos'
import { wholeQuote, type DirectQuote } from '@/domain/directCars/quote'
import { readJson } from '@/domain/json'
import { beginDirectQuote, directQuote } from '@/handover'
import { http, succeeded, type Envelope } from '@/http'
import { navigateTo } from '@/navigator'
import type { Page } from '@/page'

/** A customer's car with last year's policy, from which the next quote begins. */
export function useCustomersCar(page: Page) {
  const { licenseNo, updateTime = '', agentName } = readJson(page.query.row || '{}') as CustomersCar
  const state = ref<'loading' | 'failed' | 'ready'>('loading')
  const quote = shallowRef<DirectQuote>(wholeQuote())
  /** The agent has gone to change the customer: what is there may be outdated. */
  let isEdited = false
  let latest = 0

  async function load() {
    const request = ++latest
    // Who has only taken a phone call goes on with what is there.
    const mayStay = state.value === 'ready' && !isEdited
    const asked = succeeded(http.get<Envelope<DirectQuote>>(carServer + '/car/selectCustomerInfo', { licenseNo }))
    const reply = await (mayStay ? asked : page.during(asked))
    if (request !== latest) return
    if (reply) quote.value = wholeQuote(reply.data)
    if (mayStay) return
    state.value = reply ? 'ready' : 'failed'
    isEdited = false
  }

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
    isEdited = true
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

  page.onShow(load)
  const entered = { time: updateTime, agentName }
  return { state, load, quote, entered, channelCode, keepsPhotos, photos, editCustomer, beginQuote }
}
