import { covers } from './analysis'

const cover = (name: string, kind: (typeof covers)[number]['name']) => ({
  ...covers.find((cover) => cover.name === kind)!,
  name,
})

/** What the result tells of each person: the covers of each kind of risk, and what is to be known about them. */
export const reportParts = [
  {
    title: '健康风险分析',
    subtitle: '健康缺口',
    covers: [cover('重疾险', '重疾'), cover('医疗险', '医疗')],
    notes: [
      '重疾险:根据目前的医疗水平，重大疾病具有5年的生存率；重疾不仅需要治疗、康复费用，而且还要未来5年隐性的收入损失。50 岁以内人群可根据身体条件、预算购买适合的重疾险。保额建议 50 万元起，一线城市根据预算可配置 100 万元以上的保额',
      '医疗险:用于报销疾病治疗费用，实报实销，填补医保报销缺口，让高额的医疗开支不再可怕，重疾+医疗互相补充才是应对疾病的王炸组合',
    ],
  },
  {
    title: '意外风险分析',
    subtitle: '意外缺口',
    covers: [cover('意外险', '意外')],
    notes: [
      '意外险:意外风险无处不在！根据2016年寿险理赔报告，排在前两位的理赔案件是交通意外和重疾，请合理规划一般意外和交通意外的保障额度，有车一族家庭又需要经常开车的，可以购买百万意外险，享受高额身价，出行无忧! 通常建议为年收入的10-20倍。',
    ],
  },
  {
    title: '财务风险分析',
    subtitle: '财务缺口',
    covers: [cover('寿险', '寿险')],
    notes: [
      '寿险:寿险是家庭经济支柱必备的险种，规避家庭收入断流风险。定期寿险杠杆高，适合家庭责任重，尤其是一二线城市房贷压力大、小孩老人抚养赡养责任重的群体。而预算充足的家庭可搭配带储蓄传承功能的终身寿险。保额根据家庭责任和资产负债情况而定，一线城市的保额建议 100 万元起',
    ],
  },
]
