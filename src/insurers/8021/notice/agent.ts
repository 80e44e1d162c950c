import type { NoticeCase, Section } from '@/domain/notice/notice'
import { ask } from '@/domain/notice/question'

const employee = '本单投保人、被保险人、受益人是否本公司保险从业人员？'
const kin = '本单投保人、被保险人、受益人与本公司保险从业人员存在以下哪种关系'

/** Which relation a position stands for depends on the province. */
const kinInputs = (options: string[]) => [{ label: '关系', options }, '业务员姓名：', '业务员工号：']

const shandongKin = ['父亲', '母亲', '配偶', '儿子', '女儿', '儿媳', '女婿']
const shandong = [
  ask('SD-01', `一、${employee}`, ['工号：']),
  ask('SD-02', `二、${kin}(${shandongKin.join(',')})：`, kinInputs(shandongKin)),
]

const henanKin = ['配偶', '父母', '子女', '祖父母', '外祖父母', '孙子女', '外孙子女']
const henan = [
  ask('HN-01', '一、本单销售人员是否通过录音录像方式记录销售过程？', []),
  ask('HN-02', `二、${employee}`, ['工号：']),
  ask('HN-03', `三、${kin}(${henanKin.join(',')})：`, kinInputs(henanKin)),
]

/** These products ask in 重庆市 as well, with a premium waiver or without. */
const alsoInChongqing = [
  '804abbf52a18408d8ea631a0a6552af1',
  '78242bc9b1964654aa70e42a4b48c928',
  '6d25432950154e5ea94a911cef35808e',
  '392ceadf0f814114bcaa3f4dbccd3a96',
  'f862b193334048cd80bac7b06421a100',
]

/** The cities of 河南省 in which agents aren't asked. */
const exempt = ['新乡市', '洛阳市', '焦作市']

/** The review before the submission and the preview after it have places of their own. */
function questionsIn(region: string, { id, read }: NoticeCase) {
  const isIn = (...places: string[]) => places.every((place) => region.includes(place))
  const isReview = read && !read.saved
  if (isIn('河南省') && !exempt.some((city) => isIn(city)) && !(isReview && isIn('南阳市'))) return henan

  const asksChongqing = !read && alsoInChongqing.some((product) => id.startsWith(product))
  const isShandong =
    isIn('山东省') || ((asksChongqing || isReview) && isIn('重庆市')) || (isReview && isIn('广东省', '东莞市'))
  return isShandong ? shandong : []
}

/** What the agent answers where the applicant lives; there may be nothing to ask. */
export const agentSection = (application: NoticeCase): Section => ({
  key: 'agent',
  whose: 'agent',
  title: '代理人问卷调查',
  name: '代理人问卷调查',
  questions: questionsIn(application.persons.applicant.region, application),
})
