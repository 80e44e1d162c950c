import { createApp } from 'vue'
import App from './App.vue'
import { readJson } from './domain/json'
import { followFaults } from './frame/faults'
import { fetchPart, loadsOf } from './frame/parts'
import { notes } from './handover'
import { reLaunch, takePages, topPage } from './navigator'
import { shown } from './page'
import { pages } from './pages'
import { followBack } from './platform/back'
import { followKeyboard } from './platform/keyboard'
import { updater } from './platform/updater'
import { loginPage } from './routes'
import { userInfo, type Agent } from './session'
import { storage } from './storage'
import { askVersion, checkInForeground } from './update'

async function start() {
  askVersion()
  await storage.open()
  takePages(pages)
  reLaunch(loginPage)
  topPage.value?.onReady(() => updater.confirmPackage?.())
  const app = createApp(App)
  followFaults(app)
  app.mount('#app')

  // There is nothing to go back from, or to type into, before the first page shows.
  await shown()
  followBack()
  followKeyboard()
  // No tab of a browser takes a premium again that another one has asked for, nor has a car's policy issued again.
  Object.values(notes).forEach(({ key }) => storage.follow(key))
  // Once another agent has signed in there, nobody goes on here as the one before.
  storage.follow('userInfo', (text) => {
    const { agentCode } = readJson(text) as Agent
    if (agentCode !== userInfo().agentCode) location.reload()
  })
}
start()

document.addEventListener('visibilitychange', () => {
  if (document.hidden) return topPage.value?.hide()
  topPage.value?.show()
  checkInForeground()
})

/** Fetches the other pages while the app has nothing to do, so that the first tap on each is as fast as the next. */
async function fetchPages() {
  for (const page of Object.values(pages)) {
    await idle()
    // A page that can't be had now is fetched when it is opened.
    await Promise.all(loadsOf(page).map(fetchPart)).catch(() => {})
  }
}

/** Safari can't tell when it is idle. */
const idle = () =>
  new Promise<unknown>((resolve) =>
    'requestIdleCallback' in window ? requestIdleCallback(resolve) : setTimeout(resolve, 50),
  )

setTimeout(fetchPages, 3000)
