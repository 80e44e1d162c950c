import { InAppBrowser, ToolBarType } from '@capgo/inappbrowser'
import { encodeAddress } from '@/domain/addresses'
import { onPhone } from './system'

export interface WebViewEvents {
  /** The web page is at this address now. */
  moved(address: string): void
  /** The web page is there, or can't be had. */
  loaded(): void
  /** What the web page says to the app. */
  message(event: unknown): void
  /** The phone's back button was pressed over the web page, and there is nothing to go back to in it. */
  back(): void
}

/** Whether something of the app is to lie over a web page, or a short notice only. */
export type Covered = boolean | 'briefly'

interface WebView {
  /** Takes it away while it is covered. */
  cover(covered: Covered): void
  close(): void
}

/** Shows a web page in the place of an element. */
type OpenWebView = (place: HTMLElement, address: string, events: WebViewEvents) => WebView

/** Lets a native web view tell what a page in a frame tells by itself. */
const report = `window.mobileApp.postMessage({
  detail: { data: [{ type: 'showing', href: location.href, title: document.title }] },
})`

/** A view of the system's own, which lies over everything that the app draws. */
const openNative: OpenWebView = (place, address, events) => {
  function bounds() {
    const { x, y, width, height } = place.getBoundingClientRect()
    return { x: Math.round(x), y: Math.round(y), width: Math.round(width), height: Math.round(height) }
  }

  const opened = InAppBrowser.openWebView({
    // Older iPhones open no address with Chinese characters, blanks or a stray "%" in it.
    url: encodeAddress(address),
    ...bounds(),
    toolbarType: ToolBarType.BLANK,
    isAnimated: false,
    activeNativeNavigationForWebview: true,
    openBlankTargetInWebView: true,
    // Nothing is downloaded: Android would open the file, and offer to install a package.
  })

  let steps: Promise<unknown> = opened
  function then(step: (view: { id: string }) => Promise<unknown>) {
    steps = steps.then(async () => step(await opened)).catch((error) => console.error('web view', error))
  }

  /** Several web views may be open, one a page: each hears its own events. */
  function own<Event extends { id?: string }>(work: (event: Event) => void) {
    return async (event: Event) => {
      if (event.id === (await opened).id) work(event)
    }
  }

  /**
   * The windows that the web page opens lie over it, and over the app. They go before anything of the app shows there:
   * hidden, they would still take its taps on an iPhone.
   */
  const windows = new Set<string>()
  async function closeWindows() {
    for (const id of [...windows].reverse()) await InAppBrowser.close({ id, isAnimated: false })
    windows.clear()
  }

  /** The back button closes the view by itself. */
  let closed = false
  const listeners = [
    InAppBrowser.addListener(
      'urlChangeEvent',
      own(({ url }) => events.moved(url)),
    ),
    InAppBrowser.addListener(
      'messageFromWebview',
      own(({ detail }) => events.message(detail)),
    ),
    InAppBrowser.addListener('popupWindowOpened', async ({ id, parentId = '' }) => {
      if (windows.has(parentId) || parentId === (await opened).id) windows.add(id)
    }),
    InAppBrowser.addListener('closeEvent', async ({ id = '' }) => {
      if (windows.delete(id) || id !== (await opened).id) return
      closed = true
      events.back()
    }),
    InAppBrowser.addListener(
      'pageLoadError',
      own(() => events.loaded()),
    ),
    InAppBrowser.addListener(
      'browserPageLoaded',
      own(({ id }) => {
        events.loaded()
        InAppBrowser.executeScript({ id, code: report })
      }),
    ),
  ]

  const resized = new ResizeObserver(() => then((view) => InAppBrowser.updateDimensions({ ...view, ...bounds() })))
  resized.observe(place)

  let hidden = false
  return {
    cover(covered) {
      // Rather nobody reads a notice than that it ends a payment in one of the windows.
      if (covered === 'briefly' && windows.size) return
      if (Boolean(covered) === hidden) return
      hidden = Boolean(covered)
      then(async (view) => {
        if (!covered) return InAppBrowser.show(view)
        await closeWindows()
        // Its picture stays behind: a dialog lies over the web page, not over nothing.
        const picture = await InAppBrowser.takeScreenshot(view).catch(() => undefined)
        place.style.background = picture ? `url(${picture.dataUrl}) 0 0 / 100%` : ''
        await InAppBrowser.hide(view)
      })
    },
    close() {
      resized.disconnect()
      listeners.forEach(async (listener) => (await listener).remove())
      then(async (view) => {
        await closeWindows()
        if (!closed) await InAppBrowser.close({ ...view, isAnimated: false })
      })
    },
  }
}

/** A page of the app's own origin would read the agent's storage if it kept its origin. */
function sandbox(address: string) {
  const allowed = 'allow-scripts allow-forms allow-modals allow-popups allow-downloads'
  return new URL(address).origin === location.origin ? allowed : allowed + ' allow-same-origin'
}

const openFrame: OpenWebView = (place, address, events) => {
  const frame = document.createElement('iframe')
  frame.setAttribute('sandbox', sandbox(address))
  frame.src = address
  frame.onload = events.loaded

  const hear = ({ source, data }: MessageEvent) => {
    if (source === frame.contentWindow) events.message(data)
  }
  addEventListener('message', hear)
  place.append(frame)
  // Where it goes from here only the page itself can tell.
  events.moved(address)

  return {
    cover: () => {},
    close() {
      removeEventListener('message', hear)
      frame.remove()
    },
  }
}

export const openWebView = onPhone ? openNative : openFrame
