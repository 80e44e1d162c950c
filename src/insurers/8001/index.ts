import type { InsurerRule } from '@/insurers'

export default {
  twinRiders: { riders: ['CIME_WN0', 'CIME_CN0'], name: '社保', id: '8d08879714b544e4b926e9d73869246f' },
  basicPart: { parameter: '投保选择', option: '基础部分', term: '保障年限', riders: ['CNED_RN0', 'CIED_UN0'] },
  familyPapersEnd: 'fixed',
  registerEnd: 'never',
} satisfies InsurerRule
