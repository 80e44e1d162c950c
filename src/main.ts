import { createApp } from 'vue'
import App from './App.vue'
import { reLaunch } from './navigator'
import { loginPage } from './pages'
import { followBack } from './platform/back'
import { readSystem } from './platform/system'
import { storage } from './storage'

readSystem()
await storage.open()
reLaunch(loginPage)
followBack()
createApp(App).mount('#app')
