import { codeLine, type Line } from '@/components/rows/line'
import { inspectionStates, waived, waiverReasons } from '@/domain/directCars/codes'
import type { Car } from '@/domain/directCars/quote'

/** Whether the car was inspected, or why that isn't needed. */
export const inspectionLines: Line<Partial<Car>>[] = [
  codeLine({ title: '验车情况', field: 'carCheckStatus', codes: inspectionStates }),
  codeLine({
    title: '免验车原因',
    field: 'carCheckReason',
    codes: waiverReasons,
    isAsked: ({ carCheckStatus }) => carCheckStatus === waived,
  }),
]
