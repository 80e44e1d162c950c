import { sameCode, type Code } from '../codes'
import { amountField, type Device } from './devices'
import { isNewEnergy, type ChargingPost, type CoverItem, type Vehicle } from './quoteForm'
import type { CoverKind, CoverValue } from './settings'

/** A commercial cover, as the agent decides on it. */
export interface Cover {
  kind: CoverKind
  /** What can be insured only together with it. */
  addOns: Cover[]
  isTaken: boolean
  /** Chosen from the values of its kind. */
  value?: CoverValue
  /** Typed, where there is nothing to choose from. */
  amount: string
  days: number
  /** It shares its amount with others. */
  isShared: boolean
  /** The charging posts that it insures. */
  posts: Device[]
}

/** The kinds that a car can have: 1 compulsory, 2 commercial, 3 a service. */
export function kindsFor(car: Vehicle, type: 1 | 2 | 3, kinds: CoverKind[]) {
  const energy = isNewEnergy(car) ? 1 : 0
  return kinds.filter((kind) => sameCode(kind.type, type) && sameCode(kind.newEnergy, energy))
}

export const coverOf = (kind: CoverKind): Cover => ({
  kind,
  addOns: (kind.childRiskInfoList ?? []).map(coverOf),
  isTaken: false,
  value: kind.selectItem?.value ? kind.selectItem : undefined,
  amount: '',
  days: 1,
  isShared: false,
  posts: [],
})

const hasValues = ({ kind }: Cover) => Boolean(kind.itemList?.length)

/** Nearly everybody insures others for two millions. */
const usualValue = ({ riskCode, itemList = [] }: CoverKind) =>
  itemList.find(({ value }) => riskCode === '10002' && sameCode(value, 2000000)) ?? itemList[0]

/** An add-on brings its main cover along. */
export function take(cover: Cover, main = cover) {
  for (const taken of [main, cover]) {
    taken.isTaken = true
    taken.value ??= usualValue(taken.kind)
  }
}

/** A main cover takes its add-ons along. What was decided about them stays. */
export function drop(cover: Cover) {
  for (const dropped of [cover, ...cover.addOns]) dropped.isTaken = false
}

/** Changes what is decided about a cover, whether it is taken or not. */
export const decide = (cover: Cover, decision: Partial<Cover>) => void Object.assign(cover, decision)

/** Decides as an earlier quote or order did. Which charging posts it insured has to be chosen anew. */
export function takeAgain(covers: Cover[], items: CoverItem[]) {
  for (const item of items) {
    const isMeant = ({ kind }: Cover) => sameCode(kind.riskCode, item.coverageCode)
    const own = covers.filter(isMeant)
    const meant = own.length ? own : covers.flatMap(({ addOns }) => addOns.filter(isMeant))
    meant.forEach((cover) => repeat(cover, item))
  }
}

function repeat(cover: Cover, { insuredAmount, deductionRate, unitAmount, subsidiary, sharedAmount }: CoverItem) {
  const { kind } = cover
  const value = kind.showDay ? unitAmount : isRate(kind) ? deductionRate : insuredAmount
  cover.isTaken = true
  cover.value = kind.itemList?.find((row) => sameCode(row.value, value))
  if (!hasValues(cover)) cover.amount = String(insuredAmount ?? '')
  cover.days = Number(subsidiary ?? cover.days)
  cover.isShared = sharedAmount ?? false
}

/** Its value is what the insured bear themselves, in per cent. */
const isRate = ({ riskName }: CoverKind) => riskName === '绝对免赔率'

const takenOf = (covers: Cover[]) => covers.filter(({ isTaken }) => isTaken)

/** Why the insurers can't be asked for these covers. */
export function coverFault(covers: Cover[]) {
  const taken = takenOf(covers.filter(({ kind }) => kind.isMain).flatMap((cover) => [cover, ...cover.addOns]))
  const withoutPosts = taken.find(({ kind, posts }) => kind.chargingType && !posts.length)
  if (withoutPosts) return `请先添加${withoutPosts.kind.riskName}设备信息`
  // An earlier order may have had one that isn't offered any more.
  const withoutValue = taken.find((cover) => hasValues(cover) && !cover.kind.sameToMain && !cover.value)
  if (withoutValue) return `请选择${withoutValue.kind.riskName}保额`
  if (!taken.length) return '请选择商业险险种'
}

/** What the insurers are asked for: each main cover, followed by its add-ons. */
export const coverItems = (covers: Cover[]) =>
  takenOf(covers).flatMap((main) => [main, ...takenOf(main.addOns)].map((cover) => itemOf(cover, main)))

const amountOf = (cover: Cover): Code => (hasValues(cover) ? cover.value?.value : cover.amount)

function itemOf(cover: Cover, main: Cover): CoverItem {
  const { kind, days, posts, isShared } = cover
  const item: CoverItem = { coverageCode: kind.riskCode }
  const amount = amountOf(kind.sameToMain ? main : cover)
  if (amount) item[isRate(kind) ? 'deductionRate' : 'insuredAmount'] = amount
  if (kind.showDay) Object.assign(item, { subsidiary: days, unitAmount: amount })
  if (kind.showShare && isShared) item.sharedAmount = true
  if (kind.chargingType && posts.length) {
    const field = `${amountField(kind.chargingType)}Value` as const
    item.chargingPostCoverageExtList = posts.map((post) => ({
      chargingPostCode: post.chargingCode,
      insuredAmount: post[field],
    }))
  }
  return item
}

/** The posts that are insured, once for each cover; those of the last one come first. */
export const insuredPosts = (covers: Cover[]): ChargingPost[] =>
  takenOf(covers)
    .flatMap(({ addOns }) => takenOf(addOns).filter(({ kind }) => kind.chargingType))
    .reverse()
    .flatMap(({ posts }) => posts)
    .map((post) => ({
      chargingPostAddress: post.chargingLocation,
      chargingPostAddressType: post.chargingLocatypeValue,
      chargingPostCode: post.chargingCode,
      chargingPostKind: post.chargingTypeValue,
      chargingPostType: post.chargingModel,
      chargingPostYearLimit: post.chargingDateValue,
      subjectName: post.chargingName,
    }))
