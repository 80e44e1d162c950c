import { ref, watch } from 'vue'
import type { Line } from '@/components/rows/line'
import { refuse } from '@/components/productForms/rows'
import { useGroupPolicy } from '@/components/staff/useGroupPolicy'
import { useStaffChange } from '@/components/staff/useStaffChange'
import { useTyped } from '@/components/underWay'
import { pathNames } from '@/domain/application/values'
import {
  filler,
  hasWrongNumber,
  isReplaced,
  isSamePerson,
  placeOf,
  replacementFault,
  replacements,
  type Place,
  type StaffEntry,
} from '@/domain/groupPolicy'
import { oneAtATime } from '@/domain/timing'
import { navigateBack } from '@/navigator'
import type { Page } from '@/page'
import { hideBoard } from '@/platform/keyboard'

export const lines: Line<Place>[] = [
  { title: '方案', field: 'entry', shown: ({ entry }) => entry.planName || filler, isFixed: () => true },
  {
    title: '姓名',
    field: 'contactName',
    required: true,
    hint: ({ entry }) => (entry.contactName ? '请输入姓名' : filler),
  },
  {
    title: '身份证件号',
    field: 'contactCerNo',
    required: true,
    hint: ({ entry }) => (entry.contactCerNo ? '请输入身份证件号' : filler),
    capitals: true,
    isInvalid: hasWrongNumber,
  },
  { title: '职业', field: 'entry', shown: ({ entry }) => pathNames(entry.occupation ?? ''), isFixed: () => true },
]

/** Lets others take the places of staff that has left a company. */
export function useStaffReplacement(page: Page) {
  const group = useGroupPolicy(page)
  const change = useStaffChange<string>(page, '/api/tkGroup/replace', { find })
  const places = ref<Place[]>([])
  const begin = useTyped(page, () => places.value)

  function show() {
    places.value = (group.policy.value?.insuredList ?? []).map(placeOf)
    begin()
  }
  watch(group.policy, show, { flush: 'sync' })

  /** After a lost reply the policy tells whether everybody has their place. */
  async function find() {
    const staff = (await group.ask())?.data?.insuredList ?? []
    const isInsured = (person: Place | StaffEntry) => staff.some((entry) => isSamePerson(entry, person))
    const taken = (place: Place) => isInsured(place) && !isInsured(place.entry)
    return places.value.filter(isReplaced).every(taken) ? '人员已变更' : undefined
  }

  const entered = () => ({
    policy: group.policy.value!,
    staff: places.value.map(({ entry }) => entry),
    insuredList: replacements(places.value),
    about: places.value
      .filter(isReplaced)
      .map(({ entry, contactName, contactCerNo }) => `${entry.contactName || filler} → ${contactName} ${contactCerNo}`)
      .join('\n'),
  })

  async function submit() {
    hideBoard()
    const fault = replacementFault(places.value)
    if (fault) return refuse(page, fault)

    const reply = (await change.look()) ?? (await change.submit(entered()))
    if (!reply) return
    await page.tell(reply.data || '提交成功', '提示')
    navigateBack()
  }

  return { group, places, submit: oneAtATime()(submit) }
}
