import { addDays } from './date'

/* Resident id numbers: region, birthday, serial number and, since they have 18 digits, a check digit. */

const pattern = /^[1-9]\d{5}(\d{8}\d{3}[\dXx]|\d{6}\d{3})$/

const isOld = (idNumber: string) => idNumber.length === 15

/** The birthday that the number names, as "yyyy-mm-dd". */
export function birthdayIn(idNumber: string): string {
  const digits = isOld(idNumber) ? '19' + idNumber.slice(6, 12) : idNumber.slice(6, 14)
  return `${digits.slice(0, 4)}-${digits.slice(4, 6)}-${digits.slice(6)}`
}

/** The number tells the sex, too. */
export const isMansNumber = (idNumber: string) => Number(idNumber[isOld(idNumber) ? 14 : 16]) % 2 === 1

const isRealDate = (date: string) => addDays(date, 0) === date

/** The digits, each weighted with a power of two, leave 1 when divided by 11. X is ten. */
function hasCheckDigit(idNumber: string) {
  const sum = [...idNumber].reduce((sum, digit) => (sum * 2 + (Number(digit) >= 0 ? Number(digit) : 10)) % 11, 0)
  return sum === 1
}

/** The number as it is written today, whoever has written it: the old ones lack the century and the last digit. */
export function idNumberInFull(idNumber: string) {
  if (!isOld(idNumber)) return idNumber.toUpperCase()
  const digits = `${idNumber.slice(0, 6)}19${idNumber.slice(6)}`
  return digits + [...'0123456789X'].find((last) => hasCheckDigit(digits + last))
}

export const isRightIdNumber = (text: string) =>
  pattern.test(text) && isRealDate(birthdayIn(text)) && (isOld(text) || hasCheckDigit(text))
