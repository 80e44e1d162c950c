import { createQrCodeImg } from '@/platform/qr'
import type { Agent } from '@/session'

const width = 876
/** What the agent signs on, at the foot of the card. */
const band = { left: 28, height: 222, below: 24 }

async function readImage(address: string) {
  const image = new Image()
  image.src = address
  await image.decode()
  return image
}

/** A card's picture by its address. Fetched first: a canvas gives nothing back of what it drew from another site. */
async function readPicture(address: string) {
  const reply = await fetch(address)
  if (!reply.ok) throw new Error(`${address}: ${reply.status}`)
  const copy = URL.createObjectURL(await reply.blob())
  return readImage(copy).finally(() => URL.revokeObjectURL(copy))
}

/** Phones that scan it offer to keep the agent among their contacts. */
const contact = ({ agentName = '', agentPhone = '' }: Partial<Agent>) =>
  ['BEGIN:VCARD', 'VERSION:3.0', `N:${agentName}`, `FN:${agentName}`, `TEL:${agentPhone}`, 'END:VCARD'].join('\n')

/** The card with the agent's name, phone and contact code on it, and the day: the data address of a JPEG. */
export async function signedCard(address: string, agent: Partial<Agent>, day: string) {
  const [card, code] = await Promise.all([
    readPicture(address),
    readImage(createQrCodeImg(contact(agent), { size: 320 })),
  ])
  const canvas = document.createElement('canvas')
  canvas.width = width
  canvas.height = Math.round((card.naturalHeight / card.naturalWidth) * width)
  const drawing = canvas.getContext('2d')!
  drawing.drawImage(card, 0, 0, canvas.width, canvas.height)

  const top = canvas.height - band.below - band.height
  drawing.fillStyle = 'rgb(0 0 0 / 45%)'
  drawing.beginPath()
  drawing.roundRect(band.left, top, width - 2 * band.left, band.height, 20)
  drawing.fill()
  drawing.drawImage(code, width - band.left - band.height + 20, top + 20, band.height - 40, band.height - 40)

  const lines = [
    { text: agent.agentName, size: 44, y: 78 },
    { text: agent.agentPhone, size: 40, y: 136 },
    { text: day.replaceAll('-', '/'), size: 30, y: 186 },
  ]
  drawing.fillStyle = 'white'
  for (const { text = '', size, y } of lines) {
    drawing.font = `${size}px ${getComputedStyle(document.body).fontFamily}`
    drawing.fillText(text, band.left + 36, top + y, 520)
  }
  return canvas.toDataURL('image/jpeg', 0.9)
}
