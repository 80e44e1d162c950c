import { dictionaryLine } from '@/components/shie/dictionaryLine'
import { neededText, type RuledLine } from '@/components/shie/rules'
import { categories } from '@/domain/shie/labels'
import type { Vehicle } from '@/domain/shie/quoteForm'
import type { DictionaryRow } from '@/domain/shie/settings'

/** Follows from the model. */
const price = (title: string, field: 'carPrice' | 'purchasePriceTax'): RuledLine<Vehicle> => ({
  title,
  field,
  required: true,
  shown: (car) => String(car[field] || '--'),
  isFixed: () => true,
})

function figure(name: string, field: keyof Vehicle, unit = '', missing?: string): RuledLine<Vehicle> {
  const hint = `请输入${name}`
  const wrong = (car: Vehicle) => (Number.isFinite(Number(car[field])) ? undefined : hint)
  return { title: name + unit, field, hint, missing, wrong, keyboard: 'decimal' }
}

/** How the car is made, and how it is registered. */
export function technicalLines(dictionary: () => DictionaryRow[]): RuledLine<Vehicle>[] {
  const choice = (title: string, field: keyof typeof categories & keyof Vehicle): RuledLine<Vehicle> => ({
    ...dictionaryLine(dictionary)<Vehicle>({ title, field, category: categories[field], hint: `请选择${title}` }),
    missing: `请输入${title}`,
  })
  return [
    price('新车购置价(元)', 'carPrice'),
    price('含税价(元)', 'purchasePriceTax'),
    figure('排量', 'exhaustCapability', '(L)', '请输入排量'),
    figure('整备质量', 'wholeWeight', '(KG)'),
    figure('荷载质量', 'vehicleTonnages', '(KG)'),
    figure('功率', 'power', '(KW)'),
    figure('座位数', 'seats', '', '请输入座位数'),
    choice('能源类型', 'energyType'),
    choice('车辆类型', 'vehicleClassCode'),
    choice('车辆使用性质', 'usageAttribute'),
    choice('交管车辆种类', 'vehicleStyleCode'),
    neededText('交强厂牌型号', 'drivingLicenseModel'),
    choice('号牌种类', 'plateTypeCode'),
    choice('号牌颜色', 'licenseColorCode'),
  ]
}
