import { Resvg } from '@resvg/resvg-js'
import canvasKit, { type Path } from 'canvaskit-wasm'
import svg2ttf from 'svg2ttf'

const kit = await canvasKit()

// The em square stands on the line as a Chinese character does, so that glyphs align with text.
const em = 1024
const ascent = 896

export interface Glyph {
  /** Code point and meaning: "e6a6-filter". */
  name: string
  drawing: string
}

export function makeFont(glyphs: Glyph[]) {
  const font = `<svg xmlns="http://www.w3.org/2000/svg"><defs><font id="iconfont" horiz-adv-x="${em}">
    <font-face font-family="iconfont" units-per-em="${em}" ascent="${ascent}" descent="${ascent - em}"/>
    <missing-glyph/>
    ${glyphs.map(glyphElement).join('\n')}
  </font></defs></svg>`
  return svg2ttf(font, { ts: 0 }).buffer
}

function glyphElement({ name, drawing }: Glyph) {
  const [, code, meaning] = name.match(/^([0-9a-f]{4})-([a-z-]+)$/) ?? []
  if (!code) throw new Error(`${name}: a glyph is named by code point and meaning, as in e6a6-filter`)
  return `<glyph glyph-name="${meaning}" unicode="&#x${code};" d="${outline(name, drawing)}"/>`
}

/** The one outline of all that is painted, in font units. White cuts out of what lies below it. */
function outline(name: string, drawing: string) {
  // Every shape becomes a path with all its attributes; what remains around it are moves and turns.
  const plain = new Resvg(drawing).toString()
  if (!plain.includes('<defs/>')) throw new Error(`${name}: a glyph can't have clips, masks or gradients`)

  let shape = new kit.Path()
  const places = [toEm(plain)]
  for (const [tag] of plain.matchAll(/<g\b.*?>|<\/g>|<path.*?>/g)) {
    if (tag === '</g>') places.pop()
    else if (tag.startsWith('<g')) places.push(kit.Matrix.multiply(places.at(-1)!, transform(tag)))
    else shape = paint(shape, tag, places.at(-1)!)
  }
  return shape
    .toSVGString()
    .split(/(?=M)/)
    .map((line) => (isPaintedRight(shape, line) ? line : reverse(line)))
    .join('')
}

/** A font fills what lies to the right of its lines, so a hole must run against the outline around it. */
function isPaintedRight(shape: Path, line: string) {
  const measure = new kit.ContourMeasureIter(kit.Path.MakeFromSVGString(line)!, false, 1).next()!
  // One place may lie in a corner, where both sides look the same; most don't.
  const painted = [0.1, 0.3, 0.5, 0.7, 0.9].filter((place) => {
    const [x, y, dx, dy] = measure.getPosTan(measure.length() * place)
    return shape.contains(x + dy, y - dx)
  })
  return painted.length > 2
}

function reverse(line: string) {
  const points = line.match(/[-\d.e]+ [-\d.e]+/g)!.reverse()
  const curves = line.match(/[LQC]/g)!.reverse()
  const pointsOf: Record<string, number> = { L: 1, Q: 2, C: 3 }
  return `M${points.shift()}${curves.map((curve) => curve + points.splice(0, pointsOf[curve]).join(' ')).join('')}Z`
}

function paint(shape: Path, tag: string, place: number[]) {
  const path = kit.Path.MakeFromSVGString(attribute(tag, 'd')!)!
  if (attribute(tag, 'fill-rule') === 'evenodd') path.setFillType(kit.FillType.EvenOdd)
  const layers = [
    [attribute(tag, 'fill'), path],
    [attribute(tag, 'stroke'), stroke(path, tag)],
  ] as const
  return layers
    .filter(([colour]) => colour && colour !== 'none')
    .reduce((below, [colour, layer]) => {
      const placed = new kit.PathBuilder(layer).transform(place).detach()
      const operation = colour === '#ffffff' ? kit.PathOp.Difference : kit.PathOp.Union
      return kit.Path.MakeFromOp(below, placed, operation)!
    }, shape)
}

function stroke(path: Path, tag: string) {
  const cap = { round: kit.StrokeCap.Round, square: kit.StrokeCap.Square }[attribute(tag, 'stroke-linecap') ?? '']
  const join = { round: kit.StrokeJoin.Round, bevel: kit.StrokeJoin.Bevel }[attribute(tag, 'stroke-linejoin') ?? '']
  const width = Number(attribute(tag, 'stroke-width') ?? 1)
  return path.makeStroked({ width, cap, join, precision: 20 })!
}

function attribute(tag: string, name: string) {
  return tag.match(new RegExp(` ${name}="(.*?)"`))?.[1]
}

function toEm(svg: string) {
  const scale = em / Number(attribute(svg, 'width'))
  return [scale, 0, 0, 0, -scale, ascent, 0, 0, 1]
}

function transform(tag: string) {
  const [a, b, c, d, e, f] = attribute(tag, 'transform')
    ?.match(/-?[\d.]+/g)
    ?.map(Number) ?? [1, 0, 0, 1, 0, 0]
  return [a, c, e, b, d, f, 0, 0, 1]
}
