import { createApp } from 'vue'
import App from './App.vue'
import { reLaunch, takePages, topPage } from './navigator'
import { pages } from './pages'
import { followBack } from './platform/back'
import { followKeyboard } from './platform/keyboard'
import { readSystem } from './platform/system'
import { loginPage } from './routes'
import { storage } from './storage'
import { checkInForeground } from './update'

// The first page's code comes while the storage is read.
pages[loginPage].view?.()
readSystem()
await storage.open()
takePages(pages)
reLaunch(loginPage)
followBack()
followKeyboard()
createApp(App).mount('#app')

document.addEventListener('visibilitychange', () => {
  if (document.hidden) return topPage.value?.hide()
  topPage.value?.show()
  checkInForeground()
})

/** Fetches the other pages while the app has nothing to do, so that the first tap on each is as fast as the next. */
async function fetchPages() {
  for (const { view } of Object.values(pages)) await view?.()
}
setTimeout(fetchPages, 3000)
