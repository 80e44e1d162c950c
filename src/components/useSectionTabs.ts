import { onMounted, ref, type Ref } from 'vue'

/**
 * Marks the tab of the section in view, and leads to the section of a tapped tab. The root holds the tab bar first,
 * then the sections, those with a tab marked by `data-tab`.
 */
export function useSectionTabs(root: Ref<HTMLElement | null>) {
  const active = ref(0)
  let scroller: HTMLElement
  let sections: Element[]
  let jumping = false

  function inView() {
    const bar = root.value!.firstElementChild!.getBoundingClientRect()
    const stuck = bar.top <= scroller.getBoundingClientRect().top
    const atEnd = scroller.scrollTop + scroller.clientHeight >= scroller.scrollHeight - 1
    if (stuck && atEnd) return sections.length - 1
    const reached = sections.findLastIndex((section) => section.getBoundingClientRect().top <= bar.bottom + 24)
    return Math.max(0, reached)
  }

  /** The tapped tab stays marked, also when the page ends before its section reaches the top. */
  function jump(index: number) {
    jumping = true
    active.value = index
    sections[index].scrollIntoView()
    requestAnimationFrame(() => (jumping = false))
  }

  onMounted(() => {
    scroller = root.value!.closest('main')!
    sections = [...root.value!.querySelectorAll('[data-tab]')]
    scroller.addEventListener('scroll', () => jumping || (active.value = inView()), { passive: true })
  })
  return { active, jump }
}
