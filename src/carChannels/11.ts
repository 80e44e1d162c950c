import type { CarChannel } from '.'

/** 众安 */
export default {
  web: {
    address: '/AppAgent/getBizContent',
    clause: { insurer: '众安在线财产保险股份有限公司', document: '/2.0/carApp/zhongangaozhi.pdf' },
  },
} satisfies Partial<CarChannel>
