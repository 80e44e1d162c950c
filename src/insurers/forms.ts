import type { BeneficiaryRule } from '@/domain/application/beneficiaryChecks'
import type { InsurerStep } from '@/domain/application/insurerStep'
import type { OccupationRule } from '@/domain/application/occupation'
import type { PersonRule } from '@/domain/application/personChecks'
import type { Code } from '@/domain/codes'

/**
 * What an insurer checks in its application form: `<its code>/form.ts`. The first rule that holds is told. The fields
 * come from the product service.
 */
export interface InsurerForm {
  /** Looked at when an occupation is chosen. */
  occupationRules?: OccupationRule[]
  /** Looked at before the application goes on. */
  personRules?: PersonRule[]
  beneficiaryRules?: BeneficiaryRule[]
  /** The insurer's say before the application leaves the form. */
  step?: InsurerStep
}

const forms = import.meta.glob<InsurerForm>('./*/form.ts', { eager: true, import: 'default' })

/** By insurer organ code. */
export const insurerForm = (code: Code): InsurerForm => forms[`./${code}/form.ts`] ?? {}
