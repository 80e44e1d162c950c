import { applicantsCard } from '@/domain/payment/card'
import { payAgain } from '@/domain/payment/payAgain'

export default payAgain({
  path: '/ChangCheng/payAgain',
  rows: applicantsCard,
  additions: ({ makeDate, apiRateComputeVO: { mainRisk } }) => ({
    makeDate,
    riskName: mainRisk.riskName,
    riskCode: mainRisk.riskCode,
  }),
})
