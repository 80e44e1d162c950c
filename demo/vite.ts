import { getRequestListener } from '@hono/node-server'
import type { Plugin, ViteDevServer } from 'vite'
import { agents, firstPassword } from './data.ts'
import type * as DemoModule from './index.ts'
import { createSigningKey } from './agency/signingKey.ts'

/** What runs in the app is Vite's to serve. */
const servicePath =
  /^\/(2\.0|prod|carImage|carCTPay|app|customerH5|norvane|YTPay|ASPay|bnReturn|demo(?!\/inApp\.ts))([/?]|$)/
const signingKey = createSigningKey()

/** Vite begins anew, and this code with it, when a file that its configuration knows is saved. The data stay. */
const lasting = globalThis as { tellivoDemo?: DemoModule.Demo }

/**
 * Answers by the services' code as it is now. It is loaded like the app's, not with Vite's configuration: a changed
 * file that both use would restart Vite, and the app would lose its pages.
 */
function followDemo(server: ViteDevServer) {
  let code: typeof DemoModule | undefined
  return async (request: Request) => {
    const newest = (await server.ssrLoadModule('/demo/index.ts')) as typeof DemoModule
    if (newest !== code) lasting.tellivoDemo = newest.createDemo(lasting.tellivoDemo, signingKey)
    code = newest
    return lasting.tellivoDemo!.fetch(request)
  }
}

/** Answers the app's requests inside Vite's own server. */
export function demoServices(): Plugin {
  return {
    name: 'demo-services',
    apply: 'serve',
    configResolved({ env }) {
      env.TELLIVO_UPDATE_KEY ||= signingKey.updateKey
    },
    configureServer(server) {
      const answer = getRequestListener(followDemo(server), { overrideGlobalObjects: false })
      server.middlewares.use((request, response, next) => {
        if (servicePath.test(request.url!)) answer(request, response)
        else next()
      })

      const printUrls = server.printUrls
      server.printUrls = () => {
        printUrls()
        const address = server.resolvedUrls?.local[0] ?? '/'
        server.config.logger.info(`  ➜  Demo:    ${agents[0].agentCode} / ${firstPassword}, controls at ${address}demo`)
      }
    },
  }
}
