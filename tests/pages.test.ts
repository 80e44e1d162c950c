import { expect, test } from 'vitest'
import { pages } from '@/pages'
import { tabs } from '@/routes'

test('the sign-in page and the tabs are the only roots', () => {
  const roots = Object.keys(pages).filter((route) => pages[route].root)
  expect(roots.sort()).toEqual(['/pages/login/login', ...tabs.map(({ route }) => route)].sort())
})
