/** A customer: what the id card says, and the phone number. */
export interface Person {
  name: string
  idNumber: string
  sex: '男' | '女'
  birthday: string
  address: string
  phone: string
}

const table = `
  王秀兰 | 女 | 1968-03-21 | 130102 | 河北省石家庄市长安区中山东路118号2栋1单元501室
  陈志强 | 男 | 1979-11-08 | 130104 | 河北省石家庄市桥西区裕华西路66号7栋302室
  刘思远 | 男 | 1991-06-30 | 110108 | 北京市海淀区学院路35号院4号楼1206室
  欧阳静怡 | 女 | 1995-01-17 | 370102 | 山东省济南市历下区泉城路12号
  阿依古丽·买买提 | 女 | 1988-09-05 | 650102 | 新疆维吾尔自治区乌鲁木齐市天山区解放南路9号2单元402室
  张伟 | 男 | 1984-02-29 | 130602 | 河北省保定市竞秀区七一西路200号
  张伟 | 男 | 1999-12-12 | 370202 | 山东省青岛市市南区香港中路30号
  刘一诺 | 女 | 2016-05-04 | 110108 | 北京市海淀区学院路35号院4号楼1206室
  陈子墨 | 男 | 2021-08-19 | 130104 | 河北省石家庄市桥西区裕华西路66号7栋302室`

/** All services know the same customers. */
export const people: Person[] = table
  .trim()
  .split('\n')
  .map((line, index) => {
    const [name, sex, birthday, region, address] = line.split('|').map((cell) => cell.trim())
    const idNumber = idNumberOf(region, birthday, sex as Person['sex'], index)
    const phone = `139000010${String(index).padStart(2, '0')}`
    return { name, idNumber, sex: sex as Person['sex'], birthday, address, phone }
  })

/** The `place` tells apart who was born in the same region on the same day. */
export function idNumberOf(region: string, birthday: string, sex: Person['sex'], place: number) {
  const serial = String(place * 2 + (sex === '男' ? 1 : 2)).padStart(3, '0')
  const digits = region + birthday.replaceAll('-', '') + serial
  const sum = [...digits].reduce((sum, digit) => (sum * 2 + Number(digit)) % 11, 0)
  return digits + '10X98765432'[(sum * 2) % 11]
}
