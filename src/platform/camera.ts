import { hideWaiting, toast, showWaiting } from '@/prompts'
import { requestPermissions } from './permissions'
import { drawPicture } from './picture'
import { onPhone } from './system'

type Source = 'album' | 'camera'

/** A picture file: an address that an image can show and `fetch` can read, and its size in bytes. */
export interface Picture {
  path: string
  size: number
}

/** A phone asks where the pictures come from; the file chooser of a browser offers both by itself. */
async function chooseSource(): Promise<Source | undefined> {
  if (!onPhone) return 'album'
  const { ActionSheet, ActionSheetButtonStyle } = await import('@capacitor/action-sheet')
  const { index } = await ActionSheet.showActions({
    options: [{ title: '拍照' }, { title: '从相册选择' }, { title: '取消', style: ActionSheetButtonStyle.Cancel }],
    cancelable: true,
  })
  return (['camera', 'album'] as const)[index]
}

async function pick(source: Source, count: number) {
  const { Camera } = await import('@capacitor/camera')
  if (source === 'camera') return [await Camera.takePhoto({ webUseInput: true })]
  const { results } = await Camera.chooseFromGallery({ allowMultipleSelection: count > 1, limit: count })
  // Browsers and older phones know no limit.
  return results.slice(0, count)
}

async function pathsFrom(source: Source, count: number) {
  try {
    return (await pick(source, count)).map(({ webPath }) => webPath!)
  } catch (error) {
    if (!/cancel/i.test(String(error))) toast('无法使用相机或相册，请检查应用权限')
    return []
  }
}

export async function measure(path: string): Promise<Picture> {
  const { size } = await (await fetch(path)).blob()
  return { path, size }
}

/** A copy of the picture as a JPEG, `scale` times as wide and as high. */
export async function compressImage(path: string, { scale = 1, quality = 0.8 } = {}): Promise<Picture> {
  const canvas = await drawPicture(path, () => scale)
  const copy = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/jpeg', quality))
  if (!copy) throw new Error('The picture is too large to draw')
  return { path: URL.createObjectURL(copy), size: copy.size }
}

/** The picture or its compressed copy, whichever is smaller. */
async function shrink(path: string) {
  const picture = await measure(path)
  const copy = await compressImage(path).catch(() => picture)
  return copy.size < picture.size ? copy : picture
}

async function shrinkAll(paths: string[]) {
  showWaiting('图片处理中')
  try {
    const pictures: Picture[] = []
    // One after the other: drawn, a photo takes 50 MB.
    for (const path of paths) pictures.push(await shrink(path))
    return pictures
  } finally {
    hideWaiting()
  }
}

interface Wanted {
  most?: number
  from?: Source
  /** Phones compress pictures otherwise. */
  original?: boolean
}

/** Lets the agent take or choose pictures. Asks for the album and for the camera; either is enough to go on. */
export async function takePictures({ most = 1, from, original }: Wanted = {}): Promise<Picture[]> {
  const album = await requestPermissions('WRITE_EXTERNAL_STORAGE')
  const camera = await requestPermissions('CAMERA')
  if (album !== 1 && camera !== 1) return []
  const source = from ?? (await chooseSource())
  const paths = source ? await pathsFrom(source, most) : []
  return onPhone && !original && paths.length ? shrinkAll(paths) : Promise.all(paths.map(measure))
}
