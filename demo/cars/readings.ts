import { addDays, addYears, todayText } from '../../src/domain/date.ts'
import { people } from '../people.ts'
import { isPicture, oneOf } from '../sale/recognition.ts'

const cars = [
  { licenseNo: '冀A8K21M', autoModelName: '大众牌SVW71412KL', vehicleStyleCode: 'K33', wholeWeight: 1515 },
  { licenseNo: '冀AD32916', autoModelName: '比亚迪牌BYD6470MT6', vehicleStyleCode: 'K32', wholeWeight: 1830 },
  { licenseNo: '鲁A6N380', autoModelName: '本田牌DHW6463R7A', vehicleStyleCode: 'K32', wholeWeight: 1614 },
]

/** What the platform reads from a photo, by the kind of photo that it was said to be. Another photo shows other papers. */
const readers: Record<string, (seen: number) => object> = {
  3(seen) {
    const { licenseNo, autoModelName, vehicleStyleCode } = oneOf(cars, seen)
    const { name: ownerName, address: ownerAddress } = oneOf(people.slice(0, -2), seen)
    const registerDate = addDays(addYears(todayText(), -3), -(seen % 300))
    return {
      licenseNo,
      autoModelName,
      vehicleStyleCode,
      ownerName,
      ownerAddress,
      frameNo: `LSVAA2180N2${100000 + (seen % 900000)}`,
      engineNo: `EA${200000 + (seen % 700000)}`,
      registerDate,
      issueDate: addDays(registerDate, 4),
      usageAttribute: 1,
    }
  },
  4: (seen) => ({ wholeWeight: oneOf(cars, seen).wholeWeight, vehicleTonnages: '0', seats: 5 }),
  24(seen) {
    const { name, idNumber: idCard, sex, birthday, address } = oneOf(people.slice(0, -2), seen)
    return { name, idCard, sex, birthday, nation: '汉', address }
  },
  25: () => ({
    office: '石家庄市公安局长安分局',
    cardStartDate: addYears(todayText(), -6),
    cardEndDate: addYears(todayText(), 14),
  }),
  26: (seen) => ({
    orgCompanyName: '石家庄启程物流有限公司',
    orgCertificateNo: `91130102MA0${String(seen % 1_000_000).padStart(6, '0')}X`,
    orgAddress: '河北省石家庄市长安区建设北大街22号',
    orgJuridicalPerson: oneOf(people.slice(0, -2), seen).name,
  }),
}

/** Nothing where the text holds no picture, or shows something else. */
export function readPhoto({ kindType, image }: { kindType: string; image: string }) {
  const bytes = Buffer.from(image, 'base64')
  return isPicture(bytes) ? readers[kindType]?.(bytes.length) : undefined
}
