import { sameCode, type Code } from '../codes'
import { newEnergyPlate } from './codes'
import type { CoverEntry } from './quote'

/* The kinds of commercial cover: what can be chosen of each, what depends on what, and what is sent. */

type Field = 'amount' | 'quantity' | 'deductibleRate'

interface Option {
  label: string
  value: string
}

/** A kind of cover with what is chosen of it. */
export interface CoverRow {
  kindCode: string
  name: string
  /** Tells apart kinds of the same name. */
  subtitle: string
  /** The first one means that the kind isn't taken. Without options it is only taken or not. */
  options?: Option[]
  /** Where the chosen option is sent. */
  field?: Field
  /** What is sent there of a kind without options. */
  fixed?: string
  isNewEnergy: boolean
  /** The kinds that can be taken only with this one. */
  children: string[]
  /** The position of the chosen option; of a kind without options 1 if it is taken. */
  chosen: number
  isHidden: boolean
  /** What it costs, in a quote. */
  premium?: CoverEntry['premium']
}

/** What an insurer offers otherwise. */
export interface CoverVariant {
  /** Kinds of which a number can be taken, with the numbers: "5 10 15". */
  counts?: Record<string, string>
  children?: Record<string, string>
  /** The kinds that it doesn't have for a car with this plate. */
  without?: (licenseNo: string) => string[]
  /** A kind that it doesn't insure without another. */
  together?: [kind: string, other: string]
}

const notTaken: Option = { label: '不投保', value: '' }

/** "500 1万 50元/天" as what is shown and what is sent. */
const optionsOf = (labels: string): Option[] => labels.split(' ').map((label) => ({ label, value: valueOf(label) }))

function valueOf(label: string) {
  const number = parseFloat(label)
  if (label.includes('%')) return String(number / 100)
  return String(label.includes('万') ? number * 10_000 : number)
}

const countsOf = (numbers: string) => optionsOf(numbers.replace(/\d+/g, '$&次'))

/** Kinds with the same options name them by a word. */
const sharedOptions: Record<string, string> = {
  责任: '10万 15万 20万 30万 50万 100万 150万 200万 250万 300万 350万 400万 500万 1000万',
  座位: '1万 2万 3万 4万 5万 10万 20万 50万 100万',
  抚慰: '1万 2万 3万 4万 5万 10万',
  医保: '1万 2万 5万 10万',
  免赔: '5% 10% 15% 20%',
  次数: '1次 2次 3次 4次 5次 6次 7次 8次 9次 10次',
}

/** Code; name and subtitle; options, or the number that is sent instead; where it is sent; kinds that depend on it. */
const table = `
  051050 | 车辆损失险 | | | 051054 051056 051058 051059 051064 051079 051080 051081 051065
  051051 | 第三者责任险 | 责任 | amount | 051061 051062 051063 051066
  051052 | 机动车车上人员责任保险-司机 | 座位 | amount | 051083 051072 051067
  051053 | 机动车车上人员责任保险-乘客 | 座位 | amount | 051071 051073 051068
  051054 | 附加车轮单独损失险 | 500 1000 2000 3000 4000 5000 8000 10000 | amount |
  051056 | 附加车身划痕损失险 | 2000 5000 10000 | amount |
  051058 | 附加修理期间费用补偿险（每日补偿金额） | 50元/天 80元/天 100元/天 150元/天 200元/天 300元/天 | amount | 051058-2
  051058-2 | 附加修理期间费用补偿险（补偿天数） | 10 20 30 40 50 60 70 80 90 | quantity |
  051059 | 附加发动机进水损坏除外特约条款 | | |
  051061 | 附加精神损害抚慰金责任险（机动车第三者责任保险） | 抚慰 | amount |
  051083 | 附加精神损害抚慰金责任险（车上人员责任保险（司机）） | 抚慰 | amount |
  051071 | 附加精神损害抚慰金责任险（车上人员责任保险（乘客）） | 抚慰 | amount |
  051062 | 附加法定节假日限额翻倍险 | | |
  051063 | 附加医保外用药责任险（机动车第三者责任保险） | 医保 | amount |
  051072 | 附加医保外用药责任险（第三者车上人员责任保险（司机）） | 医保 | amount |
  051073 | 附加医保外用药责任险（第三者车上人员责任保险（乘客）） | 1万/座 2万/座 5万/座 10万/座 | amount |
  051064 | 附加机动车增值服务特约条款（道路救援服务） | 7次 12次 17次 22次 | quantity |
  051079 | 附加机动车增值服务特约条款（车辆安全检测） | | |
  051080 | 附加机动车增值服务特约条款（代为驾驶服务） | 次数 | quantity |
  051081 | 附加机动车增值服务特约条款（代为送检服务） | =1 | quantity |
  051065 | 附加绝对免赔率特约险（机动车损失保险） | 免赔 | deductibleRate |
  051066 | 附加绝对免赔率特约险（机动车第三者责任保险） | 免赔 | deductibleRate |
  051067 | 附加绝对免赔率特约险（第三者车上人员责任保险（司机）） | 免赔 | deductibleRate |
  051068 | 附加绝对免赔率特约险（第三者车上人员责任保险（乘客）） | 免赔 | deductibleRate |
  051085 | 附加外部电网故障损失险 | =1 | quantity |
  051086 | 附加自用充电桩损失保险 | 2000 5000 10000 20000 | amount |
  051087 | 附加自用充电桩责任保险 | 1万 2万 3万 5万 10万 20万 30万 50万 | amount |
  051089 | 附加火灾事故限额翻倍险 | 2倍 3倍 4倍 | quantity |`

