import { ref } from 'vue'
import { gatewayPhotos } from '@/domain/directCars/codes'
import { photosByKind, type PhotoKind } from '@/domain/directCars/photos'
import { oneAtATime } from '@/domain/timing'
import { directQuote } from '@/handover'
import { offeredBelow } from '@/navigator'
import type { Page } from '@/page'
import type { UnderwritingPage } from '@/pages/index/insurer_1'
import type { Picture } from '@/platform/camera'
import { photoTasks } from './carPhotos/insurers'

/** Takes the photos that an insurer's underwriters want of a car: each goes there at once. */
export function useCarPhotos(page: Page) {
  const { send, question, finish } = photoTasks[page.route](page)
  const kinds = ref(directQuote.photos.take() ?? photosByKind(gatewayPhotos))

  async function add(kind: PhotoKind, picture: Picture) {
    const photo = await send(kind, picture)
    if (photo) kind.photos.push(photo)
  }

  async function next() {
    // An offer may have waited for its photos overnight. About a policy's start its insurer decides.
    const fault = offeredBelow<UnderwritingPage>(page, '/pages/index/insurer_1')?.startFault?.()
    if (fault) return page.tell(fault)
    if (await page.ask({ text: question })) await finish()
  }

  // Where the photos are all that is missing, the customer is sent to pay from here.
  return { premium: page.query.premium, kinds, add, next: oneAtATime()(next) }
}
