import type { Plugin } from 'vite'

const isData = (value: unknown): value is object =>
  Array.isArray(value) || (value instanceof Object && Object.getPrototypeOf(value) === Object.prototype)

/** Has whoever writes into the value fail. */
export function frozen<T>(value: T): T {
  // Components belong to Vue.
  if (isData(value) && !Object.isFrozen(value) && !('setup' in value))
    Object.values(Object.freeze(value)).forEach(frozen)
  return value
}

/**
 * What a module has made once is there for all customers: what a page puts into it, the next one's page shows. In tests
 * nobody can.
 */
export const frozenModules: Plugin = {
  name: 'frozen-modules',
  transform(code, id) {
    if (!/\/src\/(carChannels|components|domain|insurers|pages|productForms)\/.*\.ts$/.test(id)) return
    const names: string[] = []
    for (const statement of this.parse(code).body) {
      const declared = statement.type === 'ExportNamedDeclaration' ? statement.declaration : statement
      if (declared?.type === 'VariableDeclaration' && declared.kind === 'const')
        names.push(...declared.declarations.flatMap(({ id }) => (id.type === 'Identifier' ? id.name : [])))
      if (statement.type !== 'ExportDefaultDeclaration' || statement.declaration.type !== 'ObjectExpression') continue
      const { start, end } = statement.declaration
      code = `${code.slice(0, start)}frozen(${code.slice(start, end)})${code.slice(end)}`
    }
    return { code: `${code}\nimport { frozen } from '/tests/frozen.ts'\n;[${names}].forEach(frozen)`, map: null }
  },
}
