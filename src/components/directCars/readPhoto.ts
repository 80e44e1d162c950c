import { fitting } from '@/components/photos/sending'
import { carService } from '@/services'
import { toast } from '@/prompts'
import type { Page } from '@/page'
import { takePictures, type Picture } from '@/platform/camera'
import { hideBoard } from '@/platform/keyboard'
import { readBase64 } from '@/platform/picture'

/** What the car service can read from photos. */
type Paper = 'licensePlate' | 'vehicleLicense' | 'identityCard' | 'businessLicense'

/** Up to how many bytes a photo of anything but a plate is taken at all. */
const largest = 5_120_000

/**
 * Has a photo taken, and gives what the car service reads from it. Nothing when the agent took none, or it couldn't be
 * read, which they have been told: by the service's own words, unless `refusal` takes their place.
 */
export async function readPhoto<Reading>(page: Page, paper: Paper, values: object = {}, refusal?: string) {
  hideBoard()
  const [picture] = await takePictures()
  if (!picture) return
  if (paper !== 'licensePlate' && picture.size > largest) return void toast('图片超过5M，请修改像素后重新拍摄。')

  const reading = async (chosen: Picture) => {
    const image = await fitting(chosen)
      .then((photo) => readBase64(photo).finally(() => URL.revokeObjectURL(photo)))
      .catch(() => undefined)
      .finally(() => URL.revokeObjectURL(chosen.path))
    if (image === undefined) return void toast('照片处理失败，请重新拍摄或选择')
    const refuse = refusal ? () => toast(refusal) : undefined
    const path = `/aipOcr/${paper}Recognition`
    return carService(page).post<Reading>(path, { image, ...values }, '上传失败', refuse)
  }
  const reply = await page.during(reading(picture))
  if (!reply) return
  // A blurred photo can be a success without anything in it.
  if (Object.values(reply.data ?? {}).some(Boolean)) return reply.data
  toast('识别失败，请重新上传。')
}
