import { prodSarverIP } from '@/config'
import { sameCode } from '@/domain/codes'
import type { Occupation } from '@/domain/occupations'
import type { Region } from '@/domain/regions'
import { $http, RequestFailure, type Envelope } from '@/http'

/** Gets ahead of time what the agent may need, without covering the form. Nothing, and no word, when it doesn't come. */
async function fetchAhead<T>(path: string, body: Record<string, string>) {
  try {
    const result = await $http.post<Envelope<T>>(prodSarverIP + path, body)
    if (sameCode(result?.data?.code, 200)) return result!.data.data
  } catch (error) {
    if (!(error instanceof RequestFailure)) throw error
  }
}

export const requestCareers = (prodId: string) => fetchAhead<Occupation[]>('/api/InsuredArea/selectCareer', { prodId })

export const regionPath = '/api/InsuredArea/selectArea'
export const requestRegions = (prodId: string) => fetchAhead<Region[]>(regionPath, { prodId })
