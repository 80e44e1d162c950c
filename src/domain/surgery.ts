import type { NamedCode } from './codes'
import { getAge } from './date'

/** A kind of operation whose accidents can be insured. */
export interface Surgery extends NamedCode {
  /** The ages of which the premiums are, as "0~59". */
  ages: string[]
  forWomen: boolean
  complications: string[]
  plans: SurgeryPlan[]
}

/** Amounts in yuan; -1: not covered, or not sold at that age. */
export interface SurgeryPlan extends NamedCode {
  /** For death and for disability each, for complications together, and for a single one. */
  sums: string[]
  /** By the ages of the surgery. */
  premiums: number[]
}

/** A surgery with its id and the ages; its complications; its plans with their ids, the sums and the premiums. */
const table = `
  普通外科手术 603c913af312c1dc035214727 0~59 60~70
  急性肾功能衰竭 | 急性呼吸窘迫综合症（ARDS） | 弥散性血管内凝血（DIC） | 败血症 | 术后肝功能衰竭 | 肺动脉血栓
  方案A 603c913b0efe914c935217699 100000 0 0 = 200 300
  方案B 603c913b0f3be42b35211797 200000 10000 2000 = 500 760

  骨科手术 603f66f8f19bf21566f2a3304 0~59 60~70
  术后因出血、感染等需要二次手术治疗 | 术后发生内固定物或器械折断、弯曲，又不能取出留在体内的 | 开放性骨折术后180天内发现异物残留需要二次手术治疗 | 术后发生下肢深静脉血栓或肺栓塞、脂肪栓塞需要手术取栓或介入滤网成形术 | 四肢或脊柱手术后180天内固定失败，需要再次手术治疗 | 术后90天内发生骨折不愈合、脱位、植骨不融合、假关节形成，需要再次手术治疗 | 术后90天发生肌腱断裂、移植再植皮瓣或肢体组织坏死，需要再次手术治疗
  方案A 603f66f909ac624b36f2a3816 100000 0 0 = 200 300
  方案B 603f66f909d5bcaa6f2a7175 200000 10000 2000 = 600 800

  胆道胆囊手术 603f7a9f8e61de7321ae9153 0~59 60~70
  胆瘘、胆汁性腹膜炎 | 急性呼吸窘迫综合症（ARDS） | 败血症 | 术后肝功能衰竭 | 肺动脉血栓
  方案A 603f7a9f97bd9251621ae5368 100000 0 0 = 200 300
  方案B 603f7a9f97f7c1d1f21ae5858 200000 10000 2000 = 500 600

  泌尿外科手术 603f7a9f8e61de7321ae9153 0~59 60~70
  动静脉瘘 | 急性肾功能衰竭 | 经尿道电切综合征（TURS） | 术后永久性尿失禁
  方案A 60475cf88f92c1d791c38565 100000 0 0 = 200 300
  方案B 60475cf88fc34b4f1c3431 200000 10000 2000 = 500 600

  肝脏外科手术 603f7a9f8e61de7321ae9153 0~59 60~70
  急性肾功能衰竭 | 急性呼吸窘迫综合征（ARDS） | 弥散性血管内凝血（DIC） | 膀胱穿孔
  方案A 60475cf88ff186151c32824 50000 0 0 = 660 960
  方案B 60475cf89023aff11c35799 100000 10000 2000 = 1500 1950
  方案C 60475cf89050417ea1c37145 200000 20000 5000 = 2100 2900

  心胸外科手术 603f7a9f8e61de7321ae9153 0~59 60~70
  非预见性的当次住院执行第二次体外循环开胸手术 | 由于非预见性的急性肾衰竭或心功能衰竭导致的血液透析治疗（持续静脉血液滤过） | 非预见性术后使用主动脉内球囊反搏 （IABP） | 非预见性的当次住院术后执行膈肌折叠手术 | 急性肝功能衰竭
  方案A 60475cf8907937a71c37458 50000 0 0 = 750 1050
  方案B 60475cf890a4020211c37880 100000 10000 2000 = 1500 1950
  方案C 60475cf890cc315cf1c36435 200000 20000 5000 = 2150 2950

  介入诊疗手术 603f7a9f8e61de7321ae9153 0~59 60~70
  因介入诊疗发生的冠状动脉穿孔、严重夹层或急性闭塞需要急诊外科搭桥手术治疗的 | 需外科手术治疗的腹腔脏器损伤 | 需要介入治疗的腹膜后血肿 | 起搏器植入导线脱落需要复位治疗的 | 急性肝功能衰竭 | 大出血（心血管损伤）
  方案A 60475cf890f9421ba1c31932 50000 0 0 = 1050 1250
  方案B 60475cf8912618481c32178 100000 10000 2000 = 1950 2200
  方案C 60475cf89156a43f1c38394 200000 20000 5000 = 3350 3900

  介入诊疗手术方案2 603f66f8f19bf21566f2a3304 0~59 60~70 71~80
  因介入诊疗发生的冠状动脉穿孔、严重夹层或急性闭塞需要急诊外科搭桥手术治疗的 | 心动过速进行射频消融治疗时发生严重心律失常需要安装起搏器
  方案A 6048b112c249f6421dbb8156 150000 40000 20000 = 3000 3960 -1
  方案B 6048b112c282710f51dbb3072 200000 60000 30000 = 3960 5000 -1
  方案C 6048b112c2b14202a1dbb2870 50000 -1 -1 = -1 -1 5000

  肛肠外科手术 603f66f8f19bf21566f2a3304 0~59 60~70
  术后肛门失禁需要二次手术 | 动静脉瘘 | 术后性功能障碍
  方案A 6046d78fa3fd24a716173794 100000 0 0 = 200 300
  方案B 6046d78fa44731fc51617596 200000 10000 2000 = 500 750

  眼科手术 603f66f8f19bf21566f2a3304 0~59 60~70
  医源性圆锥角膜 | 角膜铁线 | 角膜瓣丢失 | 不可逆瞳孔散大 | 继发性青光眼需要手术治疗 | 玻璃体疝
  方案A 6046d78fa47fc10ba16179413 100000 0 0 = 200 300
  方案B 6046d78fa4b42258b16179859 200000 10000 2000 = 500 600

  妇科手术 603c913af312c1dc035214727 0~59 60~70 女
  术后大出血需要手术探查止血 | 弥散性血管内凝血（DIC） | 术后永久性尿失禁 | 马尾从综合征 | 异物残留需要二次手术治疗
  方案A 6040489c6c9be145ae378049 100000 0 0 = 200 300
  方案B 605b157cc72086e636ca1433 200000 10000 2000 = 500 620

  产科手术 603c913af312c1dc035214727 15~49 女
  膀胱损伤 | 输尿管损伤 | 多器官功能衰竭 | 弥漫性血管凝血（DIC） | 产后大出血（3000ML)
  方案A 605b31ba5847519461dfe7670 100000 0 0 = 300
  方案B 60863781ed71a10cf52751569 200000 10000 2000 = 600
`

