/*
 * Measures the built app against its budgets, on a computer slowed down to a plain phone with a modest link.
 * Times are taken inside the app's window and end when a frame has shown what was waited for.
 */
import { setTimeout as pause } from 'node:timers/promises'
import { chromium } from 'playwright-core'
import { agents, firstPassword } from '../demo/data.ts'
import * as application from '../tests/browser/application.ts'
import { serveApp } from '../tests/serve.ts'
import { browserPath } from './browser.ts'

declare global {
  function shown(selector: string): Promise<number>
  var sinceTap: Promise<number>
  var sinceKey: Promise<number>
}

type Phone = Awaited<ReturnType<typeof startApp>>

const slowdown = 4
const link = { offline: false, latency: 20, downloadThroughput: 9e6 / 8, uploadThroughput: 9e6 / 8 }

const formRoute = '/pages/product/insureInfo'
const notice = '[data-route="/pages/inform/eb4bb847c440427cbddf89b2dc030307"]'

const server = await serveApp()
const browser = await chromium.launch({ executablePath: browserPath() })

const starts = await repeat(measureStart)
report('Sign-in form usable, loaded', median(starts.map(({ bytes }) => bytes / 1000)), 90, 'kB')
report('Sign-in form usable, after', median(starts.map(({ time }) => time)), 650, 'ms')

const phone = await startApp()
await phone.idle()
report('From a tap to the next page', median(await repeat(() => measureOpening(phone))), 60, 'ms')
const memory = await measureMemory(phone)
await signIn(phone)
report('Back to a tab', median(await repeat(() => measureTab(phone))), 45, 'ms')
await openLongForm(phone)
report('A key press in a long form', median(await repeat(() => measureKey(phone))), 50, 'ms')

const seller = await startApp()
await signIn(seller)
await fillForm(seller)
report('From a tap to a health notice', median(await repeat(() => measureNotice(seller))), 150, 'ms')
await openNotice(seller)
report('An answer in a health notice', median(await repeat(() => measureAnswer(seller))), 50, 'ms')
report('Kept after opening fifty pages', memory, 1, 'MB')

await browser.close()
server.close()

function report(what: string, figure: number, budget: number, unit: string) {
  const text = figure.toFixed(unit === 'MB' ? 2 : 0)
  console.log(
    `${what.padEnd(32)}${text.padStart(5)} ${unit}, budget ${budget} ${unit}${figure > budget ? ': MISSED' : ''}`,
  )
}

async function repeat<T>(measure: () => Promise<T>) {
  const figures = []
  for (let round = 0; round < 7; round++) figures.push(await measure())
  return figures
}

function median(figures: number[]) {
  return figures.sort((a, b) => a - b)[Math.floor(figures.length / 2)]
}

/** Opens the app on a phone that has never seen it. */
async function startApp() {
  const context = await browser.newContext({ viewport: { width: 390, height: 844 }, hasTouch: true, isMobile: true })
  const page = await context.newPage()
  const devtools = await context.newCDPSession(page)
  await devtools.send('Network.enable')
  await devtools.send('Network.emulateNetworkConditions', link)
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: slowdown })

  let bytes = 0
  let lastLoad = Date.now()
  devtools.on('Network.loadingFinished', ({ encodedDataLength }) => {
    bytes += encodedDataLength
    lastLoad = Date.now()
  })
  /** Three seconds after its start the app begins to fetch its pages, one after the other. */
  async function idle() {
    while (Date.now() - lastLoad < 4000) await pause(100)
  }

  await page.addInitScript(defineShown)
  await page.goto(server.address, { waitUntil: 'commit' })
  return { page, devtools, idle, bytes: () => bytes }
}

/** Inside the app's window: the time at which a frame has shown the element with nothing else over its middle. */
function defineShown() {
  globalThis.shown = async (selector) => {
    while (true) {
      await new Promise(requestAnimationFrame)
      const element = document.querySelector(selector)
      const { x, y, width, height } = element?.getBoundingClientRect() ?? new DOMRect()
      const visible = element?.contains(document.elementFromPoint(x + width / 2, y + height / 2))
      // The next task runs when this frame is painted.
      if (visible) return new Promise((resolve) => setTimeout(() => resolve(performance.now())))
    }
  }
}

