import { namedCodes, nameOfCode, sameCode, type Code, type NamedCode } from './codes'
import { fact, type Fact } from './facts/fact'
import { namedStates, stateFrom, type Summary } from './facts/summary'

/** A letter in which an insurer asks for something on an application. The applicant has to sign it. */
export interface ProblemItem {
  noticeNo: string
  noticeType: Code
  status: Code
  /** "Y" once it is signed, "N" before. */
  isNoticeSign: string
  prtNo?: string
  appntName?: string
  appntMobile?: string
  insuredName?: string
  insuredMobile?: string
  endDate?: string
  issueDate?: string
  /** Where the letter can be read, and signed if the insurer lets customers do that there. */
  noticePdfPath?: string
}

const states = namedStates({ waiting: '0 待处理 | 1 处理中 | 2 待审核', plain: '3 撤销', good: '4 处理完毕' })

const signatures = namedCodes('Y 已签名 | N 未签名')

export const isPending = ({ status }: ProblemItem) => sameCode(status, 0)
export const isToSign = ({ isNoticeSign }: ProblemItem) => isNoticeSign === 'N'
/** The customer has signed, and the agent is to check it. */
export const isToReview = ({ status, isNoticeSign }: ProblemItem) => sameCode(status, 2) && isNoticeSign === 'Y'
export const isDone = ({ status }: ProblemItem) => sameCode(status, 4)

/** What a letter is called, by the insurer's own codes. */
export const titleOf = ({ noticeType }: ProblemItem, kinds: NamedCode[]) => nameOfCode(kinds, noticeType, '暂无')

/** A letter as the list of its insurer shows it, which has names for its kinds and tells more or less of it. */
export const itemSummary = (item: ProblemItem, kinds: NamedCode[], figures: Fact[]): Summary => ({
  title: titleOf(item, kinds),
  state: stateFrom(states, item.status, '暂无'),
  figures,
  facts: [
    fact('投保人', item.appntName),
    fact('被保人', item.insuredName || '同投保人'),
    fact('投保人手机号', item.appntMobile, 'phone'),
    fact('被保人手机号', item.insuredMobile, 'phone'),
    item.prtNo ? fact('保单号', item.prtNo, 'code') : fact('保单号', '待生成'),
    fact('问题件编码', item.noticeNo, 'code'),
  ],
})

export const signatureFact = ({ isNoticeSign }: ProblemItem) => fact('是否已签名', nameOfCode(signatures, isNoticeSign))
