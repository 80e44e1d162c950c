import type { NoticeCase } from '@/domain/notice/notice'
import { plainNotice } from './notice/plain'
import { sectionedNotice } from './notice/sectioned'
import { hasFinances } from './submission'

/** Some of them ask more with a premium waiver: their ids then end in "-1". */
const plain = [
  'd6fcb89b6ee646b6898236072827240d',
  '804abbf52a18408d8ea631a0a6552af1',
  '78242bc9b1964654aa70e42a4b48c928',
  '6d25432950154e5ea94a911cef35808e',
  '17c58d896d784275856104c8819955a2',
]

/** Which notice it was is told by the answers: a waiver may have come or gone since. */
const isPlain = ({ id, read }: NoticeCase) => plain.includes(id) && !(read && hasFinances(read.answers))

export default (application: NoticeCase) =>
  isPlain(application) ? plainNotice(application) : sectionedNotice(application)
