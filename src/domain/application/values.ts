/** How the form keeps what was chosen: names with their codes. Whoever reads an application splits them again. */

/** A chosen option: "身份证:0". */
export const choiceValue = ({ name, label }: { name: string; label: string }) => `${name}:${label}`

export const nameOf = (choice = '') => choice.split(':')[0]

export const codeOf = (choice = '') => choice.split(':')[1] ?? ''

export interface Level {
  name: string
  code: string
}

/** A place, from the province down: "河北省:130000-石家庄市:130100". */
export const placeValue = (levels: Level[]) => levels.map(({ name, code }) => `${name}:${code}`).join('-')

/** The names of a path: of its first levels, or of all. */
export function pathNames(path: string, levels?: number) {
  return path.split('-').slice(0, levels).map(nameOf).join('-')
}

/** The class of an occupation, the last level of its path: "内勤:0101,1". */
export function occupationLevel(path: string) {
  return codeOf(path.split('-').at(-1)).split(',')[1] ?? ''
}

export const withoutBlanks = (text: string) => text.replace(/\s/g, '')

export const isIn = (text: string, ...parts: string[]) => parts.some((part) => text.includes(part))
