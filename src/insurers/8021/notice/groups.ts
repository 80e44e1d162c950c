import type { Person } from '@/domain/application/persons'

export const groupsOf = ({ sexCode, ageInDays }: Person) => ({
  child: ageInDays < 1095,
  woman: sexCode === '1' && ageInDays >= 4380,
})
