import { describe, expect, test } from 'vitest'
import { chooseOccupation, matchOccupation, presetOccupation } from '@/domain/application/occupation'
import { chosen, formWith, parameter, risk, today } from './insureForm'

const job = (level: string, code = '01') => ({ name: '职业', nameCode: `大类:1,0-职业:${code},${level}`, level })
const classes = (...names: string[]) => parameter(4, names)

/** The insured, whom the price depends on, takes up an occupation. */
function takeUp(level: string, mainClasses: string[], riderClasses: string[][] = [], kin?: string) {
  const riders = riderClasses.map((names, index) =>
    risk(names.length ? [classes(...names)] : [], { riskName: `附加险${index}`, insured: 1, lengthRiskLog: 'X' }),
  )
  const main = classes(...mainClasses)
  const product = { mainRisk: risk(mainClasses.length ? [main] : []), additionalRiskList: riders }
  const { form, find } = formWith([], product, kin)
  const item = find('insuredJobCode')
  const steps = chooseOccupation(form, item, job(level))
  return { form, steps, item, main, riders }
}

const priced = [['recompute', false]]

describe('an occupation', () => {
  test('chooses the last option that names its class', () => {
    const { steps, main, form } = takeUp('3', ['1-3类', '三类', '4类'])
    expect([chosen(main), main.selectIndex, form.zyAdopt]).toEqual([['三类'], 1, true])
    expect(steps).toEqual(priced)
  })

  test('that the main risk does not take is dropped and stops the application', () => {
    const { steps, form, item } = takeUp('2', ['1-3类', '4类'])
    expect(steps).toEqual([['dialog', '该职业不允许投保']])
    expect([form.zyAdopt, form.zyStr, item.subValue]).toEqual([false, '被保人信息', ''])
  })

  test('drops the riders that do not take it', () => {
    const { steps, riders } = takeUp('4', ['4类'], [['1类'], ['四类'], []])
    expect(steps).toEqual([['dialog', '该职业不允许投保:附加险0'], ...priced])
    expect(riders.map(({ insured }) => insured)).toEqual([0, 1, 1])
  })

  test('without a class drops the riders that ask for one, and leaves the main risk alone', () => {
    const { steps, main, riders, form } = takeUp('0', ['1类', '2类'], [['1类'], []])
    expect(steps[0]).toEqual(['dialog', '该职业不允许投保:附加险0'])
    expect(riders.map(({ insured }) => insured)).toEqual([0, 1])
    expect([chosen(main), form.zyAdopt]).toEqual([['1类'], true])
  })

  test('of an applicant matters only when he is the insured', () => {
    const product = { mainRisk: risk([classes('1类', '2类')]) }
    const choose = (kin: string) => {
      const { form, find } = formWith([], product, kin)
      return chooseOccupation(form, find('appntJobCode'), job('4'))
    }
    expect(choose('子女:32')).toEqual([])
    expect(choose('本人:00')).toEqual([['dialog', '该职业不允许投保']])
  })

  test('counts again when the riders change', () => {
    const { form, main } = takeUp('2', ['1类', '2类'])
    main.optionList.forEach((option) => (option.checked = 0))
    expect(matchOccupation(form)).toEqual(priced)
    expect(chosen(main)).toEqual(['2类'])
  })
})

describe('insurer 8004', () => {
  const infant = '2099908'
  const retired = '8000002'
  test.each([
    ['appnt', retired, '1971-06-15', '男:0', '投保人男性55周岁以下不能选择“退休后未从业人员”'],
    ['appnt', retired, '1970-06-15', '男:0', undefined],
    ['appnt', retired, '1986-01-01', '女:1', '投保人女性45周岁以下不能选择“退休后未从业人员”'],
    ['appnt', infant, '1986-01-01', '女:1', '投保人不允许选择学龄前儿童'],
    ['insured', '01', '2021-01-01', '', '被保险人4-7周岁，职业只能选择“学龄前儿童”和“一般学生”中一个'],
    ['insured', infant, '2021-01-01', '', undefined],
    ['insured', infant, '2018-01-01', '', '被保险人大于7周岁，不能选择“学龄前儿童”；'],
  ])('%s with %s, born %s, %s: %s', (person, code, birthday, sex, refusal) => {
    const { form, find, set } = formWith([], { insOrganCodeId: '8004' })
    set({ [person + 'Birthday']: birthday, [person + 'Sex']: sex, [person + 'JobCode']: job('1', code).nameCode })
    const item = find(person + 'JobCode')
    const [first] = matchOccupation(form, item, today)
    expect(first?.[0] === 'dialog' ? first[1] : undefined).toBe(refusal)
    expect(item.subValue === '').toBe(refusal !== undefined)
  })
})

test.each([
  ['8004', 'insured', '2023-06-15', '学龄前儿童'],
  ['8004', 'insured', '2021-01-01', undefined],
  ['8005', 'insured', '2021-01-01', '学龄前儿童'],
  ['8005', 'insured', '2011-01-01', '一般学生'],
  ['8021', 'insured', '2023-01-01', undefined],
  ['8004', 'appnt', '2023-01-01', undefined],
  ['8004', 'insured', '', undefined],
])('insurer %s presets the occupation of the %s born %j: %s', (insOrganCodeId, person, insuredBirthday, name) => {
  const { form, find, set } = formWith([], { insOrganCodeId })
  set({ insuredBirthday })
  expect(presetOccupation(form, find(person + 'JobCode'), today)).toBe(name)
})
