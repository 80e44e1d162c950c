import { describe, expect, test } from 'vitest'
import { buildForm, type ServedItem } from '@/domain/application/items'

const applicant = '投保人信息'
const options = (...names: string[]) => JSON.stringify(names.map((name, label) => ({ name, label: String(label) })))
const item = (label: string, values: Partial<ServedItem> = {}): ServedItem => ({
  id: `server-${label}`,
  moduleName: applicant,
  label,
  name: label,
  dataType: 1,
  ...values,
})
const circumstances = { insuredId: '', insurer: '8021' }

function build(served: ServedItem[], more: Partial<typeof circumstances> = {}) {
  const modules = buildForm(served, { ...circumstances, ...more })
  const items = modules.flatMap(({ moduleList }) => moduleList)
  return { modules, find: (label: string) => items.find((item) => item.label === label)! }
}

describe('a value is shown without its codes and kept with them', () => {
  test.each([
    [2, '女:1', '女', 1],
    ['8', '女:1', '女', 1],
    [9, '女:9', '女', undefined],
    [2, '女', '女', undefined],
    [7, '河北省:13-石家庄市:1301-长安区:130102-某街道:1', '河北省-石家庄市-长安区', undefined],
    [7, '河北省:13', '河北省:13', undefined],
    [5, '一般职业:01,0-内勤:0101,1', '一般职业-内勤', undefined],
    [1, 'a:b-c', 'a:b-c', undefined],
  ])('control %s with %s', (dataType, defValue, name, selIndex) => {
    const { find } = build([item('x', { dataType, defValue, optValue: options('男', '女') })])
    expect(find('x')).toMatchObject({ defValue: name, subValue: defValue, selIndex })
  })

  test('also where the options are no JSON', () => {
    const { find } = build([item('x', { dataType: 2, defValue: '女:1', optValue: '[{' })])
    expect(find('x')).toMatchObject({ defValue: '女', optValues: [] })
  })
})

test('items are numbered and keep the id of the service, or of the saved value', () => {
  const served = [item('a', { itemId: 'saved' }), item('b', { moduleName: '被保人信息' }), item('c')]
  const { modules, find } = build(served)
  expect(modules.map(({ moduleName, moduleList }) => [moduleName, moduleList.length])).toEqual([
    [applicant, 2],
    ['被保人信息', 1],
  ])
  expect([find('c').id, find('a').itemId]).toEqual([3, 'server-a'])
  expect(build(served, { insuredId: '7' }).find('a').itemId).toBe('saved')
})

test('an id card and a household register lock sex and birthday', () => {
  const served = (defValue?: string) => [
    item('appntIdType', { dataType: 2, defValue, optValue: options('身份证', '护照', '户口本') }),
    item('appntSex'),
    item('appntBirthday', { dataType: 4 }),
  ]
  const locked = (defValue?: string) =>
    ['appntSex', 'appntBirthday'].map((label) => build(served(defValue)).find(label).isDisable)
  expect([locked(), locked('护照:1'), locked('户口本:2')]).toEqual([
    [true, true],
    [false, false],
    [true, true],
  ])
})

describe('saved beneficiaries', () => {
  const restored = (defValue: string) => build([item('x', { dataType: 6, defValue })]).find('x')

  test.each(['', '[]', '[{'])('%j leave it to the law', (saved) => {
    expect(restored(saved)).toMatchObject({ defValue: '法定受益人', beneficiaryList: [] })
  })

  test('come back with their names, and without their detailed address', () => {
    const child = {
      relaToInsured: '子女:32',
      idType: '身份证:0',
      sex: '男:0',
      area: '某路1号',
      contactAddress: '河北省:13-石家庄市:1301',
    }
    const { defValue, beneficiaryList } = restored(JSON.stringify([child, { relaToInsured: '同投保人:00', lot: 50 }]))
    expect(defValue).toBe('指定受益人')
    expect(beneficiaryList).toMatchObject([
      {
        relaToInsuredP: '子女',
        idTypeP: '身份证',
        sexP: '男',
        area: '',
        contactAddress: '河北省-石家庄市',
        addressP: child.contactAddress,
        hOw: 'show',
      },
      { relaToInsuredP: '同投保人', lot: 50 },
    ])
    expect(beneficiaryList[1].hOw).toBeUndefined()
    expect(new Set(beneficiaryList.map(({ id }) => id)).size).toBe(2)
  })
})
