import {
  getCurrentScope,
  inject,
  onScopeDispose,
  reactive,
  shallowReactive,
  shallowRef,
  type Component,
  type InjectionKey,
} from 'vue'
import { ask, prompts, tell, type Asked, type Question } from './prompts'

/** A button of the title bar. The system kinds are drawn by the bar; a glyph is one of the app's icon font. */
export interface BarButton {
  side: 'left' | 'right'
  kind: 'back' | 'close' | 'share' | 'menu' | 'favourite' | 'text' | 'glyph'
  text?: string
  /** What a glyph is read out as. */
  name?: string
  accent?: boolean
}

export interface PageRow {
  /** Draws the page. */
  view: () => Promise<{ default: Component }>
  title?: string
  /** Stands in the bar whatever title the page gives itself. */
  fixedTitle?: string
  /** The system's back action leaves the app here. */
  root?: boolean
  /** The page draws its own top bar. */
  ownBar?: boolean
  /** Pull-down refresh: with the usual indicator, or with a circle that many pixels below the top. */
  refresh?: true | { top: number }
  /** Whether the page gives way when it is pulled past its ends. */
  bounce?: false
  buttons?: BarButton[]
  /** Whether a page that can go back shows an arrow for it. */
  arrow?: false
  search?: { placeholder: string; focus?: boolean }
}

export type Query = Record<string, string>
export type Page = ReturnType<typeof createPage>

export const pageKey: InjectionKey<Page> = Symbol('page')

/** The page to which the calling component belongs. */
export function usePage() {
  const page = inject(pageKey)
  if (!page) throw new Error('usePage() works inside a page only')
  return page
}

/** Once the screen shows what has been drawn. */
export const shown = () => new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)))

/** Something open over a page: a sheet, a menu, a card. Made by `useLayer`. */
export interface Layer {
  height: number
  back: () => void
}

/** One step of a page's life. The page and its parts hang their work on it: `page.onShow(refresh)`. */
function step<Args extends unknown[] = [], Result = unknown>() {
  type Work = (...args: Args) => Result
  const works = new Set<Work>()
  const add = (work: Work) => {
    works.add(work)
    if (getCurrentScope()) onScopeDispose(() => works.delete(work))
  }
  const run = (...args: Args) => [...works].map((work) => work(...args))
  return Object.assign(add, { run })
}

let opened = 0

export function createPage(route: string, row: PageRow, query: Query) {
  const overlay = reactive({ shown: false, seeThrough: false })
  const questions = shallowReactive<Asked[]>([])
  let loaded = false
  let visible = false
  /** What covers the page. */
  const works = new Set<Promise<unknown>>()

  const page = {
    id: ++opened,
    route,
    query,
    row,
    /** What the title bar shows; the page may change it while it is open. */
    bar: reactive({
      title: row.title ?? '',
      search: '',
      placeholder: row.search?.placeholder ?? '',
      buttons: row.buttons ?? [],
    }),
    /** The loading overlay: shown at all; and letting the page show through, once its first wait is over. */
    overlay,
    /** What pages above this one may call or change, by name. */
    offered: {} as Record<string, unknown>,
    /** What is open over the page, the newest last. */
    layers: shallowReactive<Layer[]>([]),
    /** Where the layers are drawn. */
    surface: shallowRef<string | HTMLElement>('#app'),
    /** What holds its content, once its code is there. */
    drawn: shallowRef<Element>(),
    /** Nothing is to be seen of it. */
    isEmpty: () => page.drawn.value?.childElementCount === 0,

    onLoad: step<[Query]>(),
    onShow: step(),
    onReady: step(),
    onHide: step(),
    onUnload: step(),
    /** The refresh ends when the returned promises do. */
    onPullDownRefresh: step(),
    onReachBottom: step(),
    /** A button of the title bar: its position, counted from the left, and its kind. */
    onBarButton: step<[index: number, kind: string]>(),
    onSearch: step<[text: string]>(),
    onSearchConfirm: step<[text: string]>(),
    /** No layer is open over the page. Whoever returns true keeps it open. */
    onBackPress: step<[], boolean | void>(),
    /** Something went wrong that nobody foresaw. */
    onFault: step(),

    offer(members: Record<string, unknown>) {
      Object.assign(page.offered, members)
    },

    /** Dialogs that show only here: at once, when the agent comes back to the page, or never if they have left it. */
    ask: (question: Question) => ask(question, questions),
    tell: (text: string, title?: string) => tell(text, title, questions),

    /** Lays the loading overlay over the page. */
    cover: () => void (overlay.shown = true),

    /** Lets the agent go on, whatever is still under way. */
    uncover() {
      works.clear()
      overlay.shown = false
      overlay.seeThrough = true
    },

    /** After a fault that nobody foresaw. What still covers the page by `during` uncovers it by itself. */
    recover() {
      if (!works.size) page.uncover()
      page.onFault.run()
    },

    /** Covers the page while the work is under way, and gives its result. Works may follow or overlap one another. */
    async during<T>(work: Promise<T>) {
      works.add(work)
      page.cover()
      return work.finally(() => {
        if (works.delete(work) && !works.size) page.uncover()
      })
    },

    /** The page's code is there: its life begins. */
    begin() {
      loaded = true
      page.onLoad.run(query)
      if (visible) page.show()
    },
    /** It is drawn. */
    ready() {
      page.onReady.run()
      overlay.seeThrough ||= !overlay.shown
    },
    show() {
      visible = true
      prompts.questions = questions
      if (!loaded) return
      // Who comes back goes on with what is there, if anything is.
      if (overlay.seeThrough && !page.isEmpty()) page.uncover()
      page.onShow.run()
    },
    hide() {
      visible = false
      if (loaded) page.onHide.run()
    },
    close() {
      if (loaded) page.onUnload.run()
    },
  }
  return page
}
