import { Hono } from 'hono'
import { html, raw } from 'hono/html'
import { paged, readForm, signedIn } from '../http.ts'
import { motifs, type Motif } from '../motifs.ts'
import type { Store } from '../store.ts'

/** The cards that agents send: kind ("0" birthday, "1" festival, "2" good wishes), wish, motif and hue. */
const cards: [cardsType: string, wish: string, line: string, motif: Motif, hue: number][] = [
  ['0', '生日快乐', '愿您岁岁平安，年年有余', 'heart', 8],
  ['0', '福寿安康', '祝您福如东海，寿比南山', 'sprout', 150],
  ['0', '生辰吉乐', '新的一岁，万事胜意', 'umbrella', 300],
  ['0', '又长一岁', '愿你健康快乐地长大', 'car', 250],
  ['1', '新春大吉', '恭祝阖家欢乐，万事如意', 'house', 28],
  ['1', '中秋团圆', '月圆人圆，事事圆满', 'house', 270],
  ['1', '端午安康', '粽叶飘香，平安健康', 'sprout', 170],
  ['2', '平安喜乐', '有我在，您放心', 'shield', 50],
  ['2', '早日康复', '愿您一天比一天好', 'kit', 190],
]

export function greetingCards(demo: Store) {
  return new Hono()
    .get('/picture/:file', (c) => {
      const card = cards[parseInt(c.req.param('file'))]
      return card ? c.body(String(draw(card)), 200, { 'content-type': 'image/svg+xml' }) : c.notFound()
    })
    .post('/queryAll', signedIn(demo), async (c) => {
      const { pathname } = new URL(c.req.url)
      const rows = cards.map(([cardsType], index) => {
        return { id: index + 1, cardsType, cardsUrl: pathname.replace('queryAll', `picture/${index}.svg`) }
      })
      return paged(rows, await readForm(c))
    })
}

function draw([, wish, line, motif, hue]: (typeof cards)[number]) {
  const confetti = Array.from({ length: 26 }, (_, index) => {
    const [x, y] = [(index * 337 + hue * 7) % 876, (index * 613 + hue * 3) % 1340]
    return html`<circle cx="${x}" cy="${y}" r="${6 + (index % 4) * 4}" />`
  })
  return html`<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 876 1599" width="876" height="1599">
    <linearGradient id="ground" x2="0.4" y2="1">
      <stop stop-color="oklch(70% 0.14 ${hue})" />
      <stop offset="1" stop-color="oklch(52% 0.16 ${hue + 14})" />
    </linearGradient>
    <rect width="876" height="1599" fill="url(#ground)" />
    <g fill="#fff" opacity=".28">${confetti}</g>
    <g transform="translate(438 560) scale(4.4)" color="oklch(56% 0.16 ${hue})" fill="#fff" stroke-linejoin="round">
      <circle r="78" opacity=".16" />
      <g transform="translate(-50 -50)">${raw(motifs[motif].figure)}</g>
    </g>
    <g fill="#fff" font-family="system-ui, sans-serif" text-anchor="middle">
      <text x="438" y="1110" font-size="132" font-weight="700" letter-spacing="14">${wish}</text>
      <text x="438" y="1200" font-size="44">${line}</text>
    </g>
  </svg>`
}
