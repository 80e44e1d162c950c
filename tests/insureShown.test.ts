import { expect, test } from 'vitest'
import { submissionFault } from '@/domain/application/checks'
import { applicationRecord } from '@/domain/application/record'
import { fillPresets } from '@/domain/application/shown'
import { sale } from '@/handover'
import { formWith, insured, policy, risk, today } from './insureForm'

const renewal = (label: string, options = ['自动续保', '不续保']) => ({
  ...policy(label, options),
  moduleName: '续保信息',
})
const renewals = [renewal('riskRenew'), renewal('autoPayFlag', ['是', '否']), renewal('note', [])]

test.each([
  ['a taken renewable rider', ['X', 1], '', [true, false, true]],
  ['a renewable rider left out', ['X', 0], '', [false, false, false]],
  ['a long-term rider, taken or not', ['L', 0], '', [false, true, true]],
  ['a renewable main risk', ['', 1], 'X', [true, false, true]],
  ['a renewable main risk with a long-term rider', ['L', 0], 'X', [false, true, true]],
] as const)('%s decides what is asked about the renewal', (_, [mark, taken], ofMain, asked) => {
  const rider = risk([], { lengthRiskLog: mark, insured: taken })
  const product = { mainRisk: risk([], { lengthRiskLog: ofMain }), additionalRiskList: [rider] }
  const { form, find, isAsked } = formWith(renewals, product)
  expect(renewals.map(({ label }) => isAsked(label))).toEqual(asked)
  fillPresets(form)
  const { subValue, defValue } = find('riskRenew')
  expect([subValue, defValue]).toEqual(asked[0] ? ['自动续保:0', '自动续保'] : ['', ''])
})

test('what is not asked is neither checked nor submitted, and the form keeps it', () => {
  const answers = { insuredName: '?', insuredIdExpDate: '2', reason: '无业', court: '北京', autoPayFlag: '是:0' }
  const more = [
    insured('reason', [], { defType: '666i' }),
    insured('income', ['工资', '其他'], { defType: '666', defValue: '工资:0' }),
    policy('dispute', ['诉讼', '仲裁'], { defType: '777', defValue: '诉讼:0' }),
    policy('court', [], { defType: '777i', isRequired: 1 }),
    renewal('autoPayFlag'),
  ]
  const { form, find, set } = formWith(more, {}, '本人:00')
  set({ ...answers, appntName: '王小明' })
  form.istrialSuccess = true
  const consent = { ifAllOnreadly: true, agreementArr: [] }
  expect(submissionFault({ form, consent, today, sale })).toBeUndefined()

  const submitted = applicationRecord(form).apiInsuredDataList1.filter(({ label }) => label in answers)
  const values = submitted.map(({ label, subValue, dataLabel, hOrw }) => [label, subValue, dataLabel, hOrw])
  expect(values).toEqual([
    ['insuredName', '', '', 'hide'],
    ['insuredIdExpDate', '2', '2', 'hide'],
    ['reason', '无', '无', 'hide'],
    ['court', '', '', 'hide'],
    ['autoPayFlag', '', '', 'hide'],
  ])
  expect(find('court').subValue).toBe('北京')
})