/** Ids are shared: only together with the name they mean one row. */
const named = (name: string, id: string): NamedCode => ({ name, code: `${name}-${id}` })

function readPlan(line: string): SurgeryPlan {
  const [sums, premiums] = line.split(' = ').map((part) => part.split(' '))
  const [name, id] = sums.splice(0, 2)
  return { ...named(name, id), sums, premiums: premiums.map(Number) }
}

function readSurgery(text: string): Surgery {
  const [head, complications, ...plans] = text.trim().split(/\n\s*/)
  const [name, id, ...ages] = head.split(' ')
  return {
    ...named(name, id),
    ages: ages.filter((age) => age !== '女'),
    forWomen: ages.includes('女'),
    complications: complications.split(' | '),
    plans: plans.map(readPlan),
  }
}

export const surgeries = table.trim().split('\n\n').map(readSurgery)

/** What a plan costs somebody, or why they can't have it. Children in their first year count as one year old. */
export function surgeryPremium(surgery: Surgery, plan: SurgeryPlan, person: { birthday: string; gender: string }) {
  if (!person.birthday) return { premium: 0 }
  if (surgery.forWomen && person.gender !== '女') return { premium: 0, fault: '此科室只适合女性的被保人' }
  const age = Math.max(1, getAge(person.birthday))
  const position = surgery.ages.findIndex((ages) => {
    const [youngest, oldest] = ages.split('~').map(Number)
    return youngest <= age && age <= oldest
  })
  const premium = plan.premiums[position] ?? -1
  return premium > 0 ? { premium } : { premium: 0, fault: '当前年龄不可投保此方案' }
}
