/* Who comes from another insurer proves it by codes that stand on pictures, one for each part of the insurance. */

export const codeParts = [
  { title: '交强险', suffix: '0801' },
  { title: '商业险', suffix: '0802' },
] as const

type Suffix = (typeof codeParts)[number]['suffix']

/** What the insurer's reply asks: the pictures in base64. It goes back whole, with the answers. */
export type CheckCodes = { [Field in `renewal${'Question' | 'Answer'}${Suffix}`]?: string }

export const askedParts = (codes: CheckCodes) => codeParts.filter(({ suffix }) => codes[`renewalQuestion${suffix}`])

export function missingCode(codes: CheckCodes) {
  const missing = askedParts(codes).find(({ suffix }) => !codes[`renewalAnswer${suffix}`])
  return missing && `请输入${missing.title}校验码`
}
