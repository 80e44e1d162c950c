// Signs what the app downloads and installs; the signature has to lie beside the file on the server.
//   npm run sign -- package.zip --key private.pem   writes package.zip.sig
//   npm run sign -- --new-key private.pem           makes a key and prints the build setting that goes with it
import { createHash, generateKeyPairSync, sign } from 'node:crypto'
import { readFileSync, writeFileSync } from 'node:fs'
import { parseArgs } from 'node:util'

const { values, positionals: files } = parseArgs({
  allowPositionals: true,
  options: { key: { type: 'string' }, 'new-key': { type: 'string' } },
})

function makeKey(file: string) {
  const { publicKey, privateKey } = generateKeyPairSync('ec', { namedCurve: 'P-256' })
  // Never in place of a key that is there: the installed apps would refuse every further update.
  writeFileSync(file, privateKey.export({ type: 'pkcs8', format: 'pem' }), { mode: 0o600, flag: 'wx' })
  console.log(`TELLIVO_UPDATE_KEY=${publicKey.export({ type: 'spki', format: 'der' }).toString('base64')}`)
}

/** The digest is signed, not the file, so that a phone can check a large file piece by piece. */
function signature(file: string, key: string) {
  const digest = createHash('sha256').update(readFileSync(file)).digest()
  return sign('sha256', digest, { key, dsaEncoding: 'ieee-p1363' }).toString('base64')
}

if (values['new-key']) {
  makeKey(values['new-key'])
} else if (values.key && files.length) {
  const key = readFileSync(values.key, 'utf8')
  for (const file of files) writeFileSync(`${file}.sig`, signature(file, key))
} else {
  console.error('usage: npm run sign -- package.zip --key private.pem\n       npm run sign -- --new-key private.pem')
  process.exitCode = 1
}
