/** Draws a picture on a white ground, `scale` times as wide and as high. */
export async function drawPicture(address: string, scale: (picture: ImageBitmap) => number) {
  const bitmap = await createImageBitmap(await (await fetch(address)).blob())
  const canvas = document.createElement('canvas')
  canvas.width = Math.round(bitmap.width * scale(bitmap))
  canvas.height = Math.round(bitmap.height * scale(bitmap))
  const drawing = canvas.getContext('2d')!
  drawing.fillStyle = 'white'
  drawing.fillRect(0, 0, canvas.width, canvas.height)
  drawing.drawImage(bitmap, 0, 0, canvas.width, canvas.height)
  bitmap.close()
  return canvas
}

/** The content of a picture file, as a data address. */
export async function readDataUrl(address: string) {
  const file = await (await fetch(address)).blob()
  return new Promise<string>((resolve, reject) => {
    const reader = new FileReader()
    reader.onload = () => resolve(reader.result as string)
    reader.onerror = () => reject(reader.error)
    reader.readAsDataURL(file)
  })
}

/** The content alone, as base64 text. */
export async function readBase64(address: string) {
  const dataUrl = await readDataUrl(address)
  return dataUrl.slice(dataUrl.indexOf(',') + 1)
}

/**
 * A part of a page as it stands there, sharp enough to be printed: the data address of a PNG. A picture on it that can't be
 * read leaves a gap. Fails where that one tells something, as a code to scan does.
 */
export async function photograph(element: HTMLElement) {
  const { snapdom } = await import('@zumer/snapdom')
  const missing: string[] = []
  const canvas = await snapdom.toCanvas(element, {
    scale: 3,
    dpr: 1,
    backgroundColor: '#fff',
    reconcile: true,
    placeholders: false,
    fallbackURL({ element }) {
      if (element?.alt) missing.push(element.alt)
      return ''
    },
  })
  if (missing.length) throw new Error(`Unreadable: ${missing.join()}`)
  return canvas.toDataURL()
}
