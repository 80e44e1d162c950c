import { isNewEnergy, type CarTax, type Vehicle } from './quoteForm'

/** The tax as it usually is: cars that run on new energy are exempt. */
export const usualTax = (car: Pick<Vehicle, 'energyType'>): CarTax => ({
  vvTaxState: '1',
  vvTaxStateLabel: '缴税',
  taxDep: '',
  taxDepCode: '',
  taxNo: '',
  taxDocumentDate: '',
  taxPaidAreaCode: '',
  taxPaidAreaCodeLabel: '',
  relifReason: '',
  relifReasonLabel: '',
  baseTaxation: '',
  baseTaxationLabel: '',
  taxRelief: '',
  freeRate: '',
  reductionText: '',
  ...(isNewEnergy(car) && {
    vvTaxState: 4,
    vvTaxStateLabel: '免税车',
    relifReason: 'M6',
    relifReasonLabel: '能源减免',
  }),
})
