import { onPhone, system } from './system'

/** Android saves into albums only; the app's own one is made with its first picture. */
async function albumOnAndroid() {
  const { Media } = await import('@capacitor-community/media')
  const name = 'Tellivo'
  const { path } = await Media.getAlbumsPath()
  // Refused when the album is there already.
  await Media.createAlbum({ name }).catch(() => {})
  return `${path}/${name}`
}

async function saveOnPhone(dataUrl: string) {
  const { Media } = await import('@capacitor-community/media')
  const albumIdentifier = system.platform === 'android' ? await albumOnAndroid() : undefined
  await Media.savePhoto({ path: dataUrl, albumIdentifier })
}

async function download(dataUrl: string, name: string) {
  const link = document.createElement('a')
  link.href = dataUrl
  link.download = name
  link.click()
}

/** Puts a picture into the photo album; a browser downloads it as a file of that name. Rejects when it fails. */
export const savePicture: (dataUrl: string, name: string) => Promise<void> = onPhone ? saveOnPhone : download
