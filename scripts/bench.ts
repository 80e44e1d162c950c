/*
 * Measures the built app against its budgets, on a computer slowed down to a plain phone with a modest link.
 * Times are taken inside the app's window and end when a frame has shown what was waited for.
 */
import { setTimeout as pause } from 'node:timers/promises'
import { chromium } from 'playwright-core'
import { coverKinds } from '../demo/cars/settings.ts'
import { agents, firstPassword } from '../demo/data.ts'
import { rowsOf } from '../demo/store.ts'
import * as application from '../tests/browser/application.ts'
import { serveApp } from '../tests/serve.ts'
import { browserPath } from './browser.ts'

declare global {
  function shown(selector: string): Promise<number>
  var sinceTap: Promise<number>
  var sinceKey: Promise<number>
  var sinceReply: Promise<number>
}

type Phone = Awaited<ReturnType<typeof startApp>>

const slowdown = 4
const link = { offline: false, latency: 20, downloadThroughput: 9e6 / 8, uploadThroughput: 9e6 / 8 }

const formRoute = '/pages/product/insureInfo'
const orderRows = '[data-route="/pages/mine/myOrdersNew"] .rows'
const carPage = (name: string) => `[data-route="/pages/shie/${name}"]`
const notice = '[data-route="/pages/inform/eb4bb847c440427cbddf89b2dc030307"]'

const server = await serveApp()
const browser = await chromium.launch({ executablePath: browserPath() })

const starts = await repeat(measureStart)
report('Sign-in form usable, loaded', median(starts.map(({ bytes }) => bytes / 1000)), 90, 'kB')
report('Sign-in form usable, after', median(starts.map(({ time }) => time)), 500, 'ms')

const phone = await startApp()
await phone.idle()
report('From a tap to the next page', median(await repeat(() => measureOpening(phone))), 60, 'ms')
const memory = await measureMemory(phone)
await signIn(phone)
report('Back to a tab', median(await repeat(() => measureTab(phone))), 45, 'ms')
await openLongForm(phone)
report('A key press in a long form', median(await repeat(() => measureKey(phone))), 50, 'ms')
await phone.page.context().close()

const seller = await startApp()
await signIn(seller)
await fillForm(seller)
report('From a tap to a health notice', median(await repeat(() => measureNotice(seller))), 100, 'ms')
await openNotice(seller)
report('An answer in a health notice', median(await repeat(() => measureAnswer(seller))), 40, 'ms')
await openOrders(seller)
report('The next page of 1,000 orders', median(await repeat(() => measureNextPage(seller))), 50, 'ms')
await openPackages(seller)
report('From a tap to 40 car covers', median(await repeat(() => measureCovers(seller))), 150, 'ms')
await openQuotes(seller)
report('A reply among 20 car quotes', median(await repeat(() => measureQuote(seller))), 50, 'ms')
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
      // What only catches taps for a moment hides nothing.
      const stacked = document.elementsFromPoint(x + width / 2, y + height / 2)
      const visible = element?.contains(stacked.find((over) => !over.matches('.shield')) ?? null)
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
async function timeTap({ page, devtools }: Phone, button: string, element: string) {
  // Once nothing lies over the button.
  await page.tap(button, { trial: true })
  const { x, y, width, height } = (await page.locator(button).first().boundingBox())!
  const finger = { x: x + width / 2, y: y + height / 2 }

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
  // It rests for a moment, so what its touch costs is over when it leaves.
  await devtools.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [finger] })
  await pause(60)
  await devtools.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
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

/** All orders but those that are measured. */
async function openOrders({ page, devtools }: Phone) {
  const own = rowsOf(server.demo.applications, agents[0])
  const copies = (_: unknown, index: number) => ({ ...own[index % own.length], id: `copy${index}` })
  server.demo.applications = Array.from({ length: 1000 }, copies)
  await page.goto(server.address)
  await page.tap('nav >> text=我的')
  await page.tap('text=寿险保单')
  await page.waitForSelector(orderRows)
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: 1 })
  while ((await page.locator(orderRows).count()) < 92) await scrollOn(page)
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: slowdown })
}

