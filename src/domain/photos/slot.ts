import { sameCode, type Code } from '../codes'

/** A photo that an application may need. */
export interface PhotoSlot {
  /** What it shows, by the number that the services have for it. */
  type: string
  name: string
  /** Whether the application needs it. Only then it is asked for. */
  needed: boolean
  /** Whom it shows, by their id number, where the application can still change. */
  person?: string
  /** The address of the picture; none: it is still to be taken. */
  photo?: string
  /** The service has that picture already. */
  stored?: boolean
  /** Which card, and which side of it, as the services number them. */
  cardType?: string
  /** What was read from the card, as JSON text. */
  imgInfo?: string
  /** To be read before the picture is taken. */
  tips?: string
}

/** A photo as a saved application tells of it. */
export interface StoredPhoto {
  clientDataType: Code
  clientDataPath: string
  imgInfo?: string
}

/** Photos that an application needs, with what they show: "331 人身保险投保提示书正面". */
export const neededSlots = (...rows: string[]): PhotoSlot[] =>
  rows.map((row) => {
    const [type, name] = row.split(' ')
    return { type, name, needed: true }
  })

/** Whom photos show, by their numbers. */
export type Photographed = Partial<Record<string, string>>

export const personsIn = (slots: PhotoSlot[]): Photographed =>
  Object.fromEntries(slots.map(({ type, person }) => [type, person]))

/** What the service has is needed, whatever the rules say, unless it is known to show somebody else. */
export const withStored = (slots: PhotoSlot[], photos: StoredPhoto[] = [], photographed?: Photographed) =>
  slots.map((slot): PhotoSlot => {
    const photo = photos.findLast(({ clientDataType }) => sameCode(clientDataType, slot.type))
    if (!photo || (photographed && photographed[slot.type] !== slot.person)) return slot
    return { ...slot, needed: true, photo: photo.clientDataPath, imgInfo: photo.imgInfo, stored: true }
  })
