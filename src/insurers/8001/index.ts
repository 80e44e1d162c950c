import type { InsurerRule } from '@/insurers'

export default {
  twinRiders: { riders: ['CIME_WN0', 'CIME_CN0'], name: '社保', id: '8d08879714b544e4b926e9d73869246f' },
  basicPart: { parameter: '投保选择', option: '基础部分', term: '保障年限', riders: ['CNED_RN0', 'CIED_UN0'] },
  familyPapersEnd: 'fixed',
  registerEnd: 'never',
  notice: {
    title: '告知信息',
    products: [
      '9a85dd3bd42d4d37a53af7003a301828',
      '03454a49ac7642679a1e393a32cd4531',
      '38deb4db2b4a4ebda79b84be1fa4ec5f',
      '4211dfe9f4064d29926ed97f9def147a',
      'f8060897da1540c5b84b206f08e01265',
      '1f79d45a386642a6875eb72dc1bb6dff',
    ],
  },
} satisfies InsurerRule
