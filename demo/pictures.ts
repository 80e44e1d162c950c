import { Hono } from 'hono'
import { html, raw } from 'hono/html'
import { products, type Kind } from './sale/catalogue.ts'
import { motifs, type Motif } from './motifs.ts'
import { banners } from './agency/news.ts'

const sizes = { card: [350, 210], share: [250, 200], banner: [750, 300] } as const

const motifOf: Record<Kind, Motif> = {
  重疾: 'heart',
  寿险: 'umbrella',
  意外: 'shield',
  医疗: 'kit',
  年金: 'sprout',
  其他: 'house',
}

/** The pictures of the products, by shape and product id, the banners by their place, and covers by their motif. */
export function pictures() {
  const service = new Hono()
  service.get('/cover/:file{[a-z]+-\\d+\\.svg}', (c) => {
    const [motif, name] = c.req.param('file').split('-')
    if (!(motif in motifs)) return c.notFound()
    return c.body(String(draw(motif as Motif, name, sizes.card)), 200, { 'content-type': 'image/svg+xml' })
  })
  return service.get('/:shape/:file', (c) => {
    const shape = c.req.param('shape') as keyof typeof sizes
    const name = c.req.param('file').replace('.svg', '')
    const picture = shape === 'banner' ? bannerPicture(Number(name)) : productPicture(name, sizes[shape])
    return picture ? c.body(String(picture), 200, { 'content-type': 'image/svg+xml' }) : c.notFound()
  })
}

/** What agents have at the head of their own page, half covered by their card. */
export function homepageBanner() {
  const slogan = html`<text x="40" y="74" fill="#fff" font-family="system-ui, sans-serif" font-size="34">
    让保险更简单更快捷
  </text>`
  const picture = String(draw('umbrella', '微主页', [750, 220], slogan))
  return new Hono().get('/bgs.jpg', (c) => c.body(picture, 200, { 'content-type': 'image/svg+xml' }))
}

function productPicture(id: string, size: readonly [number, number] | undefined) {
  const product = products.find((product) => product.id === id)
  if (!product || !size) return
  const motif = /车|驾乘/.test(product.prodName) ? 'car' : motifOf[product.kind]
  return draw(motif, product.prodName, size)
}

function bannerPicture(index: number) {
  const banner = banners[index]
  if (!banner) return
  const { motif, newsName, slogan } = banner
  const text = html`<g fill="#fff" font-family="system-ui, sans-serif">
    <text x="48" y="142" font-size="44" font-weight="600">${newsName}</text>
    <text x="48" y="194" font-size="26" opacity=".9">${slogan}</text>
  </g>`
  return draw(motif, newsName, sizes.banner, text)
}

/** A motif on a soft ground. The name varies the ground, so that neighbours in a list differ. */
function draw(motif: Motif, name: string, [width, height]: readonly [number, number], text: unknown = '') {
  const seed = [...name].reduce((sum, letter) => (sum * 31 + letter.charCodeAt(0)) % 997, 7)
  const hue = motifs[motif].hue + (seed % 25) - 12
  const [from, to] = text ? ['72% 0.13', '58% 0.16'] : ['84% 0.09', '71% 0.125']
  const size = height * 0.54
  const x = text ? width - size : width / 2
  const y = height * 0.49

  return html`<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}">
    <linearGradient id="ground" x2="1" y2="1">
      <stop stop-color="oklch(${from} ${hue - 14})" />
      <stop offset="1" stop-color="oklch(${to} ${hue + 8})" />
    </linearGradient>
    <rect width="${width}" height="${height}" fill="url(#ground)" />
    <circle cx="${width * (0.05 + (seed % 7) / 50)}" cy="${height}" r="${height * 0.36}" fill="#fff" opacity=".12" />
    <g
      transform="translate(${x} ${y}) scale(${size / 100})"
      color="oklch(56% 0.16 ${hue})"
      fill="#fff"
      stroke-linecap="round"
      stroke-linejoin="round"
    >
      <circle r="120" opacity=".1" />
      <circle r="82" opacity=".16" />
      <g transform="rotate(${(seed % 50) - 45})" opacity=".75">
        <circle cx="82" r="7" />
        <circle cx="-82" r="4" />
      </g>
      <ellipse cy="56" rx="42" ry="5" fill="currentColor" opacity=".3" />
      <g transform="translate(-50 -50)">${raw(motifs[motif].figure)}</g>
    </g>
    ${text}
  </svg>`
}
