import { askToLeave } from '@/components/underWay'
import { RequestFailure, upload, type Envelope } from '@/http'
import type { Page } from '@/page'
import { compressImage, type Picture } from '@/platform/camera'

/** For `useUnderWay`, while photos are on their way. */
export const photosUnderWay = { text: '照片正在上传。现在离开，所有照片需要重新上传。', stay: '继续上传' }

/**
 * Back asks before photos are lost that only the page has. The returned function says that those there now are safe: the
 * service has them, or an earlier page.
 */
export function useUnsent(page: Page, photos: () => (string | undefined)[], leave?: () => void) {
  let safe: (string | undefined)[] = []
  const isUnsent = (photo?: string) => photo !== undefined && !safe.includes(photo)
  askToLeave(page, () => photos().some(isUnsent) && '离开后，未上传的照片将丢失。', { leave })
  return () => void (safe = [...photos()])
}

/** Up to how many bytes pictures are sent as they are, unless whoever takes them has another limit. */
const usualLimit = 1_024_000

/** The address of a picture that isn't too large to send: its own, or that of a copy half as wide. */
export async function fitting({ path, size }: Picture, limit = usualLimit) {
  return size > limit ? (await compressImage(path, { scale: 0.5, quality: 1 })).path : path
}

/** Has work done with such an address. A copy that was made for it goes with the work, the picture itself stays. */
export async function withFitting<T>(picture: Picture, work: (path: string) => Promise<T>, limit?: number) {
  const path = await fitting(picture, limit)
  return work(path).finally(() => path !== picture.path && URL.revokeObjectURL(path))
}

/** Gives nothing without a reply, or without the photo: it may have gone from the phone meanwhile. */
export async function sendPhoto<Data>(...photo: Parameters<typeof upload>) {
  try {
    return await upload<Envelope<Data>>(...photo)
  } catch (error) {
    if (!(error instanceof RequestFailure)) console.error('photo', error)
  }
}
