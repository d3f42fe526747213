/*
 * Works in two steps: `castRecord` builds the primary and the changed hexagram from a cast, and
 * `hexagramReading` puts its result into words. The moving line, counted from 1, links them: it
 * decides the change and selects the phrases.
 */
import { changedLines, type Hexagram, hexagram, judgmentOf, type LineValue } from '../almanac/hexagram.ts'

export interface Cast {
  question: string
  lines: readonly LineValue[]
  shiNum: number
  dongNum: number
}

/**
 * Runs from the first line to the top one; PLACE_WORDS follows the same order, and both are read
 * at `dong - 1`.
 */
const PLACES = ['初', '二', '三', '四', '五', '上']
const PLACE_WORDS = [
  '事情才露头，先看清脚下',
  '已有人看见你，稳住分寸',
  '到了坎上，慢一步反而快',
  '离主事的人近了，话要说在点上',
  '正当其位，可以拿主意',
  '走到了头，该收的收',
]

const lineName = ({ dong, lines }: Hexagram) => {
  const number = lines[dong - 1] === 1 ? '九' : '六'
  const place = PLACES[dong - 1] ?? ''
  return dong === 1 || dong === 6 ? place + number : number + place
}

/** The cast as the report keeps it: both hexagrams with their classical texts. */
export function castRecord({ question, lines, shiNum, dongNum }: Cast) {
  const primary = hexagram(lines, shiNum, dongNum)
  // Needs `primary` first, because its `dong` says which line turns.
  const changed = hexagram(changedLines(lines, primary.dong), shiNum, dongNum)
  const movingLineText = `${lineName(primary)}：${PLACE_WORDS[primary.dong - 1]}。`
  return {
    question,
    primary,
    changed,
    primaryText: { judgment: `${primary.name}：${judgmentOf(primary)}`, movingLineText },
    changedText: { judgment: `${changed.name}：${judgmentOf(changed)}` },
  }
}

export function hexagramReading({ question, primary, changed }: ReturnType<typeof castRecord>) {
  // Strips closing marks before the question is quoted: 能成吗？？ becomes 能成吗.
  const asked = question.replace(/[？?。！!]+$/, '')
  const other = primary.yao[primary.ying - 1]?.qin ?? ''
  return {
    jieGua: [
      `你问「${asked}」，得${primary.name}。${primary.trend.text}`,
      `应爻落在「${other}」，说的是外头的人与事。对方并非没有意思，只是各有各的难处，话要先替他想一步再说。`,
      `动爻化出${changed.name}，事情会往「${changed.trend.tag}」的方向走。眼下的不舒服，是转弯时的那一下颠簸。`,
    ],
    heGuan: `可以做，但要按「${primary.trend.tag}」的步子做：先稳住一处，再迈下一步。`,
    jingwenQiyan: {
      judgment: '先人这句话，讲的是时候未到就养着，时候到了别犹豫。',
      movingLine: `动在${PLACES[primary.dong - 1]}位，${PLACE_WORDS[primary.dong - 1]}。`,
    },
    daTiConditional: '若这半个月里对方先来找你，就顺势答应；若迟迟没有动静，先把自己手里的事做好，别追。',
  }
}
