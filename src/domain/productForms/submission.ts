import type { Page } from '@/page'
import type { productService } from '@/services'
import type { Sale } from '@/handover'
import { sameCode, type Code } from '../codes'
import { isApplicant, type FormApplication, type Insured } from './application'
import { sentAnswers, type Answers } from './fields'

/** What a service says of an application; each has its own use for the further fields. */
export interface FormReply {
  /** 0: accepted. */
  type?: Code
  /** Why not, or where it is paid. */
  message?: string
  /** The id of the accepted application. */
  insureId?: Code
  [field: string]: Code
}

export type Service = ReturnType<typeof productService>

/** What an insurer's notice needs of the page around it. */
export interface NoticeTools extends Service, Pick<Page, 'ask' | 'tell'> {
  sale: Sale
  /** The agent picks some of these names; gives their positions, or nothing. */
  choose: (title: string, names: string[]) => Promise<number[] | undefined>
  /** Opens the insurer's web page in which the notice goes on. */
  openNotice: (address: string) => void
}

/** How an application goes on that has waited for the insurer's web page. */
export interface Resumption {
  /** Under which key of the sale it waits. */
  kept: 'FXSunInfo' | 'AXSunInfo'
  /** If the insurer refuses it, it begins again in its form. */
  once?: true
  /** Adds what the web page has handed over; gives nothing where that can't be read. */
  complete: (body: Client, handed: Record<string, string | undefined>, sale: Sale) => Client | undefined
}

/** How an accepted application is paid. */
export interface Payment {
  /** By a card that the agent sends the customer, in the system browser, or on a page of the app. */
  by: 'card' | 'browser' | 'page'
  /** Gives nothing where there is none, which the agent has been told. `total`: the premium as it was shown. */
  address: (reply: FormReply, more: { total: string; service: Service }) => Maybe<string> | Promise<Maybe<string>>
  /** What the agent is told after a while in the system browser, if not the usual. */
  afterwards?: { text: string; absence?: number }
  /** The order lists don't offer it: an application whose reply is lost can't be paid any more. */
  isOnlyHere?: true
}
type Maybe<T> = T | undefined

/** What became of a submission. Unclear: the insurer may have the application. */
export type Outcome =
  | { is: 'accepted'; reply: FormReply }
  /** `isBrief`: the service itself says so, which needs no dialog. */
  | { is: 'refused' | 'unclear'; reason: string; isBrief?: true }

/** Reads what the service has answered; `verdict` is its word on the application: 0 accepts it. */
export function outcomeOf(reply: FormReply | undefined, verdict: Code = reply?.type): Outcome {
  if (reply && sameCode(verdict, 0)) return { is: 'accepted', reply }
  const reason = reply?.message ?? ''
  return { is: reason ? 'refused' : 'unclear', reason }
}

type Client = Record<string, unknown>

interface ClientExtras {
  /** What is added to the applicant. */
  applicant?: Client
  /** What an insured applicant is sent with besides the usual; the applicant as sent is given. */
  self?: (applicant: Answers, person: Insured) => Client
  /** What is added to every other insured person; the applicant as sent is given. */
  insured?: (applicant: Answers, person: Insured) => Client
}

/** Services take an age as a number; one that isn't known stays an empty text. */
const withAge = (client: Client) => (client.age ? { ...client, age: Number(client.age) } : client)

/** The persons as most services take them: the applicant, then who is insured. */
export function clientList(application: FormApplication, extras: ClientExtras = {}): Client[] {
  const { form, insured } = application
  const applicant = sentAnswers(form.applicant, application.applicant)
  const priced = (person: Insured) => ({ computeResult: person.premium, apiRateComputeVO: person.priced })
  const clientOf = (person: Insured): Client => {
    if (!isApplicant(form, person.answers)) {
      const answers = sentAnswers(form.insured, person.answers)
      return { ...answers, ...priced(person), ...extras.insured?.(applicant, person) }
    }
    const { name, idNo } = applicant
    return { name, idNo, clientType: '1', ...priced(person), ...extras.self?.(applicant, person) }
  }
  return [{ ...applicant, clientType: '0', ...extras.applicant }, ...insured.map(clientOf)].map(withAge)
}
