import { computed, reactive, ref } from 'vue'
import type { PricedEntry } from '@/components/proposals/pricedEntry'
import { useEntries } from '@/components/proposals/useEntries'
import { useProductPicker } from '@/components/proposals/useProductPicker'
import { useBookSubmission } from '@/components/proposals/useBookSubmission'
import { prodSarverIP } from '@/config'
import {
  addMember,
  familyPlanFaults,
  familyPlanRequest,
  newFamilyPlan,
  personsOfMember,
  removeMember,
  type Member,
  type Relation,
} from '@/domain/proposals/familyPlan'
import { $http, succeeded, type Envelope } from '@/http'
import type { Page } from '@/page'

/** A proposal book for a household, put together member by member. */
export function useFamilyPlan(page: Page) {
  const plan = reactive(newFamilyPlan<PricedEntry>())
  /** The key of the member on screen. */
  const edited = ref(plan.members[0].key)
  const member = computed(() => plan.members.find(({ key }) => key === edited.value)!)

  const entries = useEntries<Member<PricedEntry>>(page, {
    kind: 'family',
    bundles: () => plan.members,
    personsOf: (member) => personsOfMember(plan, member),
  })
  const picker = useProductPicker(page, entries)
  const submit = useBookSubmission(page, {
    entries,
    faults: () => familyPlanFaults(plan),
    request: () => familyPlanRequest(plan),
    history: '/pages/threeP/prospectus/list?type=2',
  })

  async function loadRelations() {
    const address = prodSarverIP + '/api/insuranceProspectus/getRelations'
    const reply = await succeeded($http.post<Envelope<Relation[]>>(address))
    if (reply) plan.relations = reply.data ?? []
  }

  async function add() {
    if (!plan.relations.length) await page.during(loadRelations())
    addMember(plan, member.value)
  }

  async function remove(removed: Member) {
    edited.value = removed.key
    if (!(await page.ask({ text: '是否删除此成员？' }))) return
    edited.value = plan.members[0].key
    removeMember(plan, removed)
  }

  page.onLoad(() => {
    page.uncover()
    loadRelations()
  })

  return { plan, edited, member, entries, picker, add, remove, submit }
}
