import { sameCode, type Code } from './codes'

export type CheckRule = { name: string; errorMsg?: string } & (
  { checkType: 'string'; checkRule: `${number},${number}` } | { checkType: 'phoneno' }
)

/** Checks a submitted form; `error` keeps the message of the first rule that failed. */
export const graceChecker = {
  error: '',

  check(values: Record<string, string | undefined>, rules: readonly CheckRule[]): boolean {
    const failed = rules.find((rule) => !passes(values[rule.name] ?? '', rule))
    graceChecker.error = failed?.errorMsg ?? ''
    return !failed
  },
}

function passes(text: string, rule: CheckRule): boolean {
  if (rule.checkType === 'phoneno') return isPoneAvailable(text)
  const [shortest, longest] = rule.checkRule.split(',').map(Number)
  return text.length >= shortest && text.length <= longest
}

/** Whether the text is a mainland mobile number. */
export function isPoneAvailable(phone: string): boolean {
  return /^1[3-9]\d{9}$/.test(phone)
}

/** False when the car meets every refusal rule of the insurer, which then won't take it. */
export function isLimitRules(
  extList: readonly { extKey: string; extValue: Code }[],
  rules: readonly { key: string; value: Code }[] = [],
): boolean {
  return (
    rules.length === 0 ||
    rules.some(({ key, value }) => {
      const factor = extList.find(({ extKey }) => extKey === key)
      return !factor || !sameCode(factor.extValue, value)
    })
  )
}
