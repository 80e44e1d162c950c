import { reactive, ref, toRef, watchEffect, type EmitFn } from 'vue'
import type { Code } from '@/domain/codes'
import { settleBasicPart } from '@/domain/trial/basicPart'
import { isOn, shortenNames } from '@/domain/trial/choices'
import { ridersOf, type Mode, type Panel, type Step } from '@/domain/trial/panel'
import type { Product, RiskItem } from '@/domain/trial/product'
import { changeSocialSecurity, toggleRider } from '@/domain/trial/riders'
import type { Page } from '@/page'
import { toast } from '@/prompts'
import { hideBoard } from '@/platform/keyboard'

export interface TrialPanelProps {
  product: Product
  mode: Mode
  /** Nobody can take a long-term premium waiver for themselves. */
  insuredIsApplicant?: boolean
}

export type TrialPanelEvents = {
  /**
   * The product is to be priced anew. `changedType`: the type of the main risk's pair that changed; `riderClass`: a rider
   * that depends on the occupation was taken or dropped.
   */
  trial: [changedType?: Code, riderClass?: boolean]
  /** The agent looks for an occupation; the text names the classes that the product takes. */
  searchJob: [acceptedClasses: string]
  /** The option at this position was chosen as the social security. */
  socialSecurity: [position: number]
}

/** The panel's state, and the way from the agent's choices to what has to follow them. */
export function useTrialPanel({ tell }: Pick<Page, 'tell'>, props: TrialPanelProps, emit: EmitFn<TrialPanelEvents>) {
  const panel: Panel = reactive({
    mode: props.mode,
    product: toRef(props, 'product'),
    insuredIsApplicant: toRef(props, 'insuredIsApplicant'),
  })
  const chooserShown = ref(false)
  const explanation = ref('')
  const blocked = ref(false)

  watchEffect(() => {
    shortenNames(panel.product.mainRisk)
    settleBasicPart(panel)
  })

  /** While the agent reads why something can't be done, taps are ignored. */
  function refuse(text: string) {
    toast(text, { duration: 3000 })
    blocked.value = true
    setTimeout(() => (blocked.value = false), 3000)
  }

  function follow(steps: Step[]) {
    for (const step of steps) take(step)
  }

  function take(step: Step) {
    switch (step[0]) {
      case 'fault':
        return toast(step[1], { duration: 2000 })
      case 'refusal':
        return refuse(step[1])
      case 'dialog':
        return tell(step[1])
      case 'explanation':
        return (explanation.value = step[1])
      case 'trial':
        return emit('trial', step[1], step[2])
      case 'socialSecurity':
        return emit('socialSecurity', step[1])
    }
  }

  function pickBirthday(whose: 'birthday' | 'insureBirthday', date: string) {
    panel.product[whose] = date
    follow([['trial']])
  }

  const offeredRiders = () => ridersOf(panel.product).filter(({ showFlag }) => isOn(showFlag))

  function openChooser() {
    hideBoard()
    if (offeredRiders().length) chooserShown.value = true
    else refuse('暂无附加险可选')
  }

  /** A double tap must not take a rider and drop it at once. */
  let lastToggle = -Infinity
  function toggle(rider: RiskItem) {
    if (Date.now() - lastToggle < 2000) return
    lastToggle = Date.now()
    follow(toggleRider(panel, rider))
  }

  /** What the application form does with the panel. */
  const operations = {
    changeIsInsure: (position: number) => follow(changeSocialSecurity(panel, position)),
  }

  return {
    panel,
    chooserShown,
    explanation,
    blocked,
    follow,
    pickBirthday,
    offeredRiders,
    openChooser,
    toggle,
    operations,
  }
}
