import type { CarModel } from '../../src/domain/shie/carModel.ts'

/** Name, variant, code, price in yuan, launch, displacement, seats, weight, power, energy, origin. */
const table = `
  大众帕萨特 | 2022款 280TSI 商务版 | SVW71412KL | 189900 | 2022-05 | 1.395 | 5 | 1515 | 110 | 0 | 1
  大众帕萨特 | 2022款 330TSI 精英版 | SVW72018GK | 216900 | 2022-05 | 1.984 | 5 | 1570 | 137 | 0 | 1
  大众帕萨特 | 2021款 430PHEV 混动版 | SVW6472APV | 241900 | 2021-09 | 1.395 | 5 | 1735 | 155 | 3 | 1
  比亚迪宋PLUS | 2023款 DM-i 110KM 旗舰版 | BYD6470MT6 | 159800 | 2023-06 | 1.498 | 5 | 1830 | 145 | 3 | 0
  比亚迪宋PLUS | 2023款 EV 605KM 领航版 | BYD6471SBEV | 189800 | 2023-06 | 0 | 5 | 2050 | 160 | 1 | 0
  丰田凯美瑞 | 2021款 2.0E 精英版 | GTM7200GW | 179800 | 2021-03 | 1.987 | 5 | 1555 | 131 | 0 | 1
  丰田凯美瑞 | 2021款 双擎 2.5HG 豪华版 | GTM7251HEV | 239800 | 2021-03 | 2.487 | 5 | 1665 | 131 | 4 | 1
  吉利星越L | 2023款 2.0TD 四驱旗舰版 | JL6472K03 | 185200 | 2023-04 | 1.969 | 5 | 1790 | 175 | 0 | 0
  吉利星越L | 2022款 2.0TD 两驱尊贵版 | JL6472K01 | 152700 | 2022-02 | 1.969 | 5 | 1695 | 160 | 0 | 0
  本田CR-V | 2021款 240TURBO 两驱风尚版 | DHW6463R7A | 186900 | 2021-01 | 1.498 | 5 | 1614 | 142 | 0 | 1
  本田CR-V | 2023款 e:PHEV 智享版 | DHW6472PHEV | 225900 | 2023-02 | 1.993 | 5 | 1878 | 109 | 3 | 1
  奔驰GLC级 | 2023款 GLC 260 L 4MATIC | WDC2539421 | 427800 | 2023-05 | 1.999 | 7 | 2050 | 150 | 0 | 2`

const models = table
  .trim()
  .split('\n')
  .map((line): CarModel => {
    const [brand, variant, typeCode, price, maketDate, exhaustCapability, seats, fullWeight, power, energy, origin] =
      line.split('|').map((cell) => cell.trim())
    return {
      brandName: `${brand} ${variant}`,
      typeCode,
      carPrice: Number(price),
      purchasePriceTax: Math.round(Number(price) * 1.0885),
      maketDate,
      exhaustCapability,
      seats: Number(seats),
      fullWeight: Number(fullWeight),
      vehicleTonnages: 0,
      power: Number(power),
      energyType: energy,
      energyFlag: energy === '0' ? 0 : 1,
      importFlag: Number(origin),
      parentVehName: brand,
      standardName: variant,
    }
  })

/** By its name or the code in the car's licence, or else by the car's own number: each has its three models. */
export function findModels(brand = '', frameNo = '') {
  const [word] = brand.trim().toUpperCase().split(' ')
  const isMeant = ({ brandName, typeCode }: CarModel) =>
    brandName.toUpperCase().includes(word) || word.includes(typeCode)
  const named = word ? models.filter(isMeant) : []
  if (named.length || frameNo.length < 17) return named
  const start = Number(frameNo.replace(/\D/g, '').slice(-3)) % (models.length - 2)
  return models.slice(start, start + 3)
}