/** From the call of the address to the frame that shows the form uncovered. From then on it has to take what is typed. */
async function measureStart() {
  const { page, bytes } = await startApp()
  const time = await page.evaluate(() => shown('[name=username]'))
  const figures = { time, bytes: bytes() }

  await page.tap('[name=username]')
  await page.keyboard.type('8001')
  if ((await page.inputValue('[name=username]')) !== '8001')
    throw new Error('The sign-in form does not take what is typed')
  await page.context().close()
  return figures
}

/** The page's bar and its view, which may still lie under the page's own loading overlay. */
function viewOf(route: string) {
  return `[data-route="${route}"] main:has(.content)`
}

/** From the moment at which the finger leaves the button to the first frame that shows the element. */
async function timeTap({ page }: Phone, button: string, element: string) {
  await page.evaluate((element) => {
    globalThis.sinceTap = new Promise((resolve) => {
      addEventListener(
        'pointerup',
        async ({ timeStamp }) => {
          resolve((await shown(element)) - timeStamp)
        },
        { once: true, capture: true },
      )
    })
  }, element)
  await page.tap(button)
  return page.evaluate(() => sinceTap)
}

async function measureOpening(phone: Phone) {
  const time = await timeTap(phone, 'text=忘记密码', viewOf('/pages/login/testCode'))
  await timeTap(phone, '[aria-label=返回]', viewOf('/pages/login/login'))
  return time
}

/** What the app's scripts hold after a forced garbage collection, compared with before. */
async function measureMemory(phone: Phone) {
  const before = await usedMemory(phone)
  for (let page = 0; page < 50; page++) await measureOpening(phone)
  return ((await usedMemory(phone)) - before) / 1e6
}

async function usedMemory({ devtools }: Phone) {
  await devtools.send('HeapProfiler.collectGarbage')
  return (await devtools.send('Runtime.getHeapUsage')).usedSize
}

async function signIn({ page, idle }: Phone) {
  await page.fill('[name=username]', agents[0].agentCode)
  await page.fill('[name=password]', firstPassword)
  await page.tap('text=登录')
  await page.tap('nav >> text=我的')
  await idle()
}

/** The slower of two tabs that have been opened before. */
async function measureTab(phone: Phone) {
  const home = await timeTap(phone, 'nav >> text=首页', viewOf('/pages/product/index'))
  const own = await timeTap(phone, 'nav >> text=我的', viewOf('/pages/mine/index'))
  return Math.max(home, own)
}

/** The application form with the most fields. */
async function openLongForm({ page }: Phone) {
  await application.openForm(page, '岁禾传世终身寿险（尊享版）')
  await application.field(page, '姓名').tap()
}

/** From the letter's arrival in the field to the frame that shows it. */
async function measureKey({ page }: Phone) {
  await page.evaluate(() => {
    globalThis.sinceKey = new Promise((resolve) => {
      addEventListener(
        'input',
        ({ timeStamp }) => {
          requestAnimationFrame(() => setTimeout(() => resolve(performance.now() - timeStamp)))
        },
        { once: true, capture: true },
      )
    })
  })
  await page.keyboard.press('a')
  return page.evaluate(() => sinceKey)
}

/** Two persons are asked, 84 questions in all. */
async function fillForm({ page }: Phone) {
  await application.openForm(page, '岁禾守望重大疾病保险')
  await application.insureSpouse(page)
  await application.identify(page)
  await application.complete(page)
  await application.agree(page)
}

function openNotice(phone: Phone) {
  return timeTap(phone, `[data-route="${formRoute}"] >> text=下一步`, `${notice} .question`)
}

async function measureNotice(phone: Phone) {
  const time = await openNotice(phone)
  await timeTap(phone, `${notice} [aria-label=返回]`, viewOf(formRoute))
  return time
}

async function measureAnswer(phone: Phone) {
  const answer = (text: string) => `${notice} [role=radio]:has-text("${text}")`
  const time = await timeTap(phone, answer('是'), `${notice} [aria-checked=true]:first-child`)
  await phone.page.tap(answer('否'))
  return time
}
