import { neededText, type RuledLine } from '@/components/shie/rules'
import { namedCodes, type Code, type NamedCode } from '@/domain/codes'
import { amountField, type Device } from '@/domain/shie/devices'
import { offeredCodes, type DictionaryRow } from '@/domain/shie/settings'

const amounts = {
  chargingInsureone: namedCodes('2000 2000 | 5000 5000 | 10000 10000 | 20000 20000'),
  chargingInsuretwo: namedCodes(
    '10000 1万 | 20000 2万 | 30000 3万 | 50000 5万 | 100000 10万 | 200000 20万 | 500000 50万',
  ),
}

type Chosen = 'chargingLocatype' | 'chargingType' | 'chargingDate' | keyof typeof amounts

/** The field keeps the name of what was chosen, its twin with "Value" behind the code. */
const choice = (title: string, field: Chosen, codes: NamedCode[]): RuledLine<Device> => ({
  kind: 'choice',
  title,
  field,
  hint: `请选择${title}`,
  options: () => codes,
  choose: (device, position) =>
    void Object.assign(device, { [field]: codes[position].name, [`${field}Value`]: codes[position].code }),
})

/** What is asked of a charging post that a cover of this kind is to insure. */
export const deviceLines = (dictionary: DictionaryRow[], kind: Code): RuledLine<Device>[] => [
  neededText('充电桩名称', 'chargingName'),
  neededText('充电桩型号', 'chargingModel'),
  neededText('充电桩编码', 'chargingCode'),
  neededText('充电桩安装地点', 'chargingLocation'),
  { ...choice('安装地点类型', 'chargingLocatype', offeredCodes(dictionary, 25)), hint: '请选择车辆安装地点类型' },
  choice('充电桩种类', 'chargingType', offeredCodes(dictionary, 26)),
  choice('充电桩使用年限', 'chargingDate', offeredCodes(dictionary, 27)),
  {
    ...choice('自用充电桩责任保险', amountField(kind), amounts[amountField(kind)]),
    missing: '请选择自用充电桩责任保险',
  },
]
