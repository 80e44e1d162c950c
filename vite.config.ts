import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import type { Plugin } from 'vite'
import { defineConfig } from 'vitest/config'
import { demoServices } from './demo/vite.ts'
import { frozenModules } from './tests/frozen.ts'

/** Turns `28rpx`, 1/750 of the screen's width each, into `calc(28 * var(--rpx))`. */
const rpx = {
  postcssPlugin: 'rpx',
  Declaration(declaration: { value: string }) {
    if (declaration.value.includes('rpx')) {
      declaration.value = declaration.value.replace(/(-?[\d.]+)rpx/g, 'calc($1 * var(--rpx))')
    }
  },
}

/** The first page and a browser's storage come with the shell, in one file; every other page is a chunk of its own. */
const shell = { name: 'shell', test: /src.(main\.ts|pages.login.login\.vue)|preferences.dist.esm.web/ }

/** Chromium compiles the shell while it still loads, instead of function by function while the first page is drawn. */
const compiledEarly: Plugin = {
  name: 'compiled-early',
  generateBundle: {
    order: 'post',
    handler(_, files) {
      for (const file of Object.values(files))
        if (file.type === 'chunk' && file.name === shell.name) file.code = '//# allFunctionsCalledOnLoad\n' + file.code
    },
  },
}

/**
 * Only the app's own files run, which an iPhone has at an address of its own kind. Markup of a service that got past its
 * cleaning could read the sign-in otherwise. What draws posters makes itself a worker.
 */
const ownScripts: Plugin = {
  name: 'own-scripts',
  // The demo's page reaches into the app.
  apply: 'build',
  transformIndexHtml() {
    const content = "script-src 'self' capacitor://localhost; worker-src blob:"
    return [{ tag: 'meta', attrs: { 'http-equiv': 'Content-Security-Policy', content }, injectTo: 'head-prepend' }]
  },
}

export default defineConfig({
  plugins: [vue(), demoServices(), compiledEarly, ownScripts, Boolean(process.env.VITEST) && frozenModules],
  envPrefix: 'TELLIVO_',
  // All components are written with `setup`: the phone needn't load what runs others.
  define: { __VUE_OPTIONS_API__: false },
  resolve: { alias: { '@': fileURLToPath(new URL('src', import.meta.url)) } },
  build: {
    rolldownOptions: { output: { codeSplitting: { groups: [shell] } } },
    // The shell would name every file of every page, a tenth of it: only styles have to be there before their page.
    // The page that loads the shell asks for all its files at once.
    modulePreload: {
      polyfill: false,
      resolveDependencies: (_, files, { hostType }) =>
        hostType === 'html' ? files : files.filter((file) => file.endsWith('.css')),
    },
    // What draws charts is the largest chunk, and comes with the first chart only.
    chunkSizeWarningLimit: 560,
  },
  // Found only when the first page with pull-down opens, they would reload the whole app there.
  optimizeDeps: { include: ['vant/es/pull-refresh', 'vant/es/pull-refresh/style/index'] },
  css: { postcss: { plugins: [rpx] } },
  test: {
    silent: 'passed-only',
    testTimeout: 60_000,
    environment: 'happy-dom',
    setupFiles: 'tests/setup.ts',
    include: ['tests/*.test.ts'],
  },
})
