import { beforeEach, expect, test, vi } from 'vitest'
import { memberSummary, recordSections } from '@/domain/team/member'
import { openDialog } from '@/frame/dialog'
import { navigateTo } from '@/navigator'
import { prompts } from '@/prompts'
import { useTeam } from '@/pages/mine/team'
import { useMember } from '@/pages/mine/teamInfo'
import { checkCodes, useTools } from '@/pages/mine/utils'
import type { Demo } from '../demo'
import { runPage, settled, signIn, startApp } from './app'

vi.mock('@/frame/dialog', () => ({ openDialog: vi.fn(async () => true), closeDialog() {} }))

let demo: Demo
beforeEach(async () => {
  vi.clearAllMocks()
  demo = startApp()
  await signIn(demo)
})

test('a team leads to its members, each with a record and premiums that add up to the team’s', async () => {
  navigateTo('/pages/mine/team')
  const { members, premiums } = runPage(useTeam)
  await settled()
  await members.next()
  expect(members.rows).toHaveLength(12)

  let sum = 0
  for (const { id, agentName } of members.rows) {
    navigateTo('/pages/mine/teamInfo?id=' + id)
    const { tab, record, premiums } = runPage(useMember)
    tab.value = 1
    await settled()
    expect(record.rows[0].agentName).toBe(agentName)
    sum += Number(premiums.rows[0].sumPrem)
  }
  expect(sum).toBe(premiums.rows[0].sumPrem)
})

test('codes of a member’s record are read as numbers, and what is unknown stays empty', () => {
  const read = (record: object) => {
    const facts = recordSections({ id: '1', ...record }).flatMap(({ facts }) => facts)
    return (caption: string) => facts.find((fact) => fact.caption === caption)?.value
  }
  const known = read({
    education: '07',
    maritalStatus: '20',
    idType: '01',
    birthday: '1980-01-16 00:00:00',
    lifeAgentExternalGuarantor: { relation: 9 },
  })
  expect(['学历', '婚姻状况', '证件类型', '出生日期', '关系'].map(known)).toEqual([
    '初中',
    '已婚',
    '身份证',
    '1980-01-16',
    '9',
  ])
  const unknown = read({ politicalOutLook: '', isInternal: '0' })
  expect(['性别', '政治面貌', '是否内勤', '关系', '内部担保人'].map(unknown)).toEqual(['女', '', '否', '', ''])
  expect(memberSummary({ id: '1', agentSex: '' }).facts[0].value).toBe('未知')
})

test('the tools know the phones and the codes of the day, or say why not', async () => {
  navigateTo('/pages/mine/utils')
  const { phoneOf, showCheckCode } = runPage(useTools)
  await settled()
  expect([phoneOf('寿险电话'), phoneOf('车险电话')]).toEqual(['400-600-1868', '400-600-1866'])

  await showCheckCode(checkCodes[0])
  expect(openDialog).toHaveBeenLastCalledWith(
    expect.objectContaining({ title: '燕赵验车码', text: expect.stringMatching(/^YZ\d{8}$/) }),
  )
  demo.answer('/pinNumber', 'refused')
  await showCheckCode(checkCodes[1])
  expect([vi.mocked(openDialog).mock.calls.length, prompts.toast]).toEqual([1, '服务拒绝了这次请求'])
})
