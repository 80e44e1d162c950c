import { carIdTypes, namedCodes, nameOfCode, sameCode, type Code } from '../codes'
import { withoutTime } from '../date'
import { fact, type FactGroup } from '../facts/fact'
import type { Summary } from '../facts/summary'
import { educationLevels, health, maritalStatuses, politicalOutlooks, textOf } from './personalCodes'

/** A member of the team as its list shows them. */
export interface Member {
  id: string
  agentName?: string
  /** "1": male. */
  agentSex?: Code
  agentLevel?: string
  mobileNumber1?: string
}

/** A member as the personnel department knows them. */
export interface MemberRecord extends Member {
  [field: string]: unknown
  internalGuarantor?: Record<string, unknown>
  lifeAgentExternalGuarantor?: Record<string, unknown>
}

export function memberSummary({ agentName, agentSex, agentLevel, mobileNumber1 }: Member): Summary {
  const sex = agentSex ? (sameCode(agentSex, 1) ? '男' : '女') : '未知'
  return {
    title: agentName ?? '',
    state: agentLevel ? { text: agentLevel } : undefined,
    facts: [fact('性别', sex), fact('联系电话', mobileNumber1, 'phone')],
  }
}

const guarantorRelations = namedCodes('0 亲属 | 1 亲戚 | 2 朋友 | 3 推荐人 | 4 上级主管')

export function recordSections(member: MemberRecord): FactGroup[] {
  const { internalGuarantor: inside = {}, lifeAgentExternalGuarantor: outside = {} } = member
  const relation = outside.relation as Code
  return [
    {
      title: '个人基本信息',
      facts: [
        fact('姓名', member.agentName),
        fact('性别', sameCode(member.agentSex, 1) ? '男' : '女'),
        fact('代理人职级', member.agentLevel),
        fact('联系电话', member.mobileNumber1, 'phone'),
        fact('证件类型', nameOfCode(carIdTypes, Number(member.idType))),
        fact('出生日期', withoutTime(member.birthday as Code)),
        fact('银行', member.bankCode),
        fact('账号', member.bankNo),
        fact('工作性质', member.businessTypes),
        fact('入职时间', member.entryTime),
        fact('离职时间', member.dimissionTime),
        fact('单证抵押金编码', member.agentCode),
        fact('是否内勤', sameCode(member.isInternal as Code, 0) ? '否' : '是'),
      ],
    },
    {
      title: '个人其他信息',
      facts: [
        fact('民族', member.nation),
        fact('政治面貌', textOf(politicalOutlooks, member.politicalOutLook)),
        fact('健康状况', textOf(health, member.healthCondition)),
        fact('婚姻状况', textOf(maritalStatuses, member.maritalStatus)),
        fact('籍贯', member.nativePlace),
        fact('毕业院校', member.graduateCollege),
        fact('毕业时间', member.graduateTime),
        fact('学历', textOf(educationLevels, member.education)),
      ],
    },
    {
      title: '代理人信息',
      facts: [
        fact('推荐人工号', member.referees),
        fact('推荐人姓名', member.refereesName),
        fact('部经理工号', member.manager),
        fact('部经理姓名', member.managerName),
        fact('总监工号', member.director),
        fact('总监姓名', member.directorName),
        fact('育成人工号', member.instructor),
        fact('育成人姓名', member.instructorName),
        fact('所属机构', member.organizationName),
      ],
    },
    {
      title: '担保人关系',
      facts: [
        fact('内部担保人', inside.eGuarantorName),
        fact('内部担保人编码', inside.agentCode),
        fact('内部担保人所属机构名称', inside.organizationName),
        fact('内部担保人所属机构编码', inside.organization),
        fact('外部担保人姓名', outside.eGuarantorName),
        fact('身份证号码', outside.idno),
        fact('电话', outside.mobileNumber, 'phone'),
        fact('关系', nameOfCode(guarantorRelations, relation, String(relation ?? ''))),
        fact('单位', outside.company),
        fact('出生日期', outside.birthday),
        fact('是否外部推荐人', outside.isActual),
      ],
    },
  ]
}
