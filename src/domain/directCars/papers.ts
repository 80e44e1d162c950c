import { sameCode } from '../codes'
import { isOther } from '../identity'
import { codesOfPlate } from './licence'
import { withoutPersons } from './persons'
import type { Car, DirectQuote, Person } from './quote'

/*
 * What stays true of a quote when a paper is read or typed anew: nothing of another car, and nothing of another person.
 * Whoever takes over such data asks here.
 */

export const isOtherPerson = (known: Partial<Person>, read: Partial<Person>) => isOther(known, read, ['IdCard', 'Name'])

/** Owners may take their plate along to the next car. */
export const isOtherCar = (car: Partial<Car>, licence: Partial<Car>) =>
  isOther(car, licence, ['carVin', 'engineNo'], ['licenseNo'])

/**
 * The car as this licence has it. Another car takes over nothing but where it is insured, another owner no id number.
 * What is gone is there as undefined, for whoever assigns the result to the car.
 */
export function carWith(car: Partial<Car>, licence: Partial<Car>): Partial<Car> {
  const { cityCode, ownerName, ownerIdCard } = car
  const isAnother = isOtherCar(car, licence)
  const isOwner = ownerName && licence.ownerName ? ownerName === licence.ownerName : !isAnother
  const nothing = Object.fromEntries(Object.keys(car).map((field) => [field, undefined]))
  const known = { ...(isAnother ? { ...nothing, cityCode } : car), ownerIdCard: isOwner ? ownerIdCard : undefined }
  return { ...known, ...codesOfPlate({ ...known, ...licence }), ...licence }
}

/**
 * Car and persons of a quote whose car has this licence. For a new owner the persons are to be named anew; the licence may
 * name only now who was entered as the owner before.
 */
export function withLicence({ carInfo, carPersonInfo }: DirectQuote, licence: Partial<Car>) {
  const { ownerName = carInfo.ownerName } = licence
  const isKnown = [carInfo, carPersonInfo].some((known) => sameCode(known.ownerName, ownerName))
  return {
    carInfo: carWith(carInfo, licence),
    carPersonInfo: isKnown ? carPersonInfo : withoutPersons(carPersonInfo),
  }
}
