import { parseList } from '../json'

/** A text with pictures, ready for an agent's own moments. */
export interface Post {
  id: string
  operator?: string
  value?: string
  /** Paths on the picture server, as a JSON text. */
  images?: string | null
  /** When an agent last took it over, and who. */
  shareTime?: string | null
  shareAgent?: string | null
}

export const picturePaths = ({ images }: Post) => parseList<string>(images)

const units = [
  { text: '月前', length: 30 * 86_400_000 },
  { text: '周前', length: 7 * 86_400_000 },
  { text: '天前', length: 86_400_000 },
  { text: '小时前', length: 3_600_000 },
  { text: '分钟前', length: 60_000 },
]

/** How long ago a local time "yyyy-mm-dd hh:mm:ss" was; "" for one that is still to come. */
export function timeAgo(time: string | null | undefined, now = Date.now()) {
  const [year, month, day, ...clock] = (time ?? '').match(/\d+/g)?.map(Number) ?? []
  if (!day) return ''
  const [hours = 0, minutes = 0, seconds = 0] = clock
  const passed = now - new Date(year, month - 1, day, hours, minutes, seconds).getTime()
  if (passed < 0) return ''
  const unit = units.find(({ length }) => passed >= length)
  return unit ? Math.floor(passed / unit.length) + unit.text : '刚刚'
}
