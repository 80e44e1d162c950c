import { generateKeyPairSync } from 'node:crypto'

/** What update packages are signed with, and the public key (base64, SPKI) by which the app knows them. */
export function createSigningKey() {
  const { publicKey, privateKey } = generateKeyPairSync('ec', { namedCurve: 'P-256' })
  return { privateKey, updateKey: publicKey.export({ type: 'spki', format: 'der' }).toString('base64') }
}
