import { ref } from 'vue'
import { uploadPhoto } from '@/components/directCars/uploadPhoto'
import { carUploadServer } from '@/config'
import { usualPhotos } from '@/domain/directCars/codes'
import { photosByKind, type CarPhoto, type PhotoKind } from '@/domain/directCars/photos'
import { http, succeeded } from '@/http'
import { returnTo } from '@/navigator'
import type { Page } from '@/page'
import type { Picture } from '@/platform/camera'
import { toast } from '@/prompts'

/** Of the car itself. The papers have one photo each. */
const severalOf = 'prpolcarimg'
export const mostPhotos = 7

export const takesSeveral = ({ code }: PhotoKind) => code === severalOf

/** The photos that belong to a new policy, all on one page. */
export function usePolicyPhotos(page: Page) {
  const { policyId = '' } = page.query
  const kinds = ref(photosByKind(usualPhotos))

  async function add(kind: PhotoKind, picture: Picture) {
    const imageId = takesSeveral(kind) ? '' : (kind.photos[0]?.id ?? '')
    const fields = { policyId, imgType: kind.code, imageId }
    const photo = await uploadPhoto(page, { path: '/quote/uploadFile', field: 'fileName', fields }, picture)
    if (photo) kind.photos = takesSeveral(kind) ? [...kind.photos, photo] : [photo]
  }

  async function remove(kind: PhotoKind, photo: CarPhoto) {
    if (!(await page.ask({ text: '是否删除当前图片' }))) return
    const call = http.get(`${carUploadServer}/AutoAppPolicyInfo/deletePayImage`, { otherId: photo.id })
    if (!(await page.during(succeeded(call)))) return
    toast('删除成功', { duration: 2000 })
    kind.photos = kind.photos.filter((other) => other !== photo)
  }

  async function next() {
    if (await page.ask({ text: '是否返回首页' })) returnTo('/pages/index/index')
  }

  return { kinds, add, remove, next }
}
