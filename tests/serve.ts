import type { Server } from 'node:http'
import { serve } from '@hono/node-server'
import { serveStatic } from '@hono/node-server/serve-static'
import { Hono } from 'hono'
import { compress } from 'hono/compress'
import { createDemo } from '../demo/index.ts'

/** The built app and the demo services on one origin, compressed as a real server sends them. */
export function serveApp(root = 'dist') {
  const demo = createDemo()
  const app = new Hono()
  app.use(compress())
  app.use(serveStatic({ root }))
  app.all('*', ({ req }) => demo.fetch(req.raw))
  return new Promise<{ demo: typeof demo; address: string; http: Server; close: () => void }>((resolve) => {
    const server = serve({ fetch: app.fetch, port: 0 }, ({ port }) => {
      resolve({ demo, address: `http://localhost:${port}`, http: server, close })
    }) as Server

    function close() {
      server.close()
      server.closeAllConnections()
    }
  })
}
