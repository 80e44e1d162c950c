import notice from '@/static/img/threeP/msg-notice.svg'
import plan from '@/static/img/threeP/msg-plan.svg'
import renew from '@/static/img/threeP/msg-renew.svg'
import system from '@/static/img/threeP/msg-system.svg'
import tips from '@/static/img/threeP/msg-tips.svg'

/** The kinds of messages, in the order of their buttons. */
export const kinds = [
  { code: '1', name: '系统', picture: system },
  { code: '2', name: '续期', picture: renew },
  { code: '3', name: '计划', picture: plan },
  { code: '4', name: '通知', picture: notice },
  { code: '5', name: '生日提醒', picture: tips },
]
