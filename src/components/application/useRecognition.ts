import { productServer } from '@/config'
import type { Client } from '@/domain/client'
import { sameCode } from '@/domain/codes'
import type { InsureForm } from '@/domain/application/form'
import type { InsureItem } from '@/domain/application/items'
import type { FormPerson } from '@/domain/application/personData'
import {
  cardKinds,
  fillFromCard,
  fillFromClient,
  readableCards,
  registerFault,
  type CardKind,
  type CardReading,
} from '@/domain/application/recognition'
import { RequestFailure, upload, wanted } from '@/http'
import { toast } from '@/prompts'
import type { Page } from '@/page'
import { takePictures } from '@/platform/camera'
import { useSheet } from './useSheet'

/** Has the service read cards that the agent photographs. */
export function useCardReader(page: Page) {
  /** Asks what the picture will show. */
  const sheet = useSheet<CardKind[], number>()

  /** Gives what the service has read from the picture. */
  async function read<Reading>(service: string, path: string, query?: Record<string, string>) {
    const call = upload(`${productServer}/api/client/${service}`, { field: 'file', path }, query)
    try {
      const { data: reply } = await page.during(call)
      if (sameCode(reply.code, 200)) return wanted(reply, reply.data as Reading | undefined)
      toast(reply.message || '上传失败', { duration: 2000 })
    } catch (error) {
      if (!(error instanceof RequestFailure)) throw error
      toast(error.errMsg, { duration: 2000 })
    }
  }

  async function readIdCard(kinds: CardKind[], use: (reading: CardReading, kind: CardKind) => unknown) {
    const position = await sheet.open(kinds)
    if (position === undefined) return
    const [picture] = await takePictures()
    if (!picture) return
    const kind = kinds[position]
    const reading = await read<CardReading>('readIdCard', picture.path, cardKinds[kind].query)
    if (reading) use(reading, kind)
  }

  return { sheet, read, readIdCard }
}

/**
 * Fills the form from pictures of cards, and from customers whom the agent has saved. `filled` is called when the
 * applicant or the insured has new data.
 */
export function useRecognition(page: Page, form: InsureForm, filled: () => void) {
  const { sheet, read, readIdCard: readCard } = useCardReader(page)
  const customers = useSheet<FormPerson, Client>()

  function readIdCard(person: FormPerson) {
    return readCard(readableCards(form, person), (reading, kind) => {
      const fault = kind === 'household' && registerFault(form, reading)
      if (fault) return page.tell(fault)
      fillFromCard(form, person, kind, reading)
      if (typeof person === 'string') filled()
    })
  }

  async function chooseCustomer(person: FormPerson) {
    const customer = await customers.open(person)
    if (!customer) return
    fillFromClient(form, person, customer)
    if (typeof person === 'string') filled()
  }

  async function readBankCard(item: InsureItem) {
    const [picture] = await takePictures()
    const reading = picture && (await read<{ cardNumber?: string }>('readBankCard', picture.path))
    if (!reading?.cardNumber) return
    item.defValue = item.subValue = reading.cardNumber.replace(/\s/g, '')
    page.tell(reading.cardNumber, '您的银行卡号为')
  }

  return { sheet, customers, readIdCard, chooseCustomer, readBankCard }
}
