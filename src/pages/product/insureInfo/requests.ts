import { prodSarverIP } from '@/config'
import { sameCode } from '@/domain/codes'
import type { ItemOption, ServedItem } from '@/domain/application/items'
import type { Occupation } from '@/domain/occupations'
import type { Region } from '@/domain/regions'
import type { Product } from '@/domain/trial/product'
import { $http, formBody, RequestFailure, type Envelope, type Result } from '@/http'

/** What the service gives; nothing, and no word to the agent, when it gives none. */
async function quietly<T>(call: Promise<Result<Envelope<T>> | void>) {
  try {
    const result = await call
    if (sameCode(result?.data?.code, 200)) return result!.data.data
  } catch (error) {
    if (!(error instanceof RequestFailure)) throw error
  }
}

function post<T>(path: string, body: Record<string, string>, options?: typeof formBody) {
  return quietly($http.post<Envelope<T>>(prodSarverIP + path, body, options))
}

export const requestItems = (productId: string) => post<ServedItem[]>('/api/insured/selectInsureItem', { productId })

export const requestDetail = (productId: string) =>
  post<Product>('/api/product/productDetailsInit', { productId }, formBody)

export const requestCareers = (prodId: string) => post<Occupation[]>('/api/InsuredArea/selectCareer', { prodId })

export const requestRegions = (prodId: string) => post<Region[]>('/api/InsuredArea/selectArea', { prodId })

export const requestBanks = (payType: string) =>
  quietly($http.get<Envelope<ItemOption[]>>(`${prodSarverIP}/lian/bankList/${payType}`))
