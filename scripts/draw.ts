// Makes the pictures and the icon font in src/static from the drawings beside them:
//   drawings/img/tab/img1.svg       becomes img/tab/img1.png, as large as its width and height say
//   drawings/icon/e6a6-filter.svg   becomes the glyph U+E6A6 of icon/iconfont.ttf
// Icons stand on a grid of 24 with lines 1.5 wide. In a glyph, white cuts out of what is painted below it.
import { mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs'
import { basename, dirname, join } from 'node:path'
import { Resvg } from '@resvg/resvg-js'
import UPNG from 'upng-js'
import { makeFont } from './draw/font'

const target = 'src/static'
const source = `${target}/drawings`

/** A drawing with the drawings it shows (`<image href="…svg" … />`) put in place. */
function readDrawing(file: string) {
  return readFileSync(file, 'utf8').replace(/<image href="(.+?\.svg)"(.*?)\/>/g, (_, href, place) =>
    readFileSync(join(dirname(file), href), 'utf8').replace('<svg', `<svg${place}`),
  )
}

function makePicture(drawing: string) {
  const picture = UPNG.decode(Uint8Array.from(new Resvg(drawing).render().asPng()).buffer)
  // Written anew with no more colours and no more transparency than it has: a fraction of the size.
  return Buffer.from(UPNG.encode(UPNG.toRGBA8(picture), picture.width, picture.height, 0))
}

function save(file: string, content: Uint8Array) {
  mkdirSync(dirname(join(target, file)), { recursive: true })
  writeFileSync(join(target, file), content)
  console.log(`${file}  ${content.length} bytes`)
}

const files = readdirSync(source, { recursive: true, encoding: 'utf8' })
  .filter((file) => file.endsWith('.svg'))
  .sort()
const glyphs = files.filter((file) => dirname(file) === 'icon')
// What lies in no folder is only shown by other drawings.
const pictures = files.filter((file) => !['.', 'icon'].includes(dirname(file)))

save(
  'icon/iconfont.ttf',
  makeFont(glyphs.map((file) => ({ name: basename(file, '.svg'), drawing: readDrawing(join(source, file)) }))),
)
for (const file of pictures) save(file.replace(/svg$/, 'png'), makePicture(readDrawing(join(source, file))))
