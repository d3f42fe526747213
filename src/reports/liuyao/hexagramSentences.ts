/*
 * Writes the sentences on when and how the hexagram was cast and where 世, 应 and the moving line
 * stand. Places count from 1, so each lookup in yao subtracts one.
 */
import { EARTHLY_BRANCHES } from '@/shared/charts/chartSymbols.ts'
import { parseTime } from '@/shared/dateTexts.ts'
import { pad2 } from '@/shared/values.ts'
import { type HexagramData, lineName, linePositionName } from './hexagramLines.ts'

const IDEOGRAPHIC_SPACE = '\u3000'

/** The local time with its double hour, of which 子 begins at 23:00; "" for a time that isn't one. */
export function divinationTimeText(isoTime: string): string {
  const time = parseTime(isoTime)
  if (!time) return ''
  const date = [String(time.getFullYear()).padStart(4, '0'), pad2(time.getMonth() + 1), pad2(time.getDate())]
  const clockTime = [time.getHours(), time.getMinutes(), time.getSeconds()].map(pad2)
  // Hour 22 gives 23 / 2, floored to 11, the last branch. Hour 23 wraps to 0; without the
  // remainder it would give 12, past the end.
  const branch = EARTHLY_BRANCHES[Math.floor(((time.getHours() + 1) % 24) / 2)]
  return [date.join('-'), clockTime.join(':'), '·', `${branch}时`].join(IDEOGRAPHIC_SPACE)
}

export function castMethodText({ shiNum, dongNum }: HexagramData): string {
  const hasDice = shiNum !== undefined && dongNum !== undefined
  const dice = hasDice ? `、掷骰安世（得 ${shiNum}）、定动（得 ${dongNum}，自应起数）` : ''
  return `两钱六掷、自下而上成卦${dice}。`
}

export function shiYingText({ shi, ying, yao }: HexagramData): string {
  // A missing line or an empty relation joins as nothing.
  const other = yao[ying - 1]?.qin
  return [
    `世居第 ${linePositionName(shi)} 爻——是为「自己」；应居第 ${linePositionName(ying)} 爻`,
    other && `，正临「${other}」宫`,
    '——即所问之人事。世应相照，正见你与这桩事之间的远近。',
  ].join('')
}

export function movingLineSentence({ dong, yao }: HexagramData): string {
  // The defaults keep a dong of 0, which has no entry in yao, from throwing.
  const { yang = false, qin = '' } = yao[dong - 1] ?? {}
  return `动在第 ${linePositionName(dong)} 爻 · ${lineName(dong, yang)}${qin && `，临「${qin}」宫`}。`
}
