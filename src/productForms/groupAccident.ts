import { applicantFilled, applicantFormats, insuredFilled } from '@/domain/productForms/checks'
import type { FormOf, ProductForm } from '.'
import { accident, accidentBody, insured, occupation } from './shared/accident'

const forFive: Pick<ProductForm, 'most' | 'insuredTitle' | 'discounts'> = {
  most: 5,
  insuredTitle: '被保人信息(支持1-5人)',
  discounts: ['1', '0.9', '0.8', '0.7', '0.6'],
}
const forEight: typeof forFive = {
  most: 8,
  insuredTitle: '被保人信息支持1-8人',
  // Four persons pay the full price.
  discounts: ['1', '0.9', '0.88', '1', '0.85'],
}

/** Accidents of several persons, who pay less together. */
const groupAccident: FormOf = ({ id }) => ({
  ...accident,
  ...(id === 'adc4f3dd73174177b2ba283de6000a31' ? forFive : forEight),
  insured: [...insured, occupation],
  checks: [applicantFilled, insuredFilled, applicantFormats()],
  body: (application) => accidentBody(application, ['phone', 'email']),
})
export default groupAccident
