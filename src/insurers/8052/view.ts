import { namedCodes } from '@/domain/codes'
import { clientAnswers, soldProduct, type SavedClient } from '@/domain/facts/clients'
import { formFacts } from '@/domain/facts/policy'
import type { Field } from '@/domain/productForms/fields'
import { withField } from '@/domain/productForms/saved'
import type { PolicyView } from '@/insurers/views'
import { soldForm } from '@/productForms/shared/soldForm'

interface Policy {
  cvaliDate: string
  endDate: string
  apiZhonganClientList: SavedClient[]
}

/** The only product that is kept like this. */
const product = 'b7ac38a5b5344d3ebeee4e851df1bc92'

export default {
  request: { method: 'get', path: '/api/insured/queryZhongAnPolicy', idName: 'insured' },
  async read({ cvaliDate, endDate, apiZhonganClientList: clients }, { id = '', insuredStatus, channelStatus }) {
    const sold = (await soldForm(product, soldProduct(clients)))!
    const sex = { ...sold.insured.find(({ key }) => key === 'gender')!, options: namedCodes('M 男 | F 女') } as Field
    const form = { ...sold, insured: withField(sold.insured, sex) }
    const { applicant, insured } = clientAnswers(form, clients)
    const isInForce = insuredStatus === '5' && channelStatus === '5'
    const documentOf = (policyNo = '') => ({
      path: '/api/insured/zhongAndownLoad',
      values: { insured: id, policyNo },
    })
    const saved = {
      form,
      // Nobody else can apply.
      applicant: { ...applicant, idType: '身份证' },
      insured: insured.map((person) => ({ ...person, document: isInForce ? documentOf(person.policyNo) : undefined })),
      start: cvaliDate,
      end: endDate,
    }
    return formFacts(saved, form.most !== 1)
  },
} satisfies PolicyView<Policy>
