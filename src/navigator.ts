import { computed, shallowReactive } from 'vue'
import { throttle } from './domain/timing'
import { dismissDialog, prompts } from './prompts'
import { createPage, type Page, type PageRow, type Query } from './page'
import { hideBoard } from './platform/keyboard'
import { homePage, isTab } from './routes'

/** Every page that can be opened, by its route. */
let pages: Record<string, PageRow> = {}

/** The page table comes from outside: it knows all pages, and they know the navigator. */
export function takePages(table: typeof pages) {
  pages = table
}

/** The pages on top of one another; the last one is on screen. */
const stack = shallowReactive<Page[]>([])

/** Tab pages stay open while another tab is shown. */
const openTabs = shallowReactive<Page[]>([])

export const openPages = computed(() => [...new Set([...openTabs, ...stack])])
export const topPage = computed(() => stack.at(-1))

/** How often back can be pressed before it leaves the app. */
export function stepsBack() {
  const page = topPage.value
  if (!page) return 0
  // A page that the stack was begun with leads to the home tab.
  const pages = page.row.root ? 0 : Math.max(stack.length - 1, 1)
  return pages + page.layers.length + Number(prompts.asking)
}

/** Whether the agent still has the page before them: a late reply has no say elsewhere. */
export const isOnTop = (page: Page) => topPage.value === page

/** Values arrive as they stand in the address: nothing is decoded. */
function parse(address: string): [string, Query] {
  const [route, ...rest] = address.split('?')
  const pairs = rest.join('?').split('&').filter(Boolean)
  const query = pairs.map((pair) => {
    const [name, ...value] = pair.split('=')
    return [name, value.join('=')]
  })
  return [route, Object.fromEntries(query)]
}

/** Whether the app has the page to which an address leads. */
export const hasPage = (address: string) => parse(address)[0] in pages

/**
 * A page is opened by its address, a route with an optional "?name=value&…".
 * Values that may hold "&" or "=" are handed over beside it, in `values`.
 */
function create(address: string, values?: Query) {
  const [route, query] = parse(address)
  const row = pages[route]
  if (!row) return refuse(`There is no page ${route}`)
  const page = createPage(route, row, { ...query, ...values })
  if (isTab(route)) openTabs.push(page)
  return page
}

/** A page to lie on others, which a tab never does. */
function createAbove(address: string, values?: Query) {
  const [route] = parse(address)
  return isTab(route) ? refuse(`${route} is a tab`) : create(address, values)
}

/** An address that leads nowhere opens nothing: the agent can go on where they are. */
function refuse(reason: string): undefined {
  console.error('navigator', reason)
}

function close(closing: Page[]) {
  closing.forEach((page) => page.close())
  for (const list of [stack, openTabs]) {
    list.splice(0, list.length, ...list.filter((page) => !closing.includes(page)))
  }
}

function put(page: Page) {
  stack.push(page)
  page.show()
}

/** Opens a page on top of the current one. */
export function navigateTo(address: string, values?: Query) {
  const page = createAbove(address, values)
  if (!page) return
  topPage.value?.hide()
  put(page)
}

/** Opens a page in place of the current one. */
export function redirectTo(address: string, values?: Query) {
  const page = createAbove(address, values)
  if (!page) return
  close(stack.slice(-1))
  put(page)
}

/** Closes everything and begins anew at a page. */
export function reLaunch(address: string, values?: Query) {
  const closing = openPages.value
  const page = create(address, values)
  if (!page) return
  close(closing)
  put(page)
}

/** Shows one of the four tabs; what lay on top of the tabs is closed. */
export function switchTab(address: string) {
  const [route] = parse(address)
  if (!isTab(route)) return refuse(`${route} is no tab`)
  const left = topPage.value
  if (left?.route === route) return
  if (left && isTab(left.route)) left.hide()
  close(stack.filter((page) => !isTab(page.route)))
  stack.length = 0
  put(openTabs.find((page) => page.route === route) ?? create(route)!)
}

/** Opens the page on screen anew. */
export function reopen() {
  const { route, query } = topPage.value!
  if (isTab(route)) reLaunch(route, query)
  else redirectTo(route, query)
}

/** Goes back; a page that was begun at, and so has none below it, leads to the home tab. */
export function navigateBack(levels = 1) {
  if (topPage.value?.row.root) return
  if (stack.length === 1) return switchTab(homePage)
  close(stack.slice(Math.max(1, stack.length - levels)))
  topPage.value?.show()
}

/** Goes back to a page that is open further down, or else opens it. */
export function returnTo(route: string) {
  const position = stack.findLastIndex((page) => page.route === route)
  if (position < 0) navigateTo(route)
  else navigateBack(stack.length - 1 - position)
}

/** The back button of the phone or the browser closes what was opened last. False when it should leave the app. */
export function pressBack() {
  // What was typed counts once its field is left.
  hideBoard()
  if (dismissDialog()) return true
  const page = topPage.value
  const layer = page?.layers.at(-1)
  if (layer) {
    layer.back()
    return true
  }
  if (page?.onBackPress.run().includes(true)) return true
  if (!page || page.row.root) return false
  navigateBack()
  return true
}

/** For the arrows of all title bars: the second tap of a double tap hits the arrow of the page below. */
export const tapBack = throttle(pressBack, 300)

/**
 * What the page below offers to the one that asks: a reload, a list to change.
 * Nothing unless it is the page that the caller expects there.
 */
export function offeredBelow<T extends object>(page: Page, route: string): Partial<T> | undefined {
  const below = stack[stack.indexOf(page) - 1]
  return below?.route === route ? (below.offered as Partial<T>) : undefined
}

/** What a tab offers, whichever way the agent has come: once opened, it stays. */
export const offeredByTab = <T extends object>(route: string) =>
  openTabs.find((tab) => tab.route === route)?.offered as Partial<T> | undefined

const offeredAs = <T>(name: string, pages: Page[]) =>
  pages.flatMap(({ offered }) => (name in offered ? [offered[name] as T] : []))

/** What all pages further down offer under a name: a car model that is picked for several of them. */
export const offeredByAll = <T>(page: Page, name: string) => offeredAs<T>(name, stack.slice(0, stack.indexOf(page)))

/** What all open pages offer under a name: who has left a page may have opened it again. */
export const offeredAnywhere = <T>(name: string) => offeredAs<T>(name, openPages.value)
