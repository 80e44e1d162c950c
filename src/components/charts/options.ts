import type { ChartOption } from './draw'

export interface Slice {
  name: string
  value: number
}

interface Series {
  name: string
  values: number[]
}

/** A chart as its page describes it. Columns and lines have a value of each series in every category. */
export type Drawing =
  | { kind: 'ring'; slices: Slice[] }
  | {
      kind: 'columns' | 'lines'
      categories: string[]
      series: Series[]
      /** A value with its unit. */
      shown: (value: number) => string
    }

/** Of the slices or the series, in their order. */
export const colours = ['#1890FF', '#51BEFF', '#2FC25B', '#FACC14', '#F04864', '#8543E0']

const text = { color: '#4b4f57', fontSize: 11 }

const ring = (slices: Slice[]): ChartOption => ({
  animation: false,
  color: colours,
  series: {
    type: 'pie',
    radius: ['52%', '76%'],
    startAngle: 45,
    label: { ...text, formatter: ({ percent }) => `${Math.round(percent ?? 0)}%` },
    labelLine: { length: 6, length2: 9 },
    emphasis: { scale: false },
    emptyCircleStyle: { color: '#ececef' },
    data: (slices.some(({ value }) => value > 0) ? slices : []).map(({ name, value }) => ({
      name,
      value,
      label: { show: value > 0 },
      labelLine: { show: value > 0 },
    })),
  },
})

const grid = ({ kind, categories, series, shown }: Exclude<Drawing, { kind: 'ring' }>): ChartOption => ({
  animation: false,
  color: colours,
  grid: { top: 16, right: 4, bottom: 4, left: 4, outerBoundsMode: 'same' },
  xAxis: {
    type: 'category',
    data: categories,
    axisTick: { show: false },
    axisLabel: { ...text, interval: 0, rotate: kind === 'lines' || categories.length > 6 ? 45 : 0 },
  },
  yAxis: {
    type: 'value',
    minInterval: 1,
    // Without a value there would be no scale.
    max: ({ max }) => (max > 0 ? null : 10) as number,
    axisLabel: { ...text, formatter: shown },
    splitLine: { lineStyle: { color: '#ececef' } },
  },
  tooltip: {
    trigger: 'axis',
    axisPointer: { type: kind === 'lines' ? 'line' : 'shadow' },
    confine: true,
    textStyle: { fontSize: 12 },
    valueFormatter: (value) => shown(Number(value)),
  },
  series: series.map(({ name, values }) => ({
    name,
    data: values,
    ...(kind === 'lines' ? { type: 'line', symbolSize: 7 } : { type: 'bar', barMaxWidth: 24, barCategoryGap: '45%' }),
  })),
})

export const optionOf = (drawing: Drawing) => (drawing.kind === 'ring' ? ring(drawing.slices) : grid(drawing))
