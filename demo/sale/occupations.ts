import { Hono } from 'hono'
import { ok, readJson, signedIn } from '../http.ts'
import type { Store } from '../store.ts'

/**
 * The occupations by trade and workplace. A trade's line gives its code and name; a workplace's line also the
 * occupations there, each with its class: 1 (an office) to 6 (a mine), 0 (none), S (never insured). Their codes count
 * up from the workplace's, unless one is written behind the class.
 */
const table = `
  00 一般职业
  0001 机关、团体、企事业单位 | 内勤人员 1 | 外勤人员 2 | 单位负责人（不参与现场作业） 1 | 行政秘书 1 | 档案管理员 1 | 收发、传达人员 1 | 公务用车驾驶员 3 | 门卫 3 | 炊事员 2
  0002 专业服务 | 律师 1 | 会计师 1 | 审计师 1 | 翻译 1 | 人力资源顾问 1 | 知识产权代理人 1 | 公证员 1 | 资产评估师 1
  0003 物业与保洁 | 物业管理员 2 | 小区保洁员 2 | 绿化养护工 3 | 电梯维修工 4 | 高层建筑外墙清洗工 6

  01 农、林、牧、渔业
  0101 农业 | 农场管理人员（不亲自作业） 1 | 农民 3 | 蔬菜、花卉种植工 2 | 农业技术员 2 | 农机驾驶员 4 | 农机修理工 3 | 植保无人机操控员 3
  0102 林业 | 林场管理人员 2 | 护林员 3 | 造林工 3 | 森林防火员 6 | 伐木工 6 | 锯木工 5 | 木材搬运工 5
  0103 畜牧业 | 畜牧场管理人员 2 | 兽医 2 | 家禽饲养工 2 | 牲畜饲养工 3 | 屠宰工 4 | 驯兽师 6
  0104 渔业 | 水产养殖技术员 2 | 淡水养殖工 3 | 沿海养殖工 4 | 内陆捕捞工 4 | 近海捕捞船员 6 | 远洋捕捞船员 S

  02 采矿业
  0201 矿山管理 | 矿业工程师（不下井） 2 | 地质勘探员（平地） 3 | 地质勘探员（山区、海上） 5 | 安全监察员（下井） 6
  0202 地面作业 | 选矿工 4 | 矿石运输车驾驶员 5 | 露天采矿工 6 | 爆破工 S
  0203 井下作业 | 井下采矿工 S | 井下机电工 S | 井下运输工 S | 矿山救护队员 S
  0204 石油与天然气 | 油气田工程师 3 | 采油工 4 | 钻井工 5 | 石油化工及危险化学品生产企业的现场巡检与设备维护人员（不含高压及易燃易爆环境作业） 5 | 海上钻井平台作业人员 S

  03 交通运输业
  0301 公路客运 | 客运站管理人员 1 | 售票员 2 | 公交车驾驶员 3 | 出租车驾驶员 4 | 网约车驾驶员 4 | 长途客车驾驶员 4
  0302 公路货运 | 货运调度员 2 | 小型货车驾驶员 4 | 重型货车驾驶员 6 | 危险品运输车驾驶员 S | 随车装卸工 5
  0303 铁路与城市轨道 | 车站客服人员 1 | 列车乘务员 2 | 列车驾驶员 2 | 调度员 1 | 线路养护工 4 | 信号检修工 4
  0304 水运 | 港口管理人员 1 | 内河船员 4 | 远洋货轮船员 5 | 码头装卸工 5 | 引航员 3 | 潜水打捞员 S
  0305 航空 | 地勤人员 1 | 机场安检员 2 | 空中乘务员 3 | 民航飞行员 3 | 飞机维修工程师 3 | 通用航空飞行员 6 | 试飞员 S

  04 快递与仓储
  0401 快递 | 网点管理人员 1 | 分拣员 3 | 快递员（电动三轮车） 4 | 快递员（摩托车） 5
  0402 即时配送 | 配送站站长 2 | 外卖配送员（电动自行车） 5 | 外卖配送员（摩托车） 6
  0403 仓储 | 仓库管理员 2 | 叉车驾驶员 4 | 冷库作业人员 4 | 搬运工 5

  05 建筑业
  0501 工程管理 | 建筑设计师 1 | 造价工程师 1 | 项目经理（不上工地） 1 | 监理工程师 3 | 测量员 3
  0502 土建施工 | 泥瓦工 4 | 木工 4 | 钢筋工 5 | 混凝土工 4 | 塔式起重机司机 6 | 脚手架搭设工 S
  0503 装修与安装 | 室内设计师 1 | 油漆工 4 | 水电安装工 4 | 门窗安装工 5 | 空调安装工（室外高处） 6 | 玻璃幕墙安装工 S
  0504 道路与桥梁 | 道路养护工 4 | 压路机驾驶员 4 | 隧道施工人员 S | 桥梁高空作业人员 S

  06 制造业
  0601 电子与电器 | 研发工程师 1 | 质量检验员 2 | 流水线装配工 3 | 家电维修工 3 | 高压电器测试员 5
  0602 机械与金属 | 机械工程师 2 | 数控机床操作工 4 | 车工 4 | 电焊工 5 | 冲压工 5 | 铸造工 5 | 锅炉工 5
  0603 纺织与服装 | 服装设计师 1 | 裁剪工 2 | 缝纫工 2 | 织布工 3 | 印染工 4
  0604 食品与饮料 | 食品检验员 2 | 烘焙工 2 | 灌装工 3 | 酿酒工 3 | 肉类分割工 4
  0605 化工与医药 | 实验室研究员 2 | 制药工 3 | 塑料加工工 4 | 涂料生产工 5 | 强酸、强碱生产工 6 | 烟花爆竹生产工 S

  07 商业与餐饮
  0701 批发与零售 | 店主 1 | 营业员 1 | 收银员 1 | 理货员 2 | 菜市场摊主 2 | 珠宝商 2 | 建材商（含送货） 4
  0702 餐饮 | 餐厅经理 1 | 服务员 2 | 厨师 3 | 西点师 2 | 咖啡师 1 | 洗碗工 2
  0703 酒店与旅游 | 酒店前台 1 | 客房服务员 2 | 导游 3 | 领队（境外） 3 | 高山向导 S
  0704 电子商务 | 网店店主 1 | 网络主播（室内） 1 | 网络主播（户外探险） 6 | 客服专员 1

  08 金融与保险
  0801 银行与证券 | 柜员 1 | 客户经理 1 | 证券分析师 1 | 运钞车押运员 5 | 运钞车驾驶员 4
  0802 保险 | 保险代理人 2 | 核保员 1 | 理赔查勘员 3 | 精算师 1

  09 信息技术
  0901 软件与互联网 | 软件工程师 1 | 产品经理 1 | 测试工程师 1 | 数据分析师 1 | 系统运维工程师 1
  0902 通信 | 通信工程师 2 | 宽带安装维护员 4 | 架空线路工 5 | 通信铁塔维护工 6

  10 医疗卫生
  1001 医院与诊所 | 医生 1 | 护士 2 | 精神科医护人员 3 | 放射科技师 2 | 药剂师 1 | 救护车驾驶员 4 | 护工 3
  1002 公共卫生 | 疾控中心检验员 2 | 卫生监督员 2 | 消毒员 3
  1003 养老与家政 | 养老护理员 3 | 月嫂 2 | 家政服务员 2 | 钟点工 2

  11 文化、体育与娱乐
  1101 新闻与出版 | 编辑 1 | 记者 2 | 摄影记者 3 | 战地记者 S | 印刷工 3
  1102 影视与演艺 | 演员（不含武打） 2 | 歌手 1 | 舞蹈演员 3 | 武打演员 6 | 特技演员 S | 灯光师 3 | 杂技演员 S
  1103 体育 | 体育教练 2 | 健身教练 2 | 乒乓球、羽毛球运动员 2 | 足球、篮球运动员 4 | 拳击、散打运动员 S | 赛车手 S | 潜水教练 6

  12 公共安全
  1201 公安与司法 | 法官 1 | 检察官 1 | 户籍民警 2 | 交通警察 4 | 刑事警察 5 | 特警 6 | 监狱看守人员 4
  1202 消防与救援 | 消防文职人员 1 | 消防员 6 | 山地救援队员 S
  1203 保安 | 商场保安 3 | 保镖 6

  20 学生与儿童
  2099 学生与儿童 | 一般学生 1 907 | 学龄前儿童 1 908 | 体育院校学生 3 | 武术学校学生 4 | 军警院校学生 3 | 飞行学员 6

  80 其他
  8000 非从业人员 | 家庭主妇（夫） 1 | 退休后未从业人员 1 | 待业人员 0 | 自由撰稿人 1
  8001 无法归类的职业 | 无固定职业者 0 | 宗教人士 1 | 废品回收人员 4`

