import { accountPlace, applicantsCard } from '@/domain/payment/card'
import { payAgain } from '@/domain/payment/payAgain'

export default payAgain({ path: '/xinTai/payAgain', rows: [...applicantsCard, accountPlace] })
