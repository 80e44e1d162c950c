import type { Level } from '@/domain/application/values'
import { nameOfCode, type Code, type NamedCode } from '@/domain/codes'
import type { OccupationEntry } from '@/domain/occupations'
import type { Step } from '@/domain/productForms/fields'
import type { Region } from '@/domain/regions'
import type { Days } from './days'

/**
 * A line of a form, as data: what is asked of an entry, and what an answer does to it. What can change while the form
 * is open is told by functions of the entry, which the line's own row calls: a change redraws the rows that show it.
 */
export type Line<Entry> = Common<Entry> &
  (
    | TextLine<Entry>
    | ChoiceLine<Entry>
    | CardsLine<Entry>
    | DayLine<Entry>
    | PlaceLine<Entry>
    | OccupationLine<Entry>
    | ServedLine<Entry>
    | StepsLine<Entry>
    | PageLine<Entry>
  )

interface Common<Entry> {
  title: string
  /** Where the entry keeps the answer. */
  field: keyof Entry
  /** The answer as it is shown, unless that is how it is kept. */
  shown?: (entry: Entry) => string
  /** Stands in the place of a missing answer. */
  hint?: string | ((entry: Entry) => string | undefined)
  /** Stands below. */
  note?: string
  required?: boolean | ((entry: Entry) => boolean)
  helps?: Help<Entry>[]
  isAsked?: (entry: Entry) => boolean
  /** Shown, but not changed here. */
  isFixed?: (entry: Entry) => boolean
}

/** A button at the end of a line that answers it in another way: a word, or "camera". */
export interface Help<Entry> {
  text: string
  run: (entry: Entry) => void
}

interface TextLine<Entry> {
  kind?: 'text'
  keyboard?: Keyboard
  /** Letters of ids are capitals. */
  capitals?: boolean
  maxlength?: number
  isInvalid?: (entry: Entry) => boolean | undefined
  /** Without it the text is kept as it is. */
  enter?: (entry: Entry, text: string) => void
}

export type Keyboard = 'text' | 'numeric' | 'decimal' | 'tel' | 'email'

/** One of several options. */
interface ChoiceLine<Entry> {
  kind: 'choice'
  options: (entry: Entry) => readonly Option[]
  choose: (entry: Entry, position: number) => void
  /** Whether it is the answer already, where the shown one doesn't say all. */
  isChosen?: (entry: Entry, position: number) => boolean
}

/** The options are cards that tell what each means. */
interface CardsLine<Entry> extends Omit<ChoiceLine<Entry>, 'kind'> {
  kind: 'cards'
}

export interface Option {
  name: string
  tip?: string
}

interface DayLine<Entry> {
  kind: 'day'
  days: (entry: Entry) => Days
  /** Without it the day is kept as it is. */
  enter?: (entry: Entry, day: string) => void
}

interface PlaceLine<Entry> {
  kind: 'place'
  /** The tree of places, from the provinces down. */
  areas: () => Promise<Region[]>
  choose: (entry: Entry, levels: Level[]) => void
}

interface OccupationLine<Entry> {
  kind: 'occupation'
  /** Whose occupations are offered. */
  productId: string
  /** The only occupation that this entry can have. */
  preset?: (entry: Entry) => string | undefined
  /** The classes that are offered, such as "1,2"; without them all. */
  classes?: (entry: Entry) => string | undefined
  /** What the agent is told when a search finds nothing, if not the usual. */
  noneFound?: string
  /** `isFound`: by a search. */
  choose: (entry: Entry, occupation: OccupationEntry, isFound?: boolean) => void
}

/** One of the names that a service knows. A text: why there are none. Nothing: it didn't answer, which was told. */
interface ServedLine<Entry> {
  kind: 'served'
  names: (entry: Entry) => Promise<string[] | string | undefined>
  choose: (entry: Entry, name: string) => void
}

/** A way through a tree, down to its end. */
interface StepsLine<Entry> {
  kind: 'steps'
  tree: () => Promise<Step[] | undefined>
  choose: (entry: Entry, steps: Step[]) => void
}

/** Answered on a page of its own. */
interface PageLine<Entry> {
  kind: 'page'
  open: (entry: Entry) => void
}

/** Takes over what was typed, or the day that was picked. */
export function enter<Entry extends object>(line: Line<Entry>, entry: Entry, answer: string) {
  if ('enter' in line && line.enter) line.enter(entry, answer)
  else Object.assign(entry, { [line.field]: answer })
}

/** A line to type in, with the usual hint. */
export const textLine = <Entry extends object>(
  title: string,
  field: keyof Entry,
  more: Partial<Common<Entry> & TextLine<Entry>> = {},
): Line<Entry> => ({ title, field, hint: `请输入${title}`, ...more })

/** A line whose answer is kept as its code. */
export const codeLine = <Entry extends object>({
  codes,
  ...line
}: Omit<Common<Entry>, 'shown'> & { codes: readonly NamedCode[] }): Line<Entry> => ({
  ...line,
  kind: 'choice',
  shown: (entry) => nameOfCode(codes, entry[line.field] as Code),
  options: () => codes,
  choose: (entry, position) => void Object.assign(entry, { [line.field]: codes[position].code }),
})

export const isRequired = <Entry>({ required }: Line<Entry>, entry: Entry) =>
  typeof required === 'function' ? required(entry) : Boolean(required)

const isWrong = <Entry>(line: Line<Entry>, entry: Entry) => 'isInvalid' in line && line.isInvalid?.(entry)

/** Asks for the first answer that is missing. None behind a wrong one: it may follow from that. */
export function missingAnswer<Entry extends object>(lines: Line<Entry>[], entry: Entry) {
  const missing = lines.find((line) => isWrong(line, entry) || (isRequired(line, entry) && !entry[line.field]))
  if (!missing || isWrong(missing, entry)) return
  const isPicked = missing.kind && !['text', 'page'].includes(missing.kind)
  return (isPicked ? '请选择' : '请填写') + missing.title
}
