import { computed, reactive, ref, watch } from 'vue'
import type { PricedEntry } from '@/components/proposals/pricedEntry'
import { useEntries } from '@/components/proposals/useEntries'
import { useProductPicker } from '@/components/proposals/useProductPicker'
import { useBookSubmission } from '@/components/proposals/useBookSubmission'
import { productServer } from '@/config'
import {
  addMember,
  familyPlanFaults,
  familyPlanRequest,
  newFamilyPlan,
  personsOfMember,
  refusedMember,
  removeMember,
  type Member,
  type Relation,
} from '@/domain/proposals/familyPlan'
import { http, succeeded, type Envelope } from '@/http'
import type { Page } from '@/page'
import { hideBoard } from '@/platform/keyboard'

/** A proposal book for a household, put together member by member. */
export function useFamilyPlan(page: Page) {
  const plan = reactive(newFamilyPlan<PricedEntry>())
  const shownKey = ref(plan.members[0].key)
  /** The one on screen. */
  const member = computed(() => plan.members.find(({ key }) => key === shownKey.value)!)

  /** What is being typed belongs to the member who was on screen. */
  function show({ key }: Member) {
    hideBoard()
    shownKey.value = key
  }

  const entries = useEntries<Member<PricedEntry>>(page, {
    kind: 'family',
    bundles: () => plan.members,
    personsOf: (member) => personsOfMember(plan, member),
  })
  const picker = useProductPicker(page, entries)
  const submission = useBookSubmission(page, {
    entries,
    faults: () => familyPlanFaults(plan),
    request: () => familyPlanRequest(plan),
    history: '/pages/threeP/prospectus/list?type=2',
  })

  // Below the panel stands whose product it shapes, also when the price has come late.
  watch(entries.opened, (place) => place && show(place.bundle))

  /** A refusal only counts the members: the one whom it means comes on screen. */
  async function submit() {
    await submission.submit()
    const refused = refusedMember(plan)
    if (refused) show(refused)
  }

  async function loadRelations() {
    const address = productServer + '/api/insuranceProspectus/getRelations'
    const reply = await succeeded(http.post<Envelope<Relation[]>>(address))
    if (reply) plan.relations = reply.data ?? []
  }

  async function add() {
    if (!plan.relations.length) await page.during(loadRelations())
    addMember(plan, member.value)
  }

  async function remove(removed: Member) {
    show(removed)
    if (!(await page.ask({ text: '是否删除此成员？' }))) return
    show(plan.members[0])
    removeMember(plan, removed)
  }

  page.onLoad(() => {
    loadRelations()
  })

  return { plan, member, show, entries, picker, add, remove, submit }
}
