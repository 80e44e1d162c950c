import type { Plugin } from 'vite'

/** Has whoever writes into the value fail. Components belong to Vue. */
export function freeze(value: object | undefined) {
  const isData = Array.isArray(value) || (value?.constructor === Object && !('setup' in value))
  if (isData && !Object.isFrozen(value)) Object.values(Object.freeze(value)).forEach(freeze)
}

/**
 * What a module has made once is there for all customers: what a page puts into it, the next one's page shows. In tests
 * nobody can, because each module ends by freezing what it has made.
 */
export const frozenModules: Plugin = {
  name: 'frozen-modules',
  transform(code, id) {
    if (!/\/src\/(carChannels|components|domain|insurers|pages|productForms)\/.*\.ts$/.test(id)) return
    const constants = [...code.matchAll(/^const (\w+)/gm)].map(([, name]) => name)
    return `${code}
      import * as exported from '${id}'
      import { freeze } from '/tests/frozen.ts'
      ;[...Object.values(exported), ${constants}].forEach(freeze)`
  },
}
