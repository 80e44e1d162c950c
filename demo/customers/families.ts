import { addDays, addYears, todayText } from '../../src/domain/date.ts'
import { idNumberOf, people, type Person } from '../people.ts'

/** Somebody of a family. */
export interface Relative extends Person {
  /** Counts from the grandparents, who are 0. */
  generation: number
  isMarried: boolean
  /** The kinds of cover that they have, by their codes. */
  covers: string[]
}

/**
 * A family a line: where it lives, then the grandparents, the parents and the children. A birthday of "+3/1985" is
 * three days from now, whenever that is. Behind it stand the kinds of cover.
 */
const table = `
  130104 河北省石家庄市桥西区裕华西路66号7栋302室 | 李桂芬 女 +12/1953 3 | 陈志强 男 1979-11-08 123, 林芳 女 +0/1981 13 | 陈雨桐 女 +26/2014 13, 陈子墨 男 2021-08-19
  130102 河北省石家庄市长安区中山东路118号2栋1单元501室 | 王秀兰 女 1968-03-21 34 | 赵磊 男 +1/1992 2, 孙悦 女 1993-07-14 | 赵一鸣 男 2020-02-11
  110108 北京市海淀区学院路35号院4号楼1206室 | | 刘思远 男 1991-06-30 1234, 何静 女 +5/1990 134 | 刘一诺 女 2016-05-04 134
  370102 山东省济南市历下区泉城路12号 | | 欧阳静怡 女 1995-01-17 2 |
  650102 新疆维吾尔自治区乌鲁木齐市天山区解放南路9号2单元402室 | | 阿依古丽·买买提 女 1988-09-05 13, 艾力·买买提 男 +9/1986 2 | 古丽娜尔·艾力 女 2017-10-22
  130602 河北省保定市竞秀区七一西路200号 | 张福生 男 +40/1957 | 张伟 男 1984-02-29 12, 高燕 女 1986-08-16 1 | 张梓涵 女 +18/2012 3
  370202 山东省青岛市市南区香港中路30号 | | 张伟 男 1999-12-12 |
  130105 河北省石家庄市新华区中华北大街58号3栋902室 | 周德明 男 1949-10-01, 吴玉珍 女 +2/1951 | 周敏 女 1976-04-23 134, 郑海涛 男 1974-12-05 1234 | 郑可欣 女 2004-09-09 2
  130108 河北省石家庄市裕华区槐安东路152号1栋1604室 | | 徐建军 男 +7/1970 124, 马丽 女 1972-11-30 13 | 徐浩然 男 1998-06-18 2
  130123 河北省石家庄市正定县恒山东路21号 | | 宋佳 女 +15/1989 3, 唐文博 男 1987-03-08 | 唐小满 女 2019-05-21, 唐小寒 男 2022-01-05
  110105 北京市朝阳区望京街10号院2号楼2107室 | | 韩雪 女 1994-12-24 14 |
  130107 河北省石家庄市井陉矿区矿市街6号 | 冯桂兰 女 1955-08-27 | 董立新 男 +22/1978 12, 袁慧 女 1980-05-15 12 | 董思齐 男 2009-11-11`

/** Whom the agents know, family by family. */
export const families = () =>
  table
    .trim()
    .split('\n')
    .map((line, family) => {
      const [home, ...generations] = line.split('|').map((cell) => cell.trim())
      const [region, address] = home.split(' ')
      return generations.flatMap((names, generation) =>
        names
          .split(', ')
          .filter(Boolean)
          .map((text, place) => readRelative(text, { region, address, generation, place: 100 + family * 10 + place })),
      )
    })

interface Place {
  region: string
  address: string
  generation: number
  place: number
}

function readRelative(text: string, { region, address, generation, place }: Place): Relative {
  const [name, sex, when, covers = ''] = text.split(' ') as [string, Person['sex'], string, string?]
  const birthday = when.startsWith('+') ? birthdayIn(when) : when
  const known = people.find((person) => person.name === name && person.birthday === birthday)
  const isChild = generation === 2
  const phone = isChild ? '' : `1390000${1000 + place * 3 + generation}`
  const person = known ?? { name, sex, birthday, address, phone, idNumber: idNumberOf(region, birthday, sex, place) }
  return { ...person, generation, isMarried: !isChild, covers: [...covers] }
}

/** "+3/1985": three days from now, in that year. */
function birthdayIn(when: string) {
  const [days, year] = when.slice(1).split('/')
  const next = addDays(todayText(), Number(days))
  return addYears(next, Number(year) - Number(next.slice(0, 4)))
}
