import { sameCode, type Code } from '@/domain/codes'
import { fact, yuan } from '@/domain/facts/fact'
import type { Amount } from '@/domain/money'

/** What an insurer has paid for a car before. */
export interface Claim {
  PayCompanyName?: string
  /** 0: by a commercial cover. */
  PayType?: Code
  PayAmount?: Amount
  LossTime?: string
  EndcaseTime?: string
}

export const claimFacts = ({ PayCompanyName, PayType, PayAmount, LossTime, EndcaseTime }: Claim) => [
  fact('保险公司', PayCompanyName),
  fact('险种类型', sameCode(PayType, 0) ? '商业险' : '交强险'),
  fact('赔款金额', yuan(PayAmount)),
  fact('出险日期', LossTime),
  fact('结案日期', EndcaseTime),
]
