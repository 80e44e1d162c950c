import { copyFileSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { Resvg } from '@resvg/resvg-js'

const source = 'src/static/phone'
const sourceSize = 1024

const densities = { mdpi: 1, hdpi: 1.5, xhdpi: 2, xxhdpi: 3, xxxhdpi: 4 }

function draw(picture: Buffer, size: number) {
  const href = `data:image/png;base64,${picture.toString('base64')}`
  const drawing = `<svg xmlns="http://www.w3.org/2000/svg"><image href="${href}" width="${size}" height="${size}"/></svg>`
  return new Resvg(drawing).render().asPng()
}

/** In steps of a half: a larger one would skip pixels and leave ragged edges. */
function shrink(picture: Buffer, size: number, from = sourceSize): Buffer {
  return from > size * 2 ? shrink(draw(picture, from / 2), size, from / 2) : draw(picture, size)
}

/** The App Store refuses an icon whose file provides for transparency, used or not. */
function withoutTransparency(picture: Buffer) {
  const name = picture.indexOf('tRNS')
  if (name < 0) return picture
  const start = name - 4
  const end = name + 8 + picture.readUInt32BE(start)
  return Buffer.concat([picture.subarray(0, start), picture.subarray(end)])
}

export function placeAndroidPictures(project: string) {
  const resources = `${project}/app/src/main/res`
  const icon = readFileSync(`${source}/icon.png`)
  const foreground = readFileSync(`${source}/icon-foreground.png`)
  for (const [density, scale] of Object.entries(densities)) {
    writeFileSync(`${resources}/mipmap-${density}/ic_launcher.png`, shrink(icon, 48 * scale))
    writeFileSync(`${resources}/mipmap-${density}/ic_launcher_foreground.png`, shrink(foreground, 108 * scale))
  }
  // Android makes the round icon and the start picture from these two.
  const needless = readdirSync(resources, { recursive: true, encoding: 'utf8' })
    .filter((file) => /(splash\.png|ic_launcher_round\.\w+)$/.test(file))
  for (const file of needless) rmSync(`${resources}/${file}`)
}

export function placeIosPictures(project: string) {
  const assets = `${project}/App/App/Assets.xcassets`
  writeFileSync(`${assets}/AppIcon.appiconset/AppIcon-512@2x.png`, withoutTransparency(readFileSync(`${source}/icon.png`)))
  for (const copy of ['', '-1', '-2']) {
    copyFileSync(`${source}/splash.png`, `${assets}/Splash.imageset/splash-2732x2732${copy}.png`)
  }
}
