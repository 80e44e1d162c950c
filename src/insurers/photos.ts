import type { Code } from '@/domain/codes'
import type { Answer } from '@/domain/photos/documents'
import type { PhotoSlot } from '@/domain/photos/slot'

/** What an insurer wants photographed, and how its customers come to the signature: `<its code>/photos.ts`. */
export interface InsurerPhotos {
  /** Wanted beside the usual documents. */
  further?(application: SubmittedCase): PhotoSlot[]
  /** The backs of id cards are read, and have to be valid as long as the application says. */
  readsIdCards?: boolean
  /** It leads to the signature by pages of its own. */
  signing?: GuidedSigning
  /** It wants photos before the application is submitted. */
  early?: EarlyPhotos
}

interface SubmittedCase {
  id: string
  /** Where the applicant lives: "河南省:41-郑州市:4101". */
  region: string
  /** By which the insurer knows the application, if it is a case already. */
  caseId: string
}

export interface GuidedSigning {
  /** What the paths of its services begin with. */
  gateway: string
  /** The kind of region where the agent has a page of the insurer to fill in first; elsewhere nothing. */
  agentArea(region: string): string | undefined
  /** What customers agree to before they sign. */
  consent: { title: string; paragraphs: string[] }
}

interface EarlyPhotos {
  /** The documents, and the photos of the health notice, of which some may be there. */
  documents(answers: Answer[], noticePhotos: string[]): PhotoSlot[]
  /** The letter that customers in some regions sign. */
  letter: { introduction: string; slots(answers: Answer[]): PhotoSlot[] }
}

const photos = import.meta.glob<InsurerPhotos>('./*/photos.ts', { eager: true, import: 'default' })

/** By insurer organ code. */
export const insurerPhotos = (code: Code): InsurerPhotos => photos[`./${code}/photos.ts`] ?? {}