/** The days of `repairs` are chosen in a row of their own, and sent with it. */
const repairs = '051058'
const repairDays = '051058-2'
const newEnergyKinds = ['051085', '051086', '051087', '051089']
const alwaysOffered = ['051050', '051051', '051052', '051053', ...newEnergyKinds]

/** Kinds whose choice asks for more. */
const safetyCheck = '051079'
export const roadRescue = '051064'
const pileKinds = ['051086', '051087']

function rowFrom(line: string): CoverRow {
  const [kindCode, caption, choices, field, children] = line.split('|').map((cell) => cell.trim())
  const [, name, subtitle] = /^([^（]+)(.*)$/.exec(caption)!
  const options = optionsOf(sharedOptions[choices] ?? choices)
  const isFixed = choices.startsWith('=')
  return {
    kindCode,
    name,
    subtitle,
    options: !choices || isFixed ? undefined : kindCode === repairDays ? options : [notTaken, ...options],
    field: (field || undefined) as Field | undefined,
    fixed: isFixed ? choices.slice(1) : undefined,
    isNewEnergy: newEnergyKinds.includes(kindCode),
    children: children ? children.split(' ') : [],
    chosen: 0,
    isHidden: !alwaysOffered.includes(kindCode),
  }
}

/** The kinds that an insurer offers for a car, with nothing chosen. Each call gives rows of its own. */
export function coverRows({ counts = {}, children = {}, without }: CoverVariant = {}, licenseNo = ''): CoverRow[] {
  const missing = without?.(licenseNo) ?? []
  const rows = table.trim().split('\n').map(rowFrom)
  for (const row of rows) {
    const { kindCode } = row
    if (counts[kindCode]) {
      Object.assign(row, { options: [notTaken, ...countsOf(counts[kindCode])], field: 'quantity', fixed: undefined })
    }
    if (children[kindCode]) row.children = children[kindCode].split(' ')
    row.children = row.children.filter((code) => !missing.includes(code))
  }
  return rows.filter(({ kindCode }) => !missing.includes(kindCode))
}

const rowOf = (rows: CoverRow[], code: string) => rows.find(({ kindCode }) => kindCode === code)

/**
 * Shows or hides what depends on a kind, and what depends on that. Of several on which a kind depends, the last one that
 * changed decides.
 */
function showChildren(rows: CoverRow[], { children, chosen, isHidden }: CoverRow) {
  for (const row of rows.filter(({ kindCode }) => children.includes(kindCode))) {
    row.isHidden = isHidden || chosen === 0
    showChildren(rows, row)
  }
}

