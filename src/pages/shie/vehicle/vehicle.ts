import { relay } from '@/components/shie/relay'
import { useRecord } from '@/components/useRecord'
import { sameCode, type Code } from '@/domain/codes'
import type { Page } from '@/page'

/** What an insurer wants to read on the photos of a car that it inspects today. */
interface InspectionCode {
  companyName: string
  companyLogoUrl: string
  code: Code
  supplierId: Code
}

interface InspectionCodes {
  date?: string
  dtoList?: InspectionCode[]
}

const everyInsurer = 0

export function useInspectionCodes(page: Page) {
  const ask = async (supplierId: Code) =>
    (await relay(page).get<InspectionCodes>('queryVehicleInspectionCode', { supplierId }))?.data

  const { data: codes, state, load } = useRecord(() => ask(everyInsurer))

  /** Asks for one insurer's code anew. */
  async function reload(row: InspectionCode) {
    if (sameCode(row.supplierId, everyInsurer)) return load()
    const [fresh] = (await ask(row.supplierId))?.dtoList ?? []
    if (!fresh) return
    const dtoList = codes.value?.dtoList?.map((other) => (other === row ? fresh : other))
    codes.value = { ...codes.value, dtoList }
  }

  page.onLoad(load)

  return { codes, state, load, reload }
}
