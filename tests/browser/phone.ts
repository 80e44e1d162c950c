import { chromium, type Page } from 'playwright-core'
import { expect, inject, test as plain } from 'vitest'
import { agents, firstPassword } from '../../demo/data.ts'
import { serveApp } from '../serve.ts'

/**
 * Every test gets a phone of its own on which the app has just been opened, and the services that answer it.
 * What the app reports as an error fails the test, unless the test takes it out of `errors`.
 */
export const test = plain
  .extend('server', async ({}, { onCleanup }) => {
    const server = await serveApp()
    onCleanup(server.close)
    return server
  })
  .extend('demo', ({ server }) => server.demo)
  .extend('errors', (): string[] => [])
  .extend('phone', async ({ server, errors }, { onCleanup }) => {
    const browser = await chromium.connect(inject('chromium'))
    const context = await browser.newContext({
      baseURL: server.address,
      viewport: { width: 390, height: 844 },
      hasTouch: true,
      isMobile: true,
      locale: 'zh-CN',
    })
    context.setDefaultTimeout(60_000)
    context.on('weberror', (event) => errors.push(event.error().message))
    context.on('console', (message) => message.type() === 'error' && errors.push(message.text()))
    onCleanup(async () => {
      await browser.close()
      expect(errors).toEqual([])
    })

    const phone = await context.newPage()
    await phone.goto('/')
    return phone
  })

/** The page on screen has this route, and takes taps: those of the first moment could be meant for the page before. */
export async function arriveAt(phone: Page, route: string) {
  await phone.locator(`[data-route="${route}"]:not(.below)`).waitFor()
  await phone.locator('.shield').waitFor({ state: 'hidden' })
}

/** Types as an agent does, who can't reach a field before the page is uncovered. */
export async function type(phone: Page, placeholder: string, text: string) {
  const field = phone.getByPlaceholder(placeholder)
  await field.tap()
  await field.fill(text)
}

export async function signIn(phone: Page) {
  await type(phone, '请输入账号', agents[0].agentCode)
  await type(phone, '请输入密码', firstPassword)
  await phone.getByRole('button', { name: '登录' }).tap()
  await arriveAt(phone, '/pages/product/index')
}
