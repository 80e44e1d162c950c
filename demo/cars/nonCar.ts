import { Hono } from 'hono'
import type { NonCarPlan, ProductType } from '../../src/domain/shie/nonCar.ts'
import { ok, signedIn } from '../http.ts'
import type { Store } from '../store.ts'

const plan = (planCode: string, planName: string, unitAmount: number, maxQuantity: number) =>
  ({ planCode, planName, unitAmount, maxQuantity }) as NonCarPlan

const productTypes: ProductType[] = [
  {
    productTypeName: '意外险',
    products: [
      {
        productName: '驾乘意外险',
        productPlans: [
          plan('JC01', '驾乘意外险 10万/座', 99.9, 3),
          plan('JC02', '驾乘意外险 30万/座', 198, 3),
          plan('JC03', '驾乘意外险 50万/座', 298, 1),
        ],
      },
      { productName: '交通出行险', productPlans: [plan('JT01', '交通出行意外险 家庭版', 128, 2)] },
    ],
  },
  {
    productTypeName: '家财险',
    products: [{ productName: '家庭财产险', productPlans: [plan('JZ01', '家庭财产综合险 基础版', 68.5, 5)] }],
  },
]

/** What insurers sell together with a car's insurance. One of them wants the code of a picture first; another has nothing. */
export function nonCarProducts(demo: Store) {
  return new Hono().use(signedIn(demo)).get('/getNoCarProductList', (c) => {
    const { supplierId, rpaCode } = c.req.query()
    if (supplierId === '9802' && rpaCode !== demo.codes.get('人保图形码')) {
      demo.codes.set('人保图形码', '7K2P')
      return Response.json({ code: 1000, message: '需要图形验证码', data: { verificationCodeType: 2 } })
    }
    if (supplierId === '9804') return ok({ productTypes: [], message: '该机构暂无非车产品' })
    return ok({ productTypes })
  })
}