/** Swipes to the end of the list until its next page has come. */
async function scrollOn(page: Phone['page']) {
  const rows = page.locator(orderRows)
  const count = await rows.count()
  while ((await rows.count()) === count) {
    await scrollToEnd(page)
    await pause(100)
  }
}

function scrollToEnd(page: Phone['page']) {
  return page.locator('[data-route="/pages/mine/myOrdersNew"] main').evaluate((view) => {
    view.scrollBy(0, -300)
    requestAnimationFrame(() => requestAnimationFrame(() => view.scrollTo(0, view.scrollHeight)))
  })
}

/** From the moment at which the next reply is there to the frame that shows a further card: its buttons stand in a footer. */
async function timeReply({ page }: Phone, ask: () => Promise<unknown>) {
  await page.evaluate(() => {
    // A search among all elements would take the phone longer than to draw some.
    const footers = document.getElementsByTagName('footer')
    let count = Infinity
    const ask = globalThis.fetch
    const replied = new Promise<number>((resolve) => {
      globalThis.fetch = async (...request) => {
        globalThis.fetch = ask
        const reply = await ask(...request)
        await reply.clone().text()
        count = footers.length
        resolve(performance.now())
        return reply
      }
    })
    globalThis.sinceReply = replied.then(async (start) => {
      while (true) {
        await new Promise(requestAnimationFrame)
        const newest = footers[count]?.querySelector('button')
        // The next task runs when this frame is painted.
        await new Promise((resolve) => setTimeout(resolve))
        const time = performance.now() - start
        if (newest?.checkVisibility({ contentVisibilityAuto: true })) return time
      }
    })
  })
  await ask()
  return page.evaluate(() => sinceReply)
}

function measureNextPage(phone: Phone) {
  return timeReply(phone, () => scrollToEnd(phone.page))
}

/** A known car, up to the page from which its covers are opened. */
async function openPackages({ page, devtools, idle }: Phone) {
  const commercial = coverKinds.filter(({ type, newEnergy }) => type === 2 && !newEnergy)
  for (let count = commercial.length; count < 40; count++) {
    coverKinds.push({ ...commercial[count % commercial.length], riskCode: `copy${count}` })
  }
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: 1 })
  await page.goto(server.address)
  await page.tap('text=车险报价')
  await page.tap('[aria-label=车牌号]')
  for (const sign of 'A54357') await page.getByRole('button', { name: sign, exact: true }).tap()
  await page.tap('text=立即报价')
  await page.waitForFunction((name) => document.querySelector<HTMLInputElement>(name)?.value, '[aria-label=车主姓名]')
  for (const name of ['collectVehicleInfo', 'collectVehicleDetailInfo']) {
    await page.tap(`${carPage(name)} >> text=确认车辆信息`)
  }
  await page.waitForSelector(carPage('comboInfoList/comboInfoList'))
  await idle()
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: slowdown })
}

function openCovers(phone: Phone) {
  return timeTap(phone, 'text=正常投保', `${carPage('converage')} .cover`)
}

async function measureCovers(phone: Phone) {
  const time = await openCovers(phone)
  await timeTap(phone, `${carPage('converage')} [aria-label=返回]`, viewOf('/pages/shie/comboInfoList/comboInfoList'))
  return time
}

/** All insurers are asked. Those that are measured fail at first. */
async function openQuotes(phone: Phone) {
  const { page, devtools } = phone
  await openCovers(phone)
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: 1 })
  await page.tap('text=选择保司')
  await page.waitForSelector(`${carPage('supplier')} [role=checkbox]`)
  for (const insurer of await page.locator(`${carPage('supplier')} [role=checkbox]`).all()) await insurer.tap()
  server.demo.answer('/shie/api/quote', 'http500', 7)
  await page.tap('text=前往报价')
  while ((await page.locator(`${carPage('quote')} article footer`).count()) < 20) await pause(100)
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: slowdown })
}

/** From the reply of an insurer that is asked again to the frame that shows what can be done with it. */
function measureQuote(phone: Phone) {
  return timeReply(phone, () => phone.page.tap('text=重新报价'))
}
