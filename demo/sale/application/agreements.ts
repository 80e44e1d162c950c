import { insurerList, type Product } from '../catalogue.ts'

/** What the applicant agrees to, beside the product's clauses: texts and documents. */
export function agreementsOf({ prodName, insOrganCodeId }: Product, origin: string) {
  const { insOrganName } = insurerList.find((insurer) => insurer.insOrganCodeId === insOrganCodeId)!
  return [
    {
      protocolName: '投保须知',
      protocolContent: `
        <p>您投保的《${prodName}》由${insOrganName}承保，Norvane负责销售和服务。</p>
        <p>保单生效后有十五天犹豫期，期间退保退还全部保费；之后退保只退还现金价值，可能有损失。</p>`,
    },
    {
      protocolName: '投保人声明',
      protocolContent: `
        <p>本人已阅读保险条款，了解保险责任和责任免除。</p>
        <p>本人所填内容真实完整；如有隐瞒，${insOrganName}有权解除合同。</p>`,
    },
    {
      protocolName: '个人信息授权书',
      protocolContent: `${origin}/norvane/pdf/pdf.html?file=/file/pdf/${insOrganCodeId}/个人信息授权书.pdf`,
    },
  ]
}
