import { computed, ref, shallowReactive } from 'vue'
import { isOnTop, pressBack } from '@/navigator'
import { prompts } from '@/prompts'
import type { Page } from '@/page'
import type { Covered, WebViewEvents } from '@/platform/webView'
import type { WebPage } from './actions'
import { containers } from './containers'
import { useMessages } from './messages'

function isWebAddress(address: string) {
  try {
    return /^https?:$/.test(new URL(address).protocol)
  } catch {
    return false
  }
}

/** In the page table the title of pages that take over their web page's. */
const passingTitle = '加载中'

export function useContainer(page: Page) {
  const container = containers[page.route]
  const { address, buttons, name, title, begin, panel, sharesAnyway } = container
  const web = shallowReactive<WebPage>({ page, opened: '', current: '', panel: false })
  const loading = ref(true)

  const covered = computed((): Covered => {
    const isCovered = !isOnTop(page) || web.panel || prompts.asking || prompts.waiting !== ''
    return isCovered || (prompts.toast !== '' && 'briefly')
  })

  function open(wanted: string) {
    if (isWebAddress(wanted)) web.opened = wanted
    else finishLoading()
  }

  function finishLoading() {
    loading.value = false
    if (page.bar.title === passingTitle) page.bar.title = ''
  }

  function follow({ href = '', title = '' }) {
    if (isWebAddress(href)) web.current = href
    if (page.row.title === passingTitle) page.bar.title = title
  }

  page.onLoad((query) => {
    // Read at once: the next container's opener may write over it.
    const opening = setTimeout(open, 200, address(query) ?? '')
    page.onUnload(() => clearTimeout(opening))
    page.bar.title = name?.(query) || page.bar.title
  })
  page.onReady(() => {
    begin?.(web)
    if (title) keepTitle(page, title)
  })
  page.onBarButton((_, kind) => {
    // Without a web page there is nothing to share.
    if (web.opened || sharesAnyway || kind !== 'share') buttons[kind as keyof typeof buttons]?.(web)
  })
  // The phone's back button does what that of the bar does.
  const { back } = buttons
  if (back) page.onBackPress(() => (back(web), true))

  const events: WebViewEvents = {
    moved: (address) => (web.current = address),
    loaded: finishLoading,
    message: useMessages(web, container, follow),
    back: () => isOnTop(page) && pressBack(),
  }
  return { web, loading, covered, panel, events }
}

function keepTitle(page: Page, title: string) {
  const timer = setInterval(() => (page.bar.title = title), 1000)
  const stop = () => clearInterval(timer)
  page.onHide(stop)
  page.onUnload(stop)
}
