import { sendPhoto, withFitting } from '@/components/photos/sending'
import { carServer } from '@/config'
import { sameCode, type Code } from '@/domain/codes'
import type { CarPhoto } from '@/domain/directCars/photos'
import type { Page } from '@/page'
import type { Picture } from '@/platform/camera'
import { toast } from '@/prompts'

const duration = 2000

export const tellUploaded = () => toast('上传成功', { duration, success: true })

/**
 * Sends a photo to the car service, in the field that it is read from. Gives it as it is shown from then on; nothing when
 * it wasn't taken, which the agent has been told.
 */
export async function uploadPhoto(
  page: Page,
  { path, field, fields }: { path: string; field: string; fields: Record<string, string> },
  picture: Picture,
): Promise<CarPhoto | undefined> {
  page.onUnload(() => URL.revokeObjectURL(picture.path))
  const send = (photo: string) => sendPhoto<{ id?: Code }>(carServer + path, { field, path: photo }, fields)
  const reply = await page.during(withFitting(picture, send).catch(() => undefined))
  if (!reply) return void toast('上传失败', { duration })
  const { code, message, data } = reply.data
  if (!sameCode(code, 200)) return void toast(message || reply.errMsg || '上传失败', { duration })
  tellUploaded()
  return { address: picture.path, id: String(data?.id ?? '') }
}
