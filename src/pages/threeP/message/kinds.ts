import notice from '@/static/img/threeP/msg-notice.svg'
import plan from '@/static/img/threeP/msg-plan.svg'
import renew from '@/static/img/threeP/msg-renew.svg'
import system from '@/static/img/threeP/msg-system.svg'
import tips from '@/static/img/threeP/msg-tips.svg'

/** The kinds of messages, in the order of their buttons. */
export const kinds = [
  { value: '1', label: '系统', picture: system },
  { value: '2', label: '续期', picture: renew },
  { value: '3', label: '计划', picture: plan },
  { value: '4', label: '通知', picture: notice },
  { value: '5', label: '生日提醒', picture: tips },
]
