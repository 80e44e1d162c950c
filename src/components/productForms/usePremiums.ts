import { computed, shallowReactive, watch } from 'vue'
import { useTrial } from '@/components/trial/useTrial'
import { readDecimal } from '@/domain/money'
import {
  premiumIn,
  priceRequest,
  takePrice,
  type FormApplication,
  type Insured,
} from '@/domain/productForms/application'
import type { TrialReply } from '@/domain/trial/product'
import { isOnTop } from '@/navigator'
import type { Page } from '@/page'
import { toast } from '@/prompts'

type Trial = ReturnType<typeof useTrial<ReturnType<typeof priceRequest>>>

/** Prices each insured person by themselves; who is removed meanwhile takes nothing and says nothing any more. */
export function usePremiums(page: Page, application: () => FormApplication | undefined) {
  const trials = shallowReactive(new Map<number, Trial>())
  /** Why the last price of a person that didn't come is missing. */
  const reasons = new Map<number, string>()
  /** Who has changed before their first price was there, from which the others are made. */
  const changed = new Set<number>()

  const persons = () => application()?.insured ?? []
  const asked = () => persons().flatMap(({ id }) => trials.get(id) ?? [])

  function trialOf(id: number): Trial {
    const find = () => persons().find((person) => person.id === id)
    const hasPremium = (reply: TrialReply) => Boolean(readDecimal(premiumIn(application()!.form, reply)))
    return useTrial({
      // From the choices in the first reply all later requests are made. Its premium may depend on who is insured.
      isPrice: (reply) => !find()?.priced || hasPremium(reply),
      take(reply) {
        const person = find()
        if (!person) return
        takePrice(application()!, person, reply)
        if (changed.delete(id) || !hasPremium(reply)) price(person)
      },
      miss(reason) {
        reasons.set(id, reason)
        if (find() && isOnTop(page)) toast(reason)
      },
    })
  }

  /** Where the form has a price table of its own, nobody is asked. */
  const listed = computed(() => application()?.form.tariff?.(application()!))
  watch(listed, (price) => {
    if (price) application()!.insured[0].premium = price.premium
  })
  watch(
    () => listed.value?.fault,
    (fault) => fault && toast(fault),
  )

  function price(person: Insured) {
    if (application()!.form.tariff) return
    const trial = trials.get(person.id) ?? trialOf(person.id)
    trials.set(person.id, trial)
    trial.price(() => priceRequest(application()!, person))
  }

  /** Something about the person has changed on which the price can depend. */
  function reprice(person: Insured) {
    if (!person.priced) changed.add(person.id)
    price(person)
  }

  const isMissed = () => asked().some(({ missed }) => missed.value)
  const repeat = () => asked().forEach((trial) => trial.repeat())

  /** Waits for the prices under way, and asks for the missing ones again. Tells whether everybody has theirs. */
  async function settle() {
    const { form, insured } = application()!
    // Overnight people grow older, which changes what the table says.
    if (form.tariff) insured[0].premium = form.tariff(application()!).premium
    repeat()
    const pricing = asked().flatMap((trial) => trial.settled() ?? [])
    if (pricing.length) await page.during(Promise.all(pricing))
    return !isMissed()
  }

  return {
    price,
    reprice,
    repeat,
    settle,
    pending: computed(() => asked().some(({ pending }) => pending.value)),
    missed: computed(isMissed),
    /** Why the person has no price now. */
    faultOf: ({ id }: Insured) => (trials.get(id)?.missed.value ? reasons.get(id) : undefined),
    /** Whether the premium of the person is the one for what stands in the form. */
    isCurrent: ({ id }: Insured) => !trials.get(id)?.pending.value && !trials.get(id)?.missed.value,
  }
}
