import { describe, expect, test } from 'vitest'
import { routeProduct } from '@/components/catalogue/routeProduct'
import { completeProduct } from '@/domain/catalogue'

const hosted = 'https://norvane.example/app/index.html?channelToken=t#/pages/product/detail?id=1'
const link = 'https://shop.example/a?agent=${agentCode}&again=${agentCode}&name=重疾 100%&sign=b%2Fc%3D'
const ownLink = 'https://shop.example/a?agent=A7&again=$%7BagentCode%7D&name=%E9%87%8D%E7%96%BE%20100%25&sign=b%2Fc%3D'
const plainLink = 'https://shop.example/重疾'
const detail = { to: 'detail' }
const web = (address: string) => ({ to: 'web', address })
const popup = (address: string, shareOnly: boolean) => ({ to: 'popup', address, shareOnly })

describe('a tapped product', () => {
  test.each([
    ['8049', '1', link, web(hosted)],
    ['8065', '1', undefined, web(hosted)],
    ['8064', '1', link, web(hosted)],
    ['8064', '4bea58f123f94042babde14de9069286', link, web(ownLink)],
    ['8064', '6b5f4478e92e4b81a418f602d27ea329', undefined, detail],
    ['8069', '19196c4de9f348bdaea9fa256c043829', undefined, web(hosted)],
    ['8069', '1', undefined, detail],
    ['8066', '1', link, popup(hosted, true)],
    ['8054', '1', undefined, popup(hosted, true)],
    ['8058', '1', link, { to: 'webInsure', address: hosted }],
    ['804703', '1', link, popup(ownLink, false)],
    ['8046', '1', plainLink, popup(plainLink, false)],
    ['8048', '1', link, popup(ownLink, true)],
    ['804703', '1', '', detail],
    ['8021', '1', plainLink, web(plainLink)],
    ['8021', '1', undefined, detail],
    [undefined, '1', undefined, detail],
  ])('of insurer %s with id %s and the link %s', (insOrganCodeId, id, prodLink, route) => {
    expect(routeProduct({ id, insOrganCodeId, prodLink }, hosted, 'A7')).toEqual(route)
  })

  test('finds its insurer by a number too, and may have an agent without a code', () => {
    const product = { id: '1', insOrganCodeId: 8048 as unknown as string, prodLink: 'https://a.cn/?c=${agentCode}' }
    expect(routeProduct(product, hosted)).toEqual(popup('https://a.cn/?c=', true))
  })
})

test('a listed product gets whole addresses, tags and the parts of its description', () => {
  const product = { id: '1', prodTag: '热销,可选', description: '30天-60周岁,终身,其他', shareImageUrl: '/a.png' }
  expect(completeProduct(product, '/2.0')).toMatchObject({
    shareImageUrl: '/2.0/a.png',
    prodTags: ['热销', '可选'],
    description1: '30天-60周岁',
    description2: '终身',
  })
  expect(completeProduct({ id: '1', prodTag: '', description: '终身' }, '/2.0')).toMatchObject({
    prodTags: [],
    description1: '终身',
    description2: undefined,
  })
})
