// Builds the app and makes the projects for Android Studio and Xcode in phone/, or brings them up to date.
// What lies in scripts/phone/android and scripts/phone/ios replaces the files of Capacitor's templates.
import { spawnSync } from 'node:child_process'
import { cpSync, existsSync, readFileSync, writeFileSync } from 'node:fs'
import { build, loadEnv } from 'vite'
import config from '../capacitor.config'
import { placeAndroidPictures, placeIosPictures } from './phone/pictures'

const settings = loadEnv('production', '.', 'TELLIVO_')

function fail(reason: string): never {
  console.error(reason)
  process.exit(1)
}

function checkOrigin(origin: string) {
  if (!origin) console.log('TELLIVO_ORIGIN is not set: on a phone this build finds no services')
  else if (!origin.startsWith('https://')) fail(`TELLIVO_ORIGIN must begin with https://, not be ${origin}`)
}

function capacitor(command: string) {
  // Its command line wants Node.js 22. Where an older one runs, npm fetches that for this call only.
  const node = parseInt(process.versions.node) < 22 ? '--yes --package=node@22' : ''
  const { status, stdout, stderr } = spawnSync(`npm exec ${node} -- cap ${command}`, { shell: true, encoding: 'utf8' })
  if (status !== 0) fail(`cap ${command} failed\n${stdout}${stderr}`)
}

function makeProject(system: 'android' | 'ios') {
  const folder = config[system].path
  capacitor(`${existsSync(folder) ? 'sync' : 'add'} ${system}`)
  cpSync(`scripts/phone/${system}`, folder, { recursive: true })
  console.log(`${system}: ${folder}`)
  return folder
}

function edit(file: string, change: (text: string) => string) {
  writeFileSync(file, change(readFileSync(file, 'utf8')))
}

/** Xcode packs only what its project lists: the privacy statement, wherever that lists config.xml. */
function listPrivacyInfo(project: string) {
  if (project.includes('PrivacyInfo')) return project
  return project.replace(
    /.*config\.xml.*\n/g,
    (line) => line + line.replaceAll('config.xml', 'PrivacyInfo.xcprivacy').replaceAll('2FAD976', '2FAD977'),
  )
}

/** WeChat leads back to the app by a scheme that is named after the app's id there, and by its universal link. */
function admitWechat(folder: string) {
  const { TELLIVO_WECHAT_ID: id, TELLIVO_WECHAT_LINK: link } = settings
  edit(`${folder}/Info.plist`, (text) => text.replace('TELLIVO_WECHAT_ID', id || config.appId))
  edit(`${folder}/App.entitlements`, (text) => text.replace('TELLIVO_WECHAT_LINK', link && new URL(link).host))
}

/** Only an app with a universal link needs entitlements, which not every team may grant. */
function listEntitlements(project: string) {
  const without = project.replace(/.*CODE_SIGN_ENTITLEMENTS.*\n/g, '')
  if (!settings.TELLIVO_WECHAT_LINK) return without
  return without.replace(/(\s*)INFOPLIST_FILE/g, '$1CODE_SIGN_ENTITLEMENTS = App/App.entitlements;$&')
}

/** Capacitor leaves out a plugin that doesn't suit a system, with a mere warning. */
function checkPlugins(...lists: string[]) {
  const readPackage = (folder: string) => JSON.parse(readFileSync(`${folder}/package.json`, 'utf8'))
  const plugins = Object.keys(readPackage('.').dependencies).filter(
    (name) => readPackage(`node_modules/${name}`).capacitor,
  )
  for (const list of lists) {
    const listed = readFileSync(list, 'utf8')
    const missing = plugins.filter((name) => !new RegExp(`node_modules/${name}["/]`).test(listed))
    if (missing.length) fail(`${list} lacks ${missing.join(', ')}`)
  }
  console.log(`${plugins.length} plugins in both`)
}

checkOrigin(settings.TELLIVO_ORIGIN)
await build({ logLevel: 'warn' })

const android = makeProject('android')
placeAndroidPictures(android)
edit(`${android}/app/build.gradle`, (text) =>
  text
    .replace(/versionCode .*/, `versionCode ${settings.TELLIVO_BUILD}`)
    .replace(/versionName .*/, `versionName "${settings.TELLIVO_VERSION}"`),
)

const ios = makeProject('ios')
placeIosPictures(ios)
admitWechat(`${ios}/App/App`)
edit(`${ios}/App/App.xcodeproj/project.pbxproj`, (text) =>
  listEntitlements(listPrivacyInfo(text))
    .replace(/CURRENT_PROJECT_VERSION = .*;/g, `CURRENT_PROJECT_VERSION = ${settings.TELLIVO_BUILD};`)
    .replace(/MARKETING_VERSION = .*;/g, `MARKETING_VERSION = ${settings.TELLIVO_VERSION};`),
)

checkPlugins(`${android}/capacitor.settings.gradle`, `${ios}/App/CapApp-SPM/Package.swift`)
