import { type TrigramInfo, trigramInfo } from './trigramInfo.ts'

/** Lines and their places count from the bottom, 1 to 6. */
export interface HexagramData {
  name: string
  /** Whether each line is whole, and its relation to the asker. */
  yao: readonly { yang: boolean; qin: string }[]
  /** Where the asker stands, where the matter stands, and which line moves. */
  shi: number
  ying: number
  dong: number
  trendText: string
  /** The upper and the lower trigram, each with its element. */
  up: string
  lo: string
  upWx: string
  loWx: string
  /** What the dice showed. */
  shiNum?: number
  dongNum?: number
}

export interface HexagramRowModel {
  pos: number
  circled: string
  posName: string
  yang: boolean
  isDong: boolean
  isShi: boolean
  isYing: boolean
  /** 世 and 应 take the place of the relation. */
  gong: string
}

export interface HexagramBoardModel {
  up: TrigramInfo
  lo: TrigramInfo
  /** From the top line down. */
  rows: HexagramRowModel[]
}

const LINE_POSITION_NAMES = '初二三四五上'
const LINE_ORDINALS = '①②③④⑤⑥'

export const linePositionName = (pos: number) => LINE_POSITION_NAMES.charAt(pos - 1)

/** 初九, 六二 … 上六: nine for a whole line, six for a broken one. */
export function lineName(pos: number, yang: boolean): string {
  const place = linePositionName(pos)
  const number = yang ? '九' : '六'
  return pos === 1 || pos === 6 ? place + number : number + place
}

export function buildHexagramBoard(hexagram: HexagramData): HexagramBoardModel {
  const { up, lo, upWx, loWx, yao } = hexagram
  return {
    up: trigramInfo(up, upWx, lo, true),
    lo: trigramInfo(lo, loWx, up, false),
    rows: yao.map((line, index) => boardRow(line, index + 1, hexagram)).reverse(),
  }
}

function boardRow(
  { yang, qin }: HexagramData['yao'][number],
  pos: number,
  { shi, ying, dong }: HexagramData,
): HexagramRowModel {
  const [isShi, isYing, isDong] = [pos === shi, pos === ying, pos === dong]
  return {
    pos,
    circled: LINE_ORDINALS.charAt(pos - 1),
    posName: lineName(pos, yang),
    yang,
    isDong,
    isShi,
    isYing,
    gong: isShi ? '世' : isYing ? '应' : qin,
  }
}
