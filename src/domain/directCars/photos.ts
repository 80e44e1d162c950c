import type { NamedCode } from '../codes'
import { gatewayPhotos } from './codes'
import type { ServedFile } from './quote'

/** What is to be photographed of a car, with the photos that there are. */
export interface PhotoKind extends NamedCode {
  photos: CarPhoto[]
}

export interface CarPhoto {
  address: string
  /** What the service calls it. A photo of this page may have none. */
  id: string
}

/** The photos of a policy by what they show, with their addresses below the `root` of the agency's web server. */
export function photosByKind(kinds: readonly NamedCode[], files: ServedFile[] = [], root = ''): PhotoKind[] {
  // Insurers with a gateway of their own have other kinds, and keep the photos elsewhere.
  const place = kinds === gatewayPhotos ? 'filePath' : 'path'
  return kinds.map((kind) => ({
    ...kind,
    photos: files
      .filter(({ fileType }) => fileType === kind.code)
      .map(({ id = '', [place]: path = '' }) => ({ address: (root + path).replace('/html', ''), id })),
  }))
}
