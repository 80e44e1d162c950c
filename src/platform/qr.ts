import { encode } from 'uqr'

/** Readers need four light modules around the code. */
const quietZone = 4

/**
 * The text as a QR code: the data URL of a square PNG, `size` pixels wide. It is larger for a long text, whose modules
 * would blur when the picture is sent on.
 */
export function createQrCodeImg(text: string, { size: least }: { size: number }) {
  const { data, size: modules } = encode(text, { border: quietZone, boostEcc: true })
  const size = least < modules * 3 ? modules * 6 : least
  const canvas = document.createElement('canvas')
  canvas.width = canvas.height = size
  const drawing = canvas.getContext('2d')!
  drawing.fillStyle = 'white'
  drawing.fillRect(0, 0, size, size)
  drawing.fillStyle = 'black'
  // On whole pixels, so that every edge is sharp.
  const edge = (module: number) => Math.round((module * size) / modules)
  data.forEach((row, y) =>
    row.forEach((dark, x) => {
      if (dark) drawing.fillRect(edge(x), edge(y), edge(x + 1) - edge(x), edge(y + 1) - edge(y))
    }),
  )
  return canvas.toDataURL('image/png')
}
