import { productRule } from '@/domain/productRules'
import type { Product } from '@/domain/trial/product'
import { productFormRoutes, type ProductForm } from '@/productForms'

/**
 * The form in which a product was sold, if it has one of its own. `priced`: as it was sold, where the form depends on it.
 */
export async function soldForm(id: string, priced: Partial<Product> = {}): Promise<ProductForm | undefined> {
  const page = productRule(id).application?.page
  const formOf = await productFormRoutes.find(({ route }) => route === page)?.load()
  return formOf?.({ ...priced, id })
}
