import UPNG from 'upng-js'
import { encode } from 'uqr'

/** The text as a QR code: a PNG. */
export function qrCode(text: string) {
  const dot = 8
  const { data, size } = encode(text, { border: 4 })
  const width = size * dot
  const pixels = new Uint8Array(width * width * 4).fill(255)
  for (let place = 0; place < width * width; place++) {
    const isDark = data[Math.floor(place / width / dot)][Math.floor((place % width) / dot)]
    if (isDark) pixels.fill(0, place * 4, place * 4 + 3)
  }
  return Buffer.from(UPNG.encode([pixels.buffer], width, width, 0))
}
