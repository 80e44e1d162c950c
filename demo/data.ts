import { randomUUID } from 'node:crypto'

/** The sample data that the services start with. */

export type Agent = (typeof agents)[number]

export const agents = [
  {
    agentCode: '80010268',
    agentName: '林晓雯',
    agentPhone: '13900000268',
    agentIdno: '130102198805129869',
    agentSex: '2',
    agentBirthday: '1988-05-12',
    agentEmail: 'linxiaowen@norvane.example',
    shareToken: randomUUID(),
  },
  {
    agentCode: '80010315',
    agentName: '周建国',
    agentPhone: '13900000315',
    agentIdno: '130102198211039874',
    agentSex: '1',
    agentBirthday: '1982-11-03',
    agentEmail: 'zhoujianguo@norvane.example',
    shareToken: randomUUID(),
  },
]

/** Every agent's password until it is changed. */
export const firstPassword = 'norvane1'
