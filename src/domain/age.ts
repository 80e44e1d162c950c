/** Whole years on a day; both are texts "yyyy-mm-dd". Without a birthday -1. */
export function ageOn(today: string, birthday: string | undefined): number {
  if (!birthday) return -1
  const years = Number(today.slice(0, 4)) - Number(birthday.slice(0, 4))
  const ahead = birthday.slice(5) > today.slice(5)
  return years && ahead ? years - 1 : years
}
