/*
 * What was typed or pasted, as it is meant. Chinese keyboards give full-width signs, numbers are copied in groups, and
 * phones put marks around them that nobody sees.
 */

/** A code, a number or a mail address: "１３８ ００１３" is "1380013". Plates are printed with a dot: "京A·12345". */
export const readCode = (text: string) =>
  text
    .normalize('NFKC')
    .replace(/[\s\p{Cf}·•・]/gu, '')
    .replaceAll('。', '.')

/** An amount or a measure: "300,000". */
export const readNumber = (text: string) => readCode(text).replaceAll(',', '')

/** A mobile number has neither a country's code nor dashes: "+86 138-0013-8000". Others stay as they are. */
export const readPhone = (text: string) =>
  readCode(text).replace(/^(?:(?:\+|00)?86-?)?(1\d{2})-?(\d{4})-?(\d{4})$/, '$1$2$3')

/** Keyboards offer several dots for "·". Only names in Latin letters have blanks. */
export function readName(text: string) {
  const name = text.replace(/\p{Cf}/gu, '').replace(/[•・･‧∙⋅]/g, '·')
  return /[A-Za-z]/.test(name) ? name.trim().replace(/\s+/g, ' ') : name.replace(/\s/g, '').replace(/[.．]/g, '·')
}

/** Keyboards add blanks after what they complete, and copied texts bring blanks and line breaks along. */
export const readText = (text: string) => text.replaceAll('\n', '').trim()

/** How to read what is typed into a field. Many fields come from services, so that only their titles tell of names. */
export function readerOf({ title, keyboard, capitals }: { title: string; keyboard?: string; capitals?: boolean }) {
  if (capitals || keyboard === 'email') return readCode
  if (keyboard === 'tel') return readPhone
  if (keyboard === 'numeric' || keyboard === 'decimal') return readNumber
  return /(姓名|户名|车主名称)$/.test(title) ? readName : readText
}
