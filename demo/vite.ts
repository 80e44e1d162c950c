import { getRequestListener } from '@hono/node-server'
import type { Plugin, PreviewServer, ViteDevServer } from 'vite'
import { firstPassword } from './data.ts'
import { createDemo, type Demo } from './index.ts'

const servicePath = /^\/(2\.0|carImage|app|customerH5|norvane|demo)([/?]|$)/

/** Vite begins anew, and all this code with it, when a file that its configuration knows is saved. This stays. */
const lasting = globalThis as { tellivoDemo?: Demo }

/** Answers the app's requests inside Vite's own server. */
export function demoServices(): Plugin {
  const demo = (lasting.tellivoDemo = createDemo(lasting.tellivoDemo))
  const answer = getRequestListener(demo.fetch, { overrideGlobalObjects: false })

  function mount(server: ViteDevServer | PreviewServer) {
    server.middlewares.use((request, response, next) => {
      if (servicePath.test(request.url!)) answer(request, response)
      else next()
    })

    const printUrls = server.printUrls
    server.printUrls = () => {
      printUrls()
      const address = server.resolvedUrls?.local[0] ?? '/'
      server.config.logger.info(
        `  ➜  Demo:    ${demo.agents[0].agentCode} / ${firstPassword}, controls at ${address}demo`,
      )
    }
  }

  return {
    name: 'demo-services',
    apply: 'serve',
    configResolved({ env }) {
      env.TELLIVO_UPDATE_KEY ||= demo.updateKey
    },
    configureServer: mount,
    configurePreviewServer: mount,
  }
}
