/** What a field of a form has to be, and what is said when it isn't. */
export interface Rule {
  field: string
  fits: (text: string) => boolean
  fault: string
}

export const ofLength = (shortest: number, longest: number) => (text: string) =>
  text.length >= shortest && text.length <= longest

/** What is said of the first field that isn't as it has to be; nothing when all are. */
export const formFault = (values: Record<string, string | undefined>, rules: readonly Rule[]) =>
  rules.find(({ field, fits }) => !fits(values[field] ?? ''))?.fault

/** Whether the text is a mainland mobile number. */
export function isMobileNumber(phone: string): boolean {
  return /^1[3-9]\d{9}$/.test(phone)
}