/** Takes a kind, or not: the position of its option. What is hidden keeps its choice. */
export function chooseCover(rows: CoverRow[], row: CoverRow, position: number) {
  row.chosen = position
  if (row.children.length) showChildren(rows, row)
}

/** Whether a kind is offered for a car with a plate of this colour, as it stands. */
export const isOffered = ({ isNewEnergy, isHidden }: CoverRow, licenseColor: Code) =>
  isNewEnergy ? sameCode(licenseColor, newEnergyPlate) : !isHidden

/** What is sent of the choice: of what is offered, what is taken. */
export function coverEntries(rows: CoverRow[], licenseColor: Code): CoverEntry[] {
  const taken = rows.filter((row) => row.kindCode !== repairDays && row.chosen > 0 && isOffered(row, licenseColor))
  return taken.map((row) => {
    const { kindCode, field } = row
    const days = kindCode === repairs && rowOf(rows, repairDays)
    return { kindCode, ...(field && { [field]: valueIn(row) }), ...(days && { quantity: valueIn(days) }) }
  })
}

/** Whether the row asks which items are to be checked. Where a number of checks is taken, the insurer says which. */
export const asksSafetyItems = ({ kindCode, options, chosen, isHidden }: CoverRow) =>
  kindCode === safetyCheck && !options && chosen > 0 && !isHidden

/** Whether charging piles are insured, which have to be described then. */
export const insuresPiles = (rows: CoverRow[], licenseColor: Code) =>
  rows.some((row) => pileKinds.includes(row.kindCode) && row.chosen > 0 && isOffered(row, licenseColor))

/** What an insurer refuses to do without another kind. */
export function togetherFault(rows: CoverRow[], entries: CoverEntry[], { together }: CoverVariant) {
  const isTaken = (code: string) => entries.some(({ kindCode }) => kindCode === code)
  if (!together || !isTaken(together[0]) || isTaken(together[1])) return
  const [kind, other] = together.map((code) => rowOf(rows, code)!).map(({ name, subtitle }) => `“${name}${subtitle}”`)
  return `投保${kind}险种时，必须投保${other}险种。`
}

const valueIn = ({ options, chosen, fixed }: CoverRow) => (options ? options[chosen].value : fixed)

/** Fills in a stored choice, with what it costs. Kinds that the rows don't have are left out. */
export function restoreCovers(rows: CoverRow[], entries: CoverEntry[] = []) {
  for (const entry of entries) {
    const row = rowOf(rows, entry.kindCode)
    if (!row) continue
    Object.assign(row, { isHidden: false, premium: entry.premium })
    row.chosen = row.options ? positionOf(row, entry[row.field!]) : 1
    const days = entry.kindCode === repairs && rowOf(rows, repairDays)
    if (days) days.chosen = positionOf(days, entry.quantity)
  }
}

const positionOf = ({ options = [] }: CoverRow, value: Code) =>
  Math.max(
    0,
    options.findIndex((option) => sameCode(option.value, value)),
  )

/** Fills in a stored choice that can be changed: what depends on the kinds that are taken can be taken as well. */
export function reopenCovers(rows: CoverRow[], entries?: CoverEntry[]) {
  restoreCovers(rows, entries)
  for (const row of rows) if (row.children.length && row.chosen > 0) showChildren(rows, row)
}

/** A cover of a quote or a policy, to be read. */
export interface BoughtCover {
  name: string
  subtitle: string
  /** "100万", or "投保". */
  extent: string
  premium: string
}

/** What was bought, in the order of the kinds. */
export function boughtCovers(entries: CoverEntry[] = [], variant?: CoverVariant): BoughtCover[] {
  const rows = coverRows({ ...variant, without: undefined })
  rows.forEach((row) => (row.isHidden = true))
  restoreCovers(rows, entries)
  return rows
    .filter(({ isHidden }) => !isHidden)
    .map((row) => {
      const days = row.kindCode === repairs ? entries.findLast(({ kindCode }) => kindCode === repairs)?.quantity : ''
      return {
        name: row.name,
        subtitle: row.subtitle,
        extent: (row.options?.[row.chosen].label ?? '投保') + (days ? `(${days}天)` : ''),
        premium: String(row.premium || 0),
      }
    })
}
