import { randomInt } from 'node:crypto'
import UPNG from 'upng-js'
import { codeParts, type CheckCodes } from '../../../src/domain/directCars/checkCodes.ts'
import type { DirectQuote } from '../../../src/domain/directCars/quote.ts'
import type { Agent } from '../../data.ts'
import type { Store } from '../../store.ts'

/* What an insurer asks before it prices a car that comes from another one. The codes stand on the page /demo as well. */

/** Each figure on a grid of 3 by 5, row by row. */
const figures = `
  111101101101111 010110010010111 111001111100111 111001111001111 101101111001001
  111100111001111 111100111101111 111001010010010 111101111101111 111101111001111`
  .trim()
  .split(/\s+/)

/** The code as a picture. */
function draw(code: string) {
  const dot = 10
  const [columns, lines] = [code.length * 4 + 1, 7]
  const pixels = new Uint8Array(columns * lines * dot * dot * 4).fill(255)
  for (let place = 0; place < pixels.length / 4; place++) {
    const column = Math.floor((place % (columns * dot)) / dot) - 1
    const line = Math.floor(place / (columns * dot * dot)) - 1
    const isInside = column >= 0 && column % 4 < 3 && line >= 0 && line < 5
    const isDark = isInside && figures[Number(code[Math.floor(column / 4)])][line * 3 + (column % 4)] === '1'
    if (isDark) pixels.set([40, 60, 120], place * 4)
  }
  return Buffer.from(UPNG.encode([pixels.buffer], columns * dot, lines * dot, 0)).toString('base64')
}

const wanted = { '0801': 'mtplStatus', '0802': 'motorStatus' } as const

/** Gives what is asked, until it is answered: a wrong answer gets another question. */
export function askCodes(demo: Store, agent: Agent, covers: DirectQuote['carRiskInfos'], answers: CheckCodes) {
  const asked = codeParts.filter(({ suffix }) => covers[wanted[suffix]])
  const place = (title: string) => `${title}转保校验码 ${agent.agentCode}`
  const isRight = ({ title, suffix }: (typeof codeParts)[number]) =>
    answers[`renewalAnswer${suffix}`] !== undefined &&
    answers[`renewalAnswer${suffix}`] === demo.codes.get(place(title))
  const areRight = asked.every(isRight)
  asked.forEach(({ title }) => demo.codes.delete(place(title)))
  if (areRight) return

  const questions = asked.map(({ title, suffix }) => {
    const code = String(randomInt(1000, 10_000))
    demo.codes.set(place(title), code)
    return {
      [`renewalFlag${suffix}`]: '1',
      [`querySequenceNo${suffix}`]: `${suffix}${code}`,
      [`renewalQuestion${suffix}`]: draw(code),
    }
  })
  return Object.assign({}, ...questions)
}