interface Node {
  name: string
  code: string
  level: string
  apiProdCareers: Node[]
}

const tree = readTable()

/** Products that know some trades only. */
const selections: Record<string, string[]> = {
  e4170b9d3c5f4a2e8d61f7a90c2b5836: ['00', '03', '04', '80'],
}

/** The product service's lookup of occupations. */
export function occupations(demo: Store) {
  return new Hono().use(signedIn(demo)).post('/selectChildrenCareer', async (c) => {
    const { prodId, name, level } = await readJson(c)
    const found = matching(knownTo(prodId), name)
    return ok(level ? ofClasses(found, level.split(',')) : found)
  })
}

const knownTo = (prodId: string) => tree.filter(({ code }) => selections[prodId]?.includes(code) ?? true)

/** A group whose own name matches comes whole. */
function matching(nodes: Node[], text: string): Node[] {
  return nodes.flatMap((node) => {
    if (node.name.includes(text)) return node
    const apiProdCareers = matching(node.apiProdCareers, text)
    return apiProdCareers.length ? { ...node, apiProdCareers } : []
  })
}

function ofClasses(nodes: Node[], classes: string[]): Node[] {
  return nodes.flatMap((node) => {
    if (!node.apiProdCareers.length) return classes.includes(node.level) ? node : []
    const apiProdCareers = ofClasses(node.apiProdCareers, classes)
    return apiProdCareers.length ? { ...node, apiProdCareers } : []
  })
}

function readTable() {
  const trades: Node[] = []
  for (const line of table.split('\n').filter((line) => line.trim())) {
    const [head, ...cells] = line.split('|').map((cell) => cell.trim())
    const [code, name] = head.split(' ')
    const apiProdCareers = cells.map((cell, index) => readOccupation(cell, code, index + 1))
    const siblings = cells.length ? trades.at(-1)!.apiProdCareers : trades
    siblings.push({ name, code, level: '', apiProdCareers })
  }
  return trades
}

function readOccupation(cell: string, workplace: string, position: number): Node {
  const [name, level, ending = String(position).padStart(3, '0')] = cell.split(' ')
  return { name, code: workplace + ending, level, apiProdCareers: [] }
}
