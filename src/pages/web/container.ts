import { computed, ref, shallowReactive } from 'vue'
import { isOnTop, navigateTo, pressBack } from '@/navigator'
import { notices } from '@/notices'
import type { Page } from '@/page'
import type { WebViewEvents } from '@/platform/webView'
import { postMSGInfo, type WebEvent } from '@/web'
import type { WebPage } from './actions'
import { containers } from './containers'
import { returnPage } from './returns'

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
  const { address, buttons, title, begin, panel, shares, returns } = containers[page.route]
  const web = shallowReactive<WebPage>({ page, opened: '', current: '', panel: false })
  const loading = ref(true)

  /** Whether something of the app lies over the web page. */
  const covered = computed(
    () => !isOnTop(page) || web.panel || notices.asking || notices.waiting !== '' || notices.notice !== '',
  )

  function open() {
    const wanted = address(page.query) ?? ''
    if (isWebAddress(wanted)) web.opened = wanted
    else finishLoading()
  }

  function finishLoading() {
    loading.value = false
    if (page.bar.title === passingTitle) page.bar.title = ''
  }

  function hear(event: unknown) {
    const message = (event as WebEvent | undefined)?.data?.[0]
    if (message?.type === 'showing') return follow(message.href, message.title)
    // A page that the agent has left, or not come back to, has no say.
    if (!message || !isOnTop(page)) return
    const wanted = message?.type === 'navigateTo' && returnPage(message.url, returns)
    if (wanted) navigateTo(wanted.route, wanted.query)
    else if (shares) postMSGInfo(event as WebEvent)
  }

  function follow(address = '', title = '') {
    if (isWebAddress(address)) web.current = address
    if (page.row.title === passingTitle) page.bar.title = title
  }

  page.onLoad(() => {
    const opening = setTimeout(open, 200)
    page.onUnload(() => clearTimeout(opening))
  })
  page.onReady(() => {
    begin?.(web)
    if (title) keepTitle(page, title)
  })
  page.onBarButton((_, kind) => {
    // Without a web page there is nothing to share.
    if (web.opened || kind !== 'share') buttons[kind as keyof typeof buttons]?.(web)
  })

  const events: WebViewEvents = {
    moved: (address) => (web.current = address),
    loaded: finishLoading,
    message: hear,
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
