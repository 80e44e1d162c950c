import { Hono } from 'hono'
import { premiumOf, type Application } from '../sale/application/saved.ts'
import { ok, paged, readForm, readJson, refuse, signedIn } from '../http.ts'
import { people } from '../people.ts'
import type { Store } from '../store.ts'

const levels = ['部经理', '高级业务主任', '业务主任', '业务员']

/** Who works in the team besides the agents who can sign in, and what each has brought in a usual month, in yuan. */
const others = [
  ['孟繁星', '1', 26800],
  ['赵雨桐', '2', 18400],
  ['韩立', '1', 9600],
  ['欧阳若兰', '2', 15200],
  ['彭宇航', '1', 7300],
  ['冯佳怡', '2', 21500],
  ['田野', '', 0],
  ['许文博', '1', 11800],
  ['阿依努尔·艾合买提', '2', 16900],
  ['高远', '1', 5200],
] as const

function membersOf(demo: Store) {
  const agents = demo.agents.map(({ agentCode, agentName, agentSex, agentPhone, agentBirthday }) => {
    return { agentCode, agentName, agentSex, mobileNumber1: agentPhone, birthday: agentBirthday, usual: 14600 }
  })
  const colleagues = others.map(([agentName, agentSex, usual], index) => ({
    agentCode: String(80010400 + index),
    agentName,
    agentSex,
    mobileNumber1: `139000004${String(index).padStart(2, '0')}`,
    birthday: `${1980 + index}-0${(index % 9) + 1}-16`,
    usual,
  }))
  return [...agents, ...colleagues].map((member, index) => ({
    ...member,
    id: member.agentCode,
    agentLevel: levels[Math.min(index, 3)],
  }))
}

type Member = ReturnType<typeof membersOf>[number]

/** The last six months, by their first days. */
function lastMonths() {
  const now = new Date()
  return [5, 4, 3, 2, 1, 0].map((ago) => new Date(now.getFullYear(), now.getMonth() - ago, 1))
}

const monthText = (month: Date) => month.toLocaleDateString('sv').slice(0, 7)

/** What the agents among them have sold in the app that month. */
function soldIn(month: Date, demo: Store, agentCode: string) {
  const isCounted = ({ state, changeTime, ...row }: Application) =>
    row.agentCode === agentCode && /paid|effective/.test(state) && changeTime.startsWith(monthText(month))
  return demo.applications.filter(isCounted).reduce((sum, application) => sum + Number(premiumOf(application)), 0)
}

/** Made up where the app knows of no order: for other members, and for months long ago. */
function premiumOfMonth(demo: Store, { agentCode, usual }: Member, month: Date, isOver: boolean) {
  const isAgent = demo.agents.some((agent) => agent.agentCode === agentCode)
  const sold = soldIn(month, demo, agentCode)
  if (sold || (isAgent && !isOver)) return Math.round(sold)
  const share = isOver ? 0.6 + ((Number(agentCode) * (month.getMonth() + 3)) % 9) / 10 : new Date().getDate() / 31
  return Math.round(usual * share)
}

function statisticsOf(demo: Store, members: Member[]) {
  return lastMonths().map((month, index) => ({
    month: monthText(month),
    sumPrem: members.reduce((sum, member) => sum + premiumOfMonth(demo, member, month, index < 5), 0),
  }))
}

/** What the personnel department knows of a member. */
function personnelRecord(member: Member, [leader]: Member[]) {
  const serial = Number(member.agentCode)
  return {
    ...member,
    idType: '1',
    birthday: `${member.birthday} 00:00:00`,
    bankCode: '工商银行',
    bankNo: `62220204020${serial}`,
    businessTypes: '全职',
    entryTime: `20${14 + (serial % 9)}-03-01`,
    isInternal: '0',
    nation: '汉族',
    politicalOutLook: serial % 2 ? '13' : '1',
    healthCondition: '1',
    maritalStatus: serial % 3 ? '20' : '10',
    nativePlace: '河北石家庄',
    graduateCollege: '河北经贸大学',
    graduateTime: '2008-07-01',
    education: String((serial % 4) + 2),
    referees: leader.agentCode,
    refereesName: leader.agentName,
    manager: leader.agentCode,
    managerName: leader.agentName,
    organizationName: '石家庄营业部',
    internalGuarantor: {
      eGuarantorName: leader.agentName,
      agentCode: leader.agentCode,
      organizationName: '石家庄营业部',
      organization: '130100',
    },
    // The newest members have brought nobody yet.
    lifeAgentExternalGuarantor:
      serial % 5 === 4
        ? undefined
        : {
            eGuarantorName: people[serial % 6].name,
            idno: people[serial % 6].idNumber,
            mobileNumber: people[serial % 6].phone,
            relation: String(serial % 3),
            company: '石家庄市第二中学',
            birthday: people[serial % 6].birthday,
            isActual: '否',
          },
  }
}

/** The agent's team: its members and what they have sold. */
export function team(demo: Store) {
  const findMember = (id: string) => membersOf(demo).find((member) => member.id === id)

  return new Hono()
    .use(signedIn(demo))
    .post('/queryAgentAllByTeam', async (c) => paged(membersOf(demo), await readJson(c)))
    .post('/policyTeamPremStatistics', () => ok(statisticsOf(demo, membersOf(demo))))

    .post('/detail', async (c) => {
      const member = findMember((await readForm(c)).id)
      return member ? ok(personnelRecord(member, membersOf(demo))) : refuse('该成员已不在团队中')
    })

    .post('/policyAgentPremStatistics', async (c) => {
      const member = findMember((await readJson(c)).id)
      return member ? ok(statisticsOf(demo, [member])) : refuse('该成员已不在团队中')
    })
}
