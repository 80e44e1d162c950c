import { execFileSync, spawnSync } from 'node:child_process'
import { existsSync, readFileSync } from 'node:fs'
import { delimiter, join } from 'node:path'

const advice = 'No Chromium found: install Chromium or Chrome, or name its program in the setting CHROMIUM.'

/** The Chromium that tests and measurements drive. On Debian root gets it, and a Chinese font, installed. */
export function browserPath() {
  if (onDebianAsRoot()) installPackages()
  const path = findBrowser()
  if (!path) throw new Error(advice)
  return path
}

function findBrowser() {
  const { CHROMIUM, PATH = '', PROGRAMFILES = '', LOCALAPPDATA = '' } = process.env
  const names = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable']
  const places = [
    ...PATH.split(delimiter).flatMap((folder) => names.map((name) => join(folder, name))),
    '/Applications/Chromium.app/Contents/MacOS/Chromium',
    '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
    join(PROGRAMFILES, 'Google/Chrome/Application/chrome.exe'),
    join(LOCALAPPDATA, 'Google/Chrome/Application/chrome.exe'),
  ]
  return CHROMIUM || places.find((place) => existsSync(place))
}

function onDebianAsRoot() {
  const release = '/etc/os-release'
  return process.getuid?.() === 0 && existsSync(release) && /^ID=debian$/m.test(readFileSync(release, 'utf8'))
}

function installPackages() {
  const packages = []
  if (!findBrowser()) packages.push('chromium')
  if (!spawnSync('fc-list', [':lang=zh']).stdout?.length) packages.push('fonts-noto-cjk')
  if (!packages.length) return

  console.log(`Installing ${packages.join(' and ')} …`)
  apt('update')
  apt('install', '--yes', '--no-install-recommends', ...packages)
}

/** Silent, unless it fails: then the error tells what apt said. */
function apt(...step: string[]) {
  const env = { ...process.env, DEBIAN_FRONTEND: 'noninteractive' }
  execFileSync('apt-get', ['-qq', ...step], { env, stdio: 'pipe' })
}
