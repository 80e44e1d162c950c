import { namedCodes } from '@/domain/codes'
import {
  applicantFilled,
  applicantFormats,
  insuredFilled,
  othersFilled,
  othersFormats,
} from '@/domain/productForms/checks'
import { sentAnswers, type Field } from '@/domain/productForms/fields'
import { chosenOption, parametersOf } from '@/domain/trial/choices'
import type { Product } from '@/domain/trial/product'
import type { FormOf } from '.'
import { accident, accidentBody, insured, occupation } from './shared/accident'

const motorcycle = 'b7875053d59640b08a6f21cbaecb9c77'
const seats = '550112d29f5443cda338d06377636b10'

const provinces = '京津沪渝冀豫云辽黑湘皖鲁新苏浙赣鄂桂甘晋蒙陕吉闽贵粤青藏川宁琼使领'
/** Seven characters; eight on cars with new energy. */
const plateNumber = new RegExp(
  `^[${provinces}A-Z][A-Z]([A-HJ-NP-Z\\d]{4}[A-HJ-NP-Z\\d挂学警港澳]|\\d{5}[DF]|[DF][A-HJ-NP-Z\\d]\\d{4})$`,
)

const plate: Field = {
  title: '车牌号',
  key: 'licenseNo',
  capitals: true,
  format: plateNumber,
  fault: '车牌号格式不正确',
}
const frameNumber: Field = {
  title: '车架号',
  key: 'carVin',
  capitals: true,
  format: /^[A-HJ-NPR-Z\d]{17}$/,
  fault: '车架号格式不正确',
}

/** The car has as many seats as the agent has chosen a price for. */
function carFields({ mainRisk }: Product): Field[] {
  const parameter = parametersOf(mainRisk).find(({ id }) => id === seats)
  const chosen = parameter && chosenOption(parameter)
  const hasFive = !chosen || chosen === parameter.optionList[0]
  return [
    { ...plate, isOptional: ({ isNew }) => isNew === '是' },
    frameNumber,
    { title: '座位数', key: 'seating', kind: 'choice', options: namedCodes(hasFive ? '5 5' : '6 6 | 7 7 | 8 8 | 9 9') },
    { title: '是否新车', key: 'isNew', kind: 'choice', options: namedCodes('Y 是 | N 否') },
  ]
}

/** Accidents on one's own motorcycle, or of all who sit in a car. */
const vehicleAccident: FormOf = (product) => {
  const isMotorcycle = product.id === motorcycle
  const fields = isMotorcycle ? [plate, frameNumber] : carFields(product)
  return {
    ...accident,
    insured: isMotorcycle ? [...insured, occupation] : insured,
    most: 1,
    others: [{ title: isMotorcycle ? '摩托车意外险' : '全车驾乘人员意外险', fields }],
    checks: [applicantFilled, insuredFilled, othersFilled, applicantFormats(), othersFormats],
    body(application) {
      const { seating, ...vehicle } = sentAnswers(fields, application.others)
      const insuredOnemessage = JSON.stringify({ ...vehicle, ...(seating && { seating: Number(seating) }) })
      return { ...accidentBody(application), insuredOnemessage }
    },
  }
}
export default vehicleAccident
