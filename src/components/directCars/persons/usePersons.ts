import { reactive, shallowReactive } from 'vue'
import { carChannel } from '@/carChannels'
import { leadToRow } from '@/components/productForms/rows'
import { placesFrom } from '@/components/rows/places'
import { sameCode, type NamedCode } from '@/domain/codes'
import {
  fieldOf,
  forget,
  isOrganisation,
  parties,
  partyKinds,
  personsFault,
  withCopies,
  type Party,
} from '@/domain/directCars/personForm'
import { isOtherPerson } from '@/domain/directCars/papers'
import { fieldsOf, personIn, sameIn } from '@/domain/directCars/persons'
import type { DirectQuote, Person, Persons } from '@/domain/directCars/quote'
import type { Region } from '@/domain/regions'
import type { Page } from '@/page'
import { hideBoard } from '@/platform/keyboard'
import { toast } from '@/prompts'
import { carService } from '@/services'
import { readPhoto } from '../readPhoto'
import { handDown } from './keepPersons'
import { personLines, type PersonLists } from './lines'

export type PersonsForm = ReturnType<typeof usePersons>

const noticeTime = 3000

/** Owner, insured and applicant of a car that an insurer quotes. */
export function usePersons(page: Page, { channelInfo: { channelCode }, carPersonInfo: stored }: DirectQuote) {
  const service = carService(page)
  const needs = carChannel(channelCode).persons
  const same = reactive({ insuredIsOwner: true, applicantIsInsured: true })
  const persons = reactive<Persons>({ ...stored })
  for (const { prefix } of parties) {
    const [person, organisation] = partyKinds
    const kind = sameCode(stored[fieldOf(prefix, 'IdType')], organisation.code) ? organisation : person
    persons[fieldOf(prefix, 'IdType')] = kind.code
  }

  const dictionaries = shallowReactive<{ natures: NamedCode[]; relations: readonly NamedCode[] }>({
    natures: [],
    relations: needs.relations ?? [],
  })
  const lists: PersonLists = {
    natures: () => dictionaries.natures,
    relations: () => dictionaries.relations,
    areas: placesFrom(() => service.form<Region[]>('/policyCity/selectArea', { channelCode })),
  }
  const blocks = parties.map((party) => ({ ...party, lines: personLines(party, needs, same, lists) }))

  async function loadCodes(dictType: string) {
    const reply = await service.form<{ value: string; name: string }[]>('/common/selectDict', { dictType })
    return (reply?.data ?? []).map(({ value: code, name }) => ({ code, name }))
  }

  /** What hasn't come yet. */
  async function loadLists() {
    if (!dictionaries.natures.length) dictionaries.natures = await loadCodes('9004')
    if (needs.asksRelation && !dictionaries.relations.length) dictionaries.relations = await loadCodes('9005')
  }
  page.onReady(() => void loadLists())

  /** Fills a person in from the paper that identifies them. */
  async function photograph({ prefix }: Party) {
    const isBusiness = isOrganisation(persons, prefix)
    const isBack =
      !isBusiness &&
      (await page.ask({ title: '识别', text: '请选择身份证正反面', buttons: ['正面', '反面'], plain: true }))
    const cardSide = isBusiness ? '' : isBack ? 'back' : 'front'
    const paper = isBusiness ? 'businessLicense' : 'identityCard'
    const reading = await readPhoto<Partial<Person>>(page, paper, { cardSide }, '上传失败')
    const read: Partial<Person> = Object.fromEntries(Object.entries(reading ?? {}).filter(([, value]) => value))
    if (isOtherPerson(personIn(persons, prefix), read)) {
      forget(persons, prefix)
      Object.assign(persons, prefix === 'owner' ? { unitNature: '', unitName: '' } : { relationWithHolder: '' })
    }
    Object.assign(persons, fieldsOf(read, prefix))
  }

  /** All three persons as they are sent; nothing while something is wrong, which the agent is told. */
  function complete() {
    hideBoard()
    const all = withCopies(persons, needs, same)
    const fault = personsFault(all, needs, same)
    if (!fault) return { ...all, ...needs.related?.(same) }
    toast(fault.text, { duration: noticeTime })
    void leadToRow(page, fault.at)
    void loadLists()
  }

  return { needs, persons, same, lists, blocks, photograph, complete }
}

/** The same to be entered. Whoever goes back finds them again: the page below keeps them. */
export function usePersonEntry(page: Page, quote: DirectQuote) {
  const form = usePersons(page, quote)
  const { persons, needs, same } = form
  Object.assign(same, sameIn(persons))
  // What was sent for copies says nothing of others.
  if (same.insuredIsOwner) forget(persons, 'holder')
  if (same.applicantIsInsured) forget(persons, 'insured')
  for (const field in needs.related?.(same)) delete persons[field as keyof Persons]

  const state = () => JSON.stringify([persons, same])
  let kept = state()
  function keep(isKnown: boolean) {
    if (isKnown || state() !== kept) handDown(page, withCopies(persons, needs, same), isKnown)
    kept = state()
  }
  page.onUnload(() => keep(false))
  return { ...form, keep }
}
