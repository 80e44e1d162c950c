import { readPhone } from '@/domain/typed'
import { onPhone } from './system'

export interface Contact {
  name: string
  /** The first of their numbers. */
  phone: string
}

async function readFromPhone() {
  const { Contacts } = await import('@capacitor-community/contacts')
  const { contacts } = await Contacts.getContacts({ projection: { name: true, phones: true } })
  return contacts.map(({ name, phones }) => ({ name: name?.display, phone: phones?.[0]?.number }))
}

/** What some browsers offer: the agent picks there who may be known. */
interface ContactPicker {
  select(properties: string[], options: { multiple: boolean }): Promise<{ name?: string[]; tel?: string[] }[]>
}

async function pickInBrowser() {
  const { contacts: picker } = navigator as { contacts?: ContactPicker }
  const picked = (await picker?.select(['name', 'tel'], { multiple: true })) ?? []
  return picked.map(({ name, tel }) => ({ name: name?.[0], phone: tel?.[0] }))
}

/** The phone's address book. Nothing when the agent doesn't let the app read it. */
export async function readContacts(): Promise<Contact[] | undefined> {
  const read = onPhone ? readFromPhone : pickInBrowser
  const contacts = await read().catch((error) => void console.warn('contacts', error))
  return contacts?.map(({ name, phone }) => ({ name: name ?? '', phone: readPhone(phone ?? '') }))
}
