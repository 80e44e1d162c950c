import { App } from '@capacitor/app'
import { watch } from 'vue'
import { pressBack, stepsBack } from '@/navigator'
import { toast } from '@/prompts'
import { onPhone } from './system'

/** The phone's back button: on a root page a second press within two seconds leaves the app. */
function followButton() {
  let pressed = 0
  App.addListener('backButton', () => {
    if (pressBack()) return
    if (Date.now() - pressed < 2000) return App.exitApp()
    pressed = Date.now()
    toast('再按一次退出', { duration: 2000 })
  })
}

/**
 * Passes over the steps that web pages in frames have made: the app would hear nothing of those. False when the browser
 * doesn't remember that many steps.
 */
function stepBack(levels: number) {
  if (!('navigation' in window)) history.go(-levels)
  else {
    const target = navigation.entries()[navigation.currentEntry!.index - levels]
    if (!target) return false
    navigation.traverseTo(target.key)
  }
  return true
}

/**
 * The browser's back button: the history is kept as long as the way back through the layers and pages. A step
 * through it that they did not ask for is a press of the button; below the first page the browser leaves by itself.
 */
function followHistory() {
  const level = () => history.state?.level ?? 0
  let moving = false

  function follow() {
    const missing = stepsBack() - level()
    if (moving || missing === 0) return
    if (missing < 0) {
      moving = stepBack(-missing)
      if (!moving) history.replaceState({ level: stepsBack() }, '')
      return
    }
    history.pushState({ level: level() + 1 }, '')
    follow()
  }

  addEventListener('popstate', () => {
    if (!moving && level() < stepsBack()) pressBack()
    moving = false
    follow()
  })
  watch(stepsBack, follow, { immediate: true })
}

export const followBack = onPhone ? followButton : followHistory
