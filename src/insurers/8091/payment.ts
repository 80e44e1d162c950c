import type { SavedApplication } from '@/domain/application/saved'
import { codeOf } from '@/domain/application/values'
import { accountPlace, applicantsCard, cardFault, savedBill } from '@/domain/payment/card'
import { succeeds, type CardPayment } from '@/domain/payment/procedure'
import { currentSale } from '@/handover'

/** Drawn from the bank by the insurer itself. */
const offline = '4'

/** The bank may want the applicant's authorization first. Then the agent has the premium taken again. */
export default ((desk) => {
  const sale = currentSale()
  const { insureId } = desk
  const insuredId = insureId
  let path = ''

  return {
    button: '确定',

    async load() {
      const answer = await desk.ask<SavedApplication>('post', '/lian/getPayInfo', { insuredId })
      if (!answer?.data) return
      const payType = answer.data.apiInsuredItemList?.find(({ label }) => label === 'payType')?.defValue
      path = codeOf(payType) === offline ? '/lian/offLinePayment' : '/lian/onlinePayment'
      return savedBill(answer.data, [...applicantsCard, accountPlace])
    },

    async pay(form) {
      const fault = cardFault(form, 'accNo')
      if (fault) return desk.toast(fault)

      const answer = await desk.debit('form', path, { ...form.card, insureId }, Boolean)
      if (!answer) return
      if (succeeds(answer) && !answer.data) return desk.authorize(form.card.appntMobile, 'sent')
      const done = succeeds(answer) ? '支付提交成功，请到全部投保单列表查看状态' : ''
      await desk.end(answer.message || done)
    },

    authorization: {
      title: '银行授权申请',
      button: '授权',
      codeLength: 6,

      async requestCode() {
        if (!(await desk.ask('post', '/lian/applyGrantPayment', { insuredId }))) return
        desk.toast('获取验证码成功')
        return true
      },

      async confirm(confirmCode) {
        if (!confirmCode) return desk.toast('请输入验证码')
        if (confirmCode.length !== 6) return desk.toast('请输入六位验证码')
        if (!(await desk.ask('form', '/lian/grantPayment', { insuredId, confirmCode }))) return
        sale.appntMobileCode.write('true')
        desk.toast('验证成功')
        return true
      },
    },
  }
}) satisfies CardPayment
