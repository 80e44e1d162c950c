import { chooseOption, type FormStep } from './edit'
import { applicantSection, insuredSection, itemsOf, type InsureForm } from './form'
import { behaves, behaviour, type InsureItem } from './items'
import { insuredIsApplicant } from './persons'

/* The form asks for it in several places, and so do the risks in the trial panel. All of them agree. */

const questions = (form: InsureForm) => itemsOf(form).filter((item) => behaves(item, behaviour.socialSecurity))

/** An answer given in the form. Who pays for another person has his own, which the risks don't follow. */
export function tellSocialSecurity(form: InsureForm, { moduleName, selIndex = 0 }: InsureItem): FormStep[] {
  if (moduleName === applicantSection && !insuredIsApplicant(form)) return []
  if (moduleName !== insuredSection) {
    const ofPersons = questions(form).filter((item) => [applicantSection, insuredSection].includes(item.moduleName))
    ofPersons.forEach((item) => chooseOption(item, selIndex))
  }
  return [['socialSecurity', selIndex]]
}

/** The applicant has become the insured: the answer that he gave before counts for the risks from now on. */
export function adoptSocialSecurity(form: InsureForm): FormStep[] {
  const answered = questions(form).find((item) => item.moduleName === applicantSection && item.subValue)
  return answered ? tellSocialSecurity(form, answered) : []
}

/** An answer given in the trial panel. */
export function followSocialSecurity(form: InsureForm, position: number) {
  const isConcerned = ({ moduleName }: InsureItem) => moduleName !== applicantSection || insuredIsApplicant(form)
  questions(form)
    .filter(isConcerned)
    .forEach((item) => chooseOption(item, position))
}
