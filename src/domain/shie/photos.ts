import type { Code } from '../codes'
import { neededSlots, type PhotoSlot } from '../photos/slot'
import { offeredCodes, type DictionaryRow } from './settings'

/** A place for a photo of a car order. */
export interface OrderPhoto extends PhotoSlot {
  /** The platform's picture for this place, also after it has been taken away here. */
  imgId?: Code
}

export interface PhotoGroup {
  title: string
  photos: OrderPhoto[]
}

/** A photo as the platform tells of it. */
export interface StoredImage {
  kindType: string
  kindTypeDesc: string
  imgUrl: string
  imgId: Code
}

/** What every order has a place for. */
const usual = (): PhotoGroup[] => [
  { title: '上传行驶证正副本', photos: neededSlots('3 正本', '4 副本') },
  { title: '上传车主身份证', photos: neededSlots('24 人像面', '25 国徽面') },
  { title: '上传投保人身份证', photos: neededSlots('27 人像面', '28 国徽面') },
  { title: '上传被保人身份证', photos: neededSlots('0 头像页', '1 国徽页') },
  { title: '上传合格证或购车发票', photos: neededSlots('19 合格证', '14 购车发票') },
]
const others = '上传其他证件信息'

const placesIn = (groups: PhotoGroup[]) => groups.flatMap(({ photos }) => photos)

/** Makes a place for a photo of another kind. */
export function addPlace(groups: PhotoGroup[], type: string, name: string) {
  let group = groups.find(({ title }) => title === others)
  if (!group) groups.push((group = { title: others, photos: [] }))
  const place: OrderPhoto = { type, name, needed: true }
  group.photos.push(place)
  return place
}

/** The photos that the platform has, each in its place. */
export function photoGroups(images: StoredImage[] = []) {
  const groups = usual()
  const places = placesIn(groups)
  for (const { kindType, kindTypeDesc, imgUrl: photo, imgId } of images) {
    const place = places.find(({ type }) => type === kindType) ?? addPlace(groups, kindType, kindTypeDesc)
    Object.assign(place, { photo, imgId, stored: true })
  }
  return groups
}

/** Changes may have arrived although the platform didn't say so: sent again, each new photo replaces itself. */
export function recognizeSent(groups: PhotoGroup[], images: StoredImage[] = []) {
  const places = placesIn(groups)
  // What was replaced or taken away can't be so once more.
  for (const place of places) if (!images.some(({ imgId }) => imgId === place.imgId)) place.imgId = undefined
  for (const { kindType, imgId } of images) {
    if (places.some((place) => place.imgId === imgId)) continue
    const sent = places.find((place) => place.type === kindType && place.imgId === undefined)
    if (sent) sent.imgId = imgId
  }
}

/** The kinds that places are made for only when they are wanted. */
export function otherKinds(dictionary: DictionaryRow[]) {
  const places = placesIn(usual())
  return offeredCodes(dictionary, 15).filter(({ code }) => !places.some(({ type }) => type === code))
}

export interface PhotoChange {
  kindType: string
  /** 1 a new picture, 2 one in the place of the platform's, 3 none in its place. */
  status: '1' | '2' | '3'
  imgId: Code
  photo?: string
}

/** What the platform doesn't know yet. */
export const changesOf = (groups: PhotoGroup[]) =>
  placesIn(groups).flatMap(({ type: kindType, photo, stored, imgId }): PhotoChange[] => {
    if (stored) return []
    if (photo) return [{ kindType, status: imgId === undefined ? '1' : '2', imgId: imgId ?? '', photo }]
    return imgId === undefined ? [] : [{ kindType, status: '3', imgId }]
  })
