import { Hono, type Context } from 'hono'
import { insurerList, products, type Product } from './catalogue.ts'
import { ok, paged, readForm, readJson, refuse, signedIn } from '../http.ts'
import { priceProduct, productDetail, productDocuments, type TrialRequest } from './pricing/index.ts'
import type { Store } from '../store.ts'

/** The product service: what the agent may sell, and at which price. */
export function productCatalogue(demo: Store) {
  return new Hono()
    .route('/', productDocuments())
    .use(signedIn(demo))

    .post('/selectProdName', () => ok(insurerList))

    .post('/productPlanList', async (c) => {
      const query = await readForm(c)
      const found = forProposals.filter((product) => matches(product, query))
      return paged(found, query)
    })

    .post('/myProductList', async (c) => {
      const query = await readForm(c)
      const { origin } = new URL(c.req.url)
      const found = products.filter((product) => matches(product, query))
      return paged(
        found.map((product) => ({ ...product, prodLink: product.prodLink && origin + product.prodLink })),
        query,
      )
    })

    .post('/productType', async (c) => {
      const types = (await readForm(c)).productTypeArry.split(',')
      const offers = types.map((type) => products.filter(({ modeTypes }) => modeTypes[0] === type))
      // Some of each kind, in turn.
      return ok([0, 1, 2].flatMap((place) => offers.flatMap((ofType) => ofType[place] ?? [])).slice(0, 6))
    })

    .post('/productDetailsInit', async (c) => {
      const product = findProduct((await readForm(c)).productId)
      return product ? ok(productDetail(product, siteOf(c))) : refuse('产品已下架')
    })

    .post('/productComputeChange', async (c) => {
      const request = await readJson<TrialRequest>(c)
      const product = findProduct(request.productId)
      const reply = product ? priceProduct(product, request, siteOf(c)) : '产品已下架'
      return typeof reply === 'string' ? refuse(reply) : ok(reply)
    })
}

/** What can stand in a proposal book. The list still has a product that isn't sold any more. */
const forProposals: Product[] = [
  ...products.filter(({ kind, prodLink }) => !prodLink && kind !== '其他'),
  {
    ...products[0],
    id: '0f3b9ad27c514e6f8a1d5e20b7c94863',
    prodName: '岁禾康佑一生重大疾病保险（2021版）',
    modeTypes: ['1'],
  },
]

/** Where the services lie. */
export const siteOf = (c: Context) => new URL('/2.0', c.req.url).href

export const findProduct = (id: string) => products.find((product) => product.id === id)

/** An empty filter lets everything pass. */
function matches(product: Product, { modeType, insOrganCodeId, prodSort, prodName }: Record<string, string>) {
  return (
    (!modeType || product.modeTypes.includes(modeType)) &&
    (!insOrganCodeId || product.insOrganCodeId === insOrganCodeId) &&
    (!prodSort || product.prodSort === prodSort) &&
    (!prodName || product.prodName.includes(prodName))
  )
}
