import { createHash, sign, type KeyObject } from 'node:crypto'
import { Hono } from 'hono'
import { ok } from '../http.ts'
import type { Store } from '../store.ts'

export interface Release {
  version: string
  /** A resource package, or an installer that the agent may decline or must take. */
  kind: 'package' | 'installer' | 'forced'
}

/** A zip archive with one small index.html. */
const archive = Buffer.from(
  'UEsDBBQAAAAIAAAAIVjU81vaUQAAAFIAAAAKAAAAaW5kZXguaHRtbLNRTMlPLqksSFXIKMnNsbPJTS1JVEjOSCwqTi2xVSotSdO1ULKzKcksyU' +
    'm1C0nNycksy7fRh3BtCuye7ZnyfMmuZ7O3PJu24WlPq41+gR0XAFBLAQIUAxQAAAAIAAAAIVjU81vaUQAAAFIAAAAKAAAAAAAAAAAAAACAAQAA' +
    'AABpbmRleC5odG1sUEsFBgAAAAABAAEAOAAAAHkAAAAAAA==',
  'base64',
)

export function version(demo: Store, signingKey: KeyObject) {
  return (
    new Hono()
      .get('/queryVersion', (c) => {
        const { version, kind } = demo.release ?? { version: c.req.query('version'), kind: 'installer' }
        const download = (extension: string) => new URL(`download/tellivo-${version}.${extension}`, c.req.url).href
        return ok({
          version,
          wgtUrl: kind === 'package' ? download('zip') : '',
          force: kind === 'forced',
          apkUrl: download('apk'),
          iosUrl: 'https://apps.apple.com/cn/',
        })
      })

      // Beside every file lies its signature, under the same name with ".sig" behind.
      .get('/download/:file', (c) =>
        c.req.param('file').endsWith('.sig')
          ? c.text(signature(archive, signingKey))
          : c.body(archive, 200, { 'content-type': 'application/octet-stream' }),
      )
  )
}

/** Signs the file's SHA-256 digest, so that the app can check a large file piece by piece. */
function signature(file: Buffer, key: KeyObject) {
  const digest = createHash('sha256').update(file).digest()
  return sign('sha256', digest, { key, dsaEncoding: 'ieee-p1363' }).toString('base64')
}
