import { emptyForm, itemsOf } from '../application/form'
import { formatOf } from '../application/formats'
import { buildForm, control, isKind, type FormModule, type InsureItem } from '../application/items'
import type { SavedApplication } from '../application/saved'
import { isShown } from '../application/shown'
import { sameCode, type Code } from '../codes'
import { isRightIdNumber } from '../idNumber'

/** The account from which an application is paid. */
export interface Account extends FormModule {
  /** What the application asked. The rest is empty, and goes along. */
  asked: InsureItem[]
  /** Whether it counts as another one than before: then its papers are photographed again. */
  isChanged: boolean
}

const isBank = ({ label }: InsureItem) => label === 'bank'
const isNumber = ({ label }: InsureItem) => label === 'accNo'

/** The section with the account number. */
export function accountOf(saved: SavedApplication): Account | undefined {
  const { id, productId, organCode, apiInsuredItemList = [], apiRateComputeVO } = saved
  const insureItemList = buildForm(apiInsuredItemList, { insuredId: id, insurer: organCode })
  const account = insureItemList.find(({ moduleList }) => moduleList.some(isNumber))
  if (!account) return

  const productInfo = { ...apiRateComputeVO, id: productId, insOrganCodeId: organCode }
  const form = { ...emptyForm(), insureItemList, productInfo }
  const items = itemsOf(form)
  const number = items.findIndex(isNumber)
  // Only a bank that stands before the number is compared; without one it was the first on the list.
  const bankBefore = items.slice(0, number).findLast(isBank)
  const position = bankBefore ? bankBefore.selIndex : 0
  const isChanged = (item: InsureItem) =>
    (isBank(item) && item.selIndex !== position) || (isNumber(item) && item.subValue !== items[number].subValue)
  return {
    ...account,
    asked: account.moduleList.filter((item) => isShown(form, item)),
    isChanged: account.moduleList.some(isChanged),
  }
}

function fits(text: string, limitType: Code) {
  if (sameCode(limitType, 0)) return isRightIdNumber(text)
  // Looser than in the form: here nothing can be corrected.
  return (sameCode(limitType, 4) ? /\d$/ : formatOf(limitType)!).test(text)
}

/** Why nothing can be taken from the account. */
export function accountFault({ asked }: Account): string | undefined {
  for (const item of asked) {
    const { moduleName, name, limitType, isRequired, subValue } = item
    const isText = isKind(item, control.text)
    // A text that may be anything may be missing, too.
    if (isText && !formatOf(limitType)) continue
    if (isRequired && !subValue) return `${moduleName}中的${name}不能为空`
    if (isText && subValue && !fits(subValue, limitType)) return `请正确输入${moduleName}中的${name}`
  }
}
