import type { Product } from '../catalogue.ts'
import type { Application } from './saved.ts'

/** What an insurer answers to a submitted application. */
export interface Verdict {
  /** 0 accepted; 1 refused; 3, 6 documents first; 4 another case; 5 to be recorded; others are for the underwriters. */
  type: string
  /** How an accepted application goes on: signing, documents, or one of the ways to pay. */
  prodType: string
}

/** As "type prodType", so that every answer can be had by a product with a form in the app. The second one counts once the first step is done. */
const insurers: Record<string, string> = {
  '8021': '0 1',
  '8001': '0 9',
  '8004': '5 7',
  '8018': '0 14',
  '8005': '0 2',
  '8043': '2 19',
  '8091': '6 2',
  '804703': '0 5',
}

const single: Record<string, string> = {
  '947a92b3cead4fafa8aa8762fd01462e': '1 1',
  '50e7aa236e2b43dd8e31ebbc809d5e5c': '3 1',
  fc77767ada744e54b825e678da402baa: '4 1',
  eb4bb847c440427cbddf89b2dc030307: '2 1',
  '5f660e14eb2342e88e5c0404ccef60e5': '0 17',
  '392ceadf0f814114bcaa3f4dbccd3a96': '0 19',

  '89a8b41c60f94d1387adbd791d653bd7': '0 0',
  b0b63e3941dd4acfb010c7faf099ea63: '0 3',
  d15325df1e9346f09a7d03f71539fbbc: '0 4',
  e3da7dcfc97a4fd9b75b0fdd55a8a97c: '0 6',
  '46f1d8702ee14234a349950462ef2692': '0 11',
  c63ce5520eab4995bc95072ef30486f9: '0 12',
  d80987a04f2a48a29b6fc729626db278: '0 8',
}

/** Once the agent has done what the insurer wanted first, the application is accepted. */
const canBeDone = ['3', '5', '6']

export function verdictOn({ id, insOrganCodeId }: Product, earlier: string | undefined): Verdict {
  const [type, prodType] = (single[id] ?? insurers[insOrganCodeId] ?? '0 3').split(' ')
  return { type: earlier && canBeDone.includes(earlier) ? '0' : type, prodType }
}

export const stateAfter = ({ type }: Verdict): Application['state'] =>
  type === '0' ? 'submitted' : [...canBeDone, '1'].includes(type) ? 'draft' : 'underwriting'

/** What the answer says beside its codes: where to pay, or why the application isn't accepted. */
export function messageOf({ type, prodType }: Verdict, id: string, paymentPage: string) {
  if (type === '0') return prodType === '0' ? paymentPage : ''
  return (
    {
      1: '被保险人在本公司的累计风险保额已超过上限，暂不能承保。',
      3: '请补充影像资料。',
      4: `HB${id}`,
      5: '根据监管要求，本单须在签名前完成录音录像。',
      6: '请上传投保资料。',
    }[type] ?? '被保险人的健康告知需要人工核保，预计两个工作日内给出结论。'
  )
}
