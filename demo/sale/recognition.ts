import { Hono, type Context } from 'hono'
import type { Application } from './application/saved.ts'
import { addYears, todayText } from '../../src/domain/date.ts'
import { ok, refuse, signedIn } from '../http.ts'
import { people } from '../people.ts'
import { rowsOf, type Store } from '../store.ts'

/** How JPEG, PNG, GIF and WebP files begin. */
const beginnings = [
  [0xff, 0xd8, 0xff],
  [0x89, 0x50, 0x4e, 0x47],
  [0x47, 0x49, 0x46, 0x38],
  [0x52, 0x49, 0x46, 0x46],
]

export const isPicture = (bytes: Uint8Array) =>
  beginnings.some((beginning) => beginning.every((byte, index) => byte === bytes[index]))

/** What stands in for looking at the picture: another file shows another card. Nothing for what is no picture. */
async function look(c: Context) {
  const { file, ...fields } = await c.req.parseBody()
  if (!(file instanceof File)) return
  if (!isPicture(new Uint8Array(await file.arrayBuffer()))) return
  return { seen: file.name.length + file.size, fields }
}

export const oneOf = <Row>(rows: Row[], seen: number) => rows[seen % rows.length]

function readFront(seen: number, isRegister: boolean) {
  // Registers are photographed for children, as a rule.
  const { name, idNumber, sex, birthday, address } = oneOf(isRegister ? people.slice(-3) : people.slice(0, -2), seen)
  return { Name: name, IdCard: idNumber, Sex: sex, Birthday: birthday, Native: address }
}

function readBack(seen: number, ends: string[]) {
  const CardEndDate = oneOf(ends, seen)
  return { Office: '东城区公安局', CardStartDate: addYears(todayText(), -6), CardEndDate }
}

/** While an application waits for its documents, the cards are those of its persons. */
function endsOf(application: Application | undefined) {
  const isWaiting = application?.state === 'submitted' || application?.state === 'underwriting'
  const { appntIdExpDate, insuredIdExpDate } = isWaiting ? application.answers : {}
  const ends = [appntIdExpDate, insuredIdExpDate].filter((end) => end !== undefined && end !== '')
  return ends.length ? ends : [addYears(todayText(), 4)]
}

/** Reads id cards, household registers and bank cards from their pictures. */
export function recognition(demo: Store) {
  return new Hono()
    .use(signedIn(demo))
    .post('/readIdCard', async (c) => {
      const picture = await look(c)
      if (!picture) return refuse('未识别到证件，请重新拍摄')
      const { seen, fields } = picture
      const [newest] = rowsOf(demo.applications, c.var.agent)
      return ok(fields.cardType === '2' ? readBack(seen, endsOf(newest)) : readFront(seen, fields.idType === '2'))
    })
    .post('/readBankCard', async (c) => {
      const picture = await look(c)
      if (!picture) return refuse('未识别到银行卡，请重新拍摄')
      const digits = '622202' + String(picture.seen).padStart(13, '0')
      return ok({ cardNumber: digits.replace(/(\d{4})(?=\d)/g, '$1 ') })
    })
}
