import type { Code } from '@/domain/codes'
import type { Notice, NoticeCase } from '@/domain/notice/notice'

/** Every notice in the app, by insurer: the products whose it is. The questions stand in `<code>/notice.ts`. */
const products: Record<string, { title: string; ids: string[] }> = {
  '8001': {
    title: '告知信息',
    ids: [
      '9a85dd3bd42d4d37a53af7003a301828',
      '03454a49ac7642679a1e393a32cd4531',
      '38deb4db2b4a4ebda79b84be1fa4ec5f',
      '4211dfe9f4064d29926ed97f9def147a',
      'f8060897da1540c5b84b206f08e01265',
      '1f79d45a386642a6875eb72dc1bb6dff',
    ],
  },
  '8004': {
    title: '健康告知',
    ids: [
      'b4e5e7e42f854cad8382ffca5f3f2f68',
      'bb298bccb9644b6899ad2c886df6ebc3',
      '546e00eaaaac4ff79fa845de0b6d39a8',
      'b3cc376050554102a0cd10d2a6e770b1',
      '4ec6104dfe7c42cd80f9c9d1ec3fc614',
      'c940131af6404857a998efe639edbc30',
      '0a93e2c608014885a113e72b7fbfcdd9',
    ],
  },
  '8005': { title: '健康告知', ids: ['d53d6d79f1a54423921de8de535e4c14'] },
  '8018': {
    title: '健康告知',
    ids: [
      '3d5e5e1bf1364c998d172362623f37e4',
      'de479ae2dcf049b59db8f93ede99b179',
      '1f24ec56f8f241f8b1af762d63cf1023',
      '46f1d8702ee14234a349950462ef2692',
      'c63ce5520eab4995bc95072ef30486f9',
      '5767c6c36ecd49308d8b67688bb026f8',
      'd15325df1e9346f09a7d03f71539fbbc',
      '89a8b41c60f94d1387adbd791d653bd7',
      'e3da7dcfc97a4fd9b75b0fdd55a8a97c',
    ],
  },
  '8021': {
    title: '健康告知',
    ids: [
      'd6fcb89b6ee646b6898236072827240d',
      '804abbf52a18408d8ea631a0a6552af1',
      '78242bc9b1964654aa70e42a4b48c928',
      '6d25432950154e5ea94a911cef35808e',
      '17c58d896d784275856104c8819955a2',
      '804abbf52a18408d8ea631a0a6552af1-1',
      '78242bc9b1964654aa70e42a4b48c928-1',
      'd6fcb89b6ee646b6898236072827240d-1',
      '6d25432950154e5ea94a911cef35808e-1',
      'eb4bb847c440427cbddf89b2dc030307',
      'fd5aca2c08fc42b3a119c8835f003728',
      '5f660e14eb2342e88e5c0404ccef60e5',
      '947a92b3cead4fafa8aa8762fd01462e',
      '6d49e5eb68c841acb89628d9140d084c',
      '50e7aa236e2b43dd8e31ebbc809d5e5c',
      'd80987a04f2a48a29b6fc729626db278',
      '392ceadf0f814114bcaa3f4dbccd3a96',
      'f862b193334048cd80bac7b06421a100',
      'fc77767ada744e54b825e678da402baa',
    ],
  },
  '8043': { title: '告知信息', ids: ['0c6788b79d574f789eeb0deb51f58b67'] },
}

/** Loaded when a notice is opened: they are long. */
const files = import.meta.glob<(application: NoticeCase) => Notice>('./*/notice.ts', { import: 'default' })

export const noticeRoutes = Object.entries(products).flatMap(([insurer, { title, ids }]) =>
  ids.map((id) => ({ route: `/pages/inform/${id}`, title, load: files[`./${insurer}/notice.ts`] })),
)

/** What makes the notices of an insurer; nothing where the app has none. */
export const findNotice = (insurer: Code) => files[`./${insurer}/notice.ts`]

/** What makes the notice of a route. */
export const loadNotice = (route: string) => noticeRoutes.find((row) => row.route === route)!.load()
