import { findProduct } from '../products.ts'
import type { Application } from './saved.ts'

/** How far an application has come, in the codes of the order lists. */
export interface Report {
  insuredStatus: string
  channelStatus: string
  /** The state in which it was given. Once the application has gone on, it says nothing any more. */
  state: Application['state']
}

/** Codes are written as "6/99": the application's state and what the insurer says of it. */
const usual: Record<string, string> = {
  draft: '0/',
  underwriting: '101/2',
  submitted: '1/99',
  signed: '1/99',
  paid: '7/5',
  effective: '5/5',
}

/** Where insurers have steps of their own between the submission and the policy. */
const insurers: Record<string, Record<string, string>> = {
  '8021': { underwriting: '101/17', submitted: '1/17', signed: '6/99', effective: '3/5' },
  '8001': { submitted: '1/17', signed: '6/19', effective: '3/5' },
  '8004': { submitted: '101/17', signed: '6/0', effective: '7/5' },
  '8005': { submitted: '1/17', signed: '6/4', effective: '7/0' },
  '8018': { submitted: '1/17', signed: '100/4', effective: '7/0' },
  '8043': { underwriting: '101/18', submitted: '1/18', signed: '6/99', paid: '6/99', effective: '7/0' },
  '8091': { submitted: '1/18', underwriting: '101/6', effective: '3/5' },
  '8016': { effective: '2/5' },
  '8049': { submitted: '1/3' },
  '8050': { submitted: '1/3' },
  '8064': { submitted: '1/22' },
}

function codesAfter({ productId, state }: Application) {
  const insurer = findProduct(productId)!.insOrganCodeId
  return insurers[insurer]?.[state] ?? usual[state]
}

export function reportOf(application: Application) {
  const { report, state } = application
  if (report?.state === state) return report
  const [insuredStatus, channelStatus] = codesAfter(application).split('/')
  return { insuredStatus, channelStatus }
}

/** Has the insurer say something else of an application. */
export function move(application: Application, codes: string) {
  const [insuredStatus, channelStatus] = codes.split('/')
  application.report = { insuredStatus, channelStatus, state: application.state }
}

/** The codes of an application that was given up. */
export const withdrawn = '-1/10'
