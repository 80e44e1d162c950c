import { describe, expect, it, vi } from 'vitest'
import { carChannel } from '@/carChannels'
import {
  boughtCovers,
  chooseCover,
  coverEntries,
  coverRows,
  reopenCovers,
  restoreCovers,
  type CoverRow,
} from '@/domain/directCars/covers'
import { offerFault, startFault } from '@/domain/directCars/starts'

const rowOf = (rows: CoverRow[], code: string) => rows.find(({ kindCode }) => kindCode === code)!

/** Chooses options by their labels; "" takes a kind without options. */
function choose(rows: CoverRow[], choices: Record<string, string>) {
  for (const [code, label] of Object.entries(choices)) {
    const row = rowOf(rows, code)
    chooseCover(rows, row, row.options?.findIndex((option) => option.label === label) ?? 1)
  }
}

describe('kinds of commercial cover', () => {
  it.each([
    [{}, []],
    [{ '051050': '', '051058': '100元/天', '051058-2': '30' }, ['051050', { amount: '100', quantity: '30' }]],
    [{ '051050': '', '051081': '', '051059': '', '051065': '15%' }, ['051050', '051059', '051081', '051065']],
    [{ '051050': '', '051058-2': '30' }, ['051050']],
    [{ '051085': '', '051087': '10万' }, []],
  ])('are sent as they are chosen: %j', (choices, expected) => {
    const rows = coverRows()
    choose(rows, choices)
    const sent = coverEntries(rows, '01')
    expect(sent.map(({ kindCode, ...rest }) => (kindCode === '051058' ? rest : kindCode))).toEqual(expected)
  })

  it('have the numbers that the service expects, those of new energy only while the plate says so', () => {
    const rows = coverRows()
    choose(rows, { '051050': '', '051081': '', '051065': '15%', '051087': '10万' })
    expect(coverEntries(rows, '52')).toEqual([
      { kindCode: '051050' },
      { kindCode: '051081', quantity: '1' },
      { kindCode: '051065', deductibleRate: '0.15' },
      { kindCode: '051087', amount: '100000' },
    ])
    expect(coverEntries(rows, '01')).toHaveLength(3)
    expect(coverRows().every(({ chosen }) => chosen === 0)).toBe(true)
  })

  it('keep the choice of what is hidden, but send none of it', () => {
    const rows = coverRows()
    const areDaysHidden = () => rowOf(rows, '051058-2').isHidden
    choose(rows, { '051050': '', '051058': '100元/天' })
    chooseCover(rows, rowOf(rows, '051050'), 0)
    expect([coverEntries(rows, ''), areDaysHidden()]).toEqual([[], true])
    choose(rows, { '051050': '' })
    expect(areDaysHidden()).toBe(false)
    expect(coverEntries(rows, '')[1]).toEqual({ kindCode: '051058', amount: '100', quantity: '10' })
  })

  it('differ by insurer', () => {
    const fourteen = coverRows(carChannel('14').covers, '京AD12345')
    expect(fourteen).toHaveLength(22)
    choose(fourteen, { '051050': '' })
    chooseCover(fourteen, rowOf(fourteen, '051050'), 0)
    expect(rowOf(fourteen, '051050').children).toEqual(['051054', '051056', '051058', '051064', '051065'])
    expect(coverRows(carChannel('14').covers, '京A12345')).toHaveLength(23)

    const nine = coverRows(carChannel('9').covers)
    choose(nine, { '051050': '', '051052': '1万', '051064': '10次' })
    chooseCover(nine, rowOf(nine, '051052'), 0)
    expect(rowOf(nine, '051064').isHidden).toBe(true)

    const six = coverRows(carChannel('6').covers)
    reopenCovers(six, [{ kindCode: '051050' }, { kindCode: '051081', quantity: 2 }])
    expect(coverEntries(six, '')).toEqual([{ kindCode: '051050' }, { kindCode: '051081', quantity: '2' }])
  })

  it('are restored and told as they were bought', () => {
    const entries = [
      { kindCode: '051051', amount: 1000000, premium: 912.5 },
      { kindCode: '051058', amount: '100', quantity: 5 },
      { kindCode: '051059' },
      { kindCode: 'unknown' },
    ]
    expect(boughtCovers(entries).map(({ extent, premium }) => [extent, premium])).toEqual([
      ['100万', '912.5'],
      ['100元/天(5天)', '0'],
      ['投保', '0'],
    ])
    const rows = coverRows()
    restoreCovers(rows, [{ kindCode: '051058', amount: '100', quantity: 30 }])
    expect(coverEntries(rows, '')).toEqual([{ kindCode: '051058', amount: '100', quantity: '30' }])
  })
})

it.each([
  [{ startTimeMtpl: '2024-05-10 00:00' }, undefined],
  [{ startTimeMotor: '2024-05-10 00:00' }, '商业险'],
  [{ startTimeMtpl: '2024-08-09 00:00', startTimeMotor: '2024-08-09 00:00' }, undefined],
  [{ startTimeMtpl: '2024-08-09 00:01', startTimeMotor: '2024-05-11 00:00' }, '交强险'],
  [{ startTimeMtpl: '2025-01-01 00:00', startTimeMotor: '2025-01-01 00:00' }, '商业险'],
])('covers begin within 90 days: %j', (starts, wrong) => {
  const fault = startFault(starts, '2024-05-10')
  expect(fault).toBe(wrong && `请正确选择${wrong}的起保时间（起保时间在1-90天之内）`)
})

it.each([
  [true, { startTimeMotor: '2024-05-10 00:00:00' }],
  [true, { startTimeMtpl: '2024-05-09 15:00', startTimeMotor: '2024-05-11 00:00' }],
  [false, { startTimeMtpl: '2024-05-10 00:00:00', startTimeMotor: '' }],
  [false, { startTimeMtpl: '2024-05-10 08:30', startTimeMotor: '2024-05-10 08:30' }],
  // How far ahead a cover begins is for the insurer to say.
  [false, { startTimeMtpl: '2024-10-01 00:00' }],
])('an offer has lapsed, %s: %j', (hasLapsed, covers) => {
  vi.useFakeTimers({ now: new Date(2024, 4, 10, 9) })
  expect(Boolean(offerFault(covers))).toBe(hasLapsed)
})
