import { expect, test } from 'vitest'
import type { PageRow } from '@/page'
import { pages } from '@/pages'
import { tabs } from '@/routes'

const rows = Object.values(pages)
const count = (test: (row: PageRow) => unknown) => rows.filter(test).length
const inFamily = (family: string) => Object.keys(pages).filter((route) => route.startsWith(`/pages/${family}/`)).length

test('the page table is complete', () => {
  expect(rows).toHaveLength(233)
  const families = ['login', 'product', 'inform', 'mine', 'index', 'threeP', 'customer_list', 'shie']
  expect(families.map(inFamily)).toEqual([3, 35, 46, 57, 23, 44, 3, 22])
  expect({
    titled: count(({ title }) => title),
    emptyTitle: count(({ title }) => title === ''),
    untitled: count(({ title }) => title === undefined),
    ownBar: count(({ ownBar }) => ownBar),
    refresh: count(({ refresh }) => refresh),
    refreshUsual: count(({ refresh }) => refresh === true),
    still: count(({ bounce }) => bounce === false),
    barContent: count(({ buttons, search, fixedTitle }) => buttons || search || fixedTitle),
  }).toEqual({
    titled: 182,
    emptyTitle: 23,
    untitled: 28,
    ownBar: 21,
    refresh: 22,
    refreshUsual: 13,
    still: 13,
    barContent: 42,
  })
})

test('the sign-in page and the tabs are the only roots', () => {
  const roots = Object.keys(pages).filter((route) => pages[route].root)
  expect(roots.sort()).toEqual(['/pages/login/login', ...tabs.map(({ route }) => route)].sort())
})
