/** What plates begin with. 新 stands for a province and for new cars; the last two have no key. */
export const plateStarts = [...'京津黑吉辽冀豫鲁晋陕蒙宁甘新青藏鄂皖苏沪浙闽湘赣川渝黔云粤桂琼港澳台挂新使学']
export const plateSigns = [...'1234567890QWERTYUIOPASDFGHJKLZXCVBNM']

/** A plate as it is typed: its first character, and what follows. */
export interface Plate {
  start: string
  body: string
}

/** New-energy cars have one character more. */
const lengthOf = ({ body }: Plate) => (['D', 'F'].includes(body[1]) ? 7 : 6)
export const isFull = (plate: Plate) => plate.body.length >= lengthOf(plate)

/** Large new-energy vehicles have their letter at the end. */
const isLastOfLarge = ({ body }: Plate, key: string) => /^[A-Z]\d{5}$/.test(body) && ['D', 'F'].includes(key)

/** Types a key. A full plate takes no more signs. */
export function press(plate: Plate, key: string) {
  if (plateStarts.includes(key)) plate.start = key
  else if (!isFull(plate) || isLastOfLarge(plate, key)) plate.body += key
}

/** The last three plates with this one, the newest first. One that is among them stays where it is. */
export const withPlate = (plates: string[], plate: string) =>
  plates.includes(plate) ? plates : [plate, ...plates].slice(0, 3)
