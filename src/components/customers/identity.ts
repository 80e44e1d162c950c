import { watch } from 'vue'
import { birthdays } from '@/components/rows/days'
import { codeLine, type Line } from '@/components/rows/line'
import { filledByIdCard } from '@/domain/application/items'
import { idTypes, sexes } from '@/domain/customers/customer'
import { hasIdCard, isMistyped, readIdCard, type Identity } from '@/domain/customers/identity'

const hint = '请输入'

/** How a form asks who somebody is. */
export const identityLines: Line<Identity>[] = [
  { title: '姓名', field: 'customerName', hint, required: true },
  codeLine({ title: '证件类型', field: 'customerCertType', codes: idTypes, required: true }),
  { title: '证件号', field: 'customerCertNum', hint, required: true, capitals: true, isInvalid: isMistyped },
  codeLine({ title: '性别', field: 'customerSex', codes: sexes, required: true, isFixed: hasIdCard }),
  {
    title: '生日',
    kind: 'day',
    field: 'customerBirthday',
    hint: (person) => (hasIdCard(person) ? filledByIdCard : undefined),
    required: true,
    isFixed: hasIdCard,
    days: () => birthdays(),
  },
]

/** Keeps sex and birthday as the id card says. */
export const followIdCard = (person: Identity) =>
  watch(
    () => [person.customerCertType, person.customerCertNum],
    () => readIdCard(person),
    { immediate: true },
  )
