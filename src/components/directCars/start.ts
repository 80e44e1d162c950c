import { navigateBack, navigateTo, openPages } from '@/navigator'

const start = '/pages/index/index'

/** Leads to where a quote begins: back, if the agent has come from there. */
export function goToStart() {
  const pages = openPages.value
  const position = pages.findLastIndex(({ route }) => route === start)
  if (position < 0) navigateTo(start)
  else navigateBack(pages.length - 1 - position)
}
