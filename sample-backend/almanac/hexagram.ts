import type { ElementChar } from '@/shared/charts/chartSymbols.ts'
import type { Trigram } from '@/shared/charts/trigramSymbols.ts'
import { HEXAGRAM_TEXTS } from './hexagramTexts.ts'
import { branchElement, elementStep, mod } from './stems.ts'

export type LineValue = 0 | 1

interface TrigramFacts {
  element: ElementChar
  /** Branches of its lines, bottom first: three as the lower trigram, three as the upper one. */
  branches: readonly number[]
}

export const TRIGRAMS: Record<Trigram, TrigramFacts> = {
  乾: { element: '金', branches: [0, 2, 4, 6, 8, 10] },
  兑: { element: '金', branches: [5, 3, 1, 11, 9, 7] },
  离: { element: '火', branches: [3, 1, 11, 9, 7, 5] },
  震: { element: '木', branches: [0, 2, 4, 6, 8, 10] },
  巽: { element: '木', branches: [1, 11, 9, 7, 5, 3] },
  坎: { element: '水', branches: [2, 4, 6, 8, 10, 0] },
  艮: { element: '土', branches: [4, 6, 8, 10, 0, 2] },
  坤: { element: '土', branches: [7, 5, 3, 1, 11, 9] },
}

/** By the value of the lines, the bottom one counting one. */
const BY_LINES: readonly Trigram[] = ['坤', '震', '坎', '兑', '艮', '离', '巽', '乾']
const RELATIONS = ['兄弟', '子孙', '妻财', '官鬼', '父母']

export const trigramOf = (lines: readonly LineValue[]): Trigram =>
  BY_LINES[(lines[0] ?? 0) + (lines[1] ?? 0) * 2 + (lines[2] ?? 0) * 4] ?? '坤'

/** The element of the palace, from which the six relations of the lines are read. */
function palaceElement(lines: readonly LineValue[]): ElementChar {
  const [isEarthSame, isManSame, isHeavenSame] = [0, 1, 2].map(i => lines[i] === lines[i + 3])
  const upper = trigramOf(lines.slice(3))
  const same = [isEarthSame, isManSame, isHeavenSame].filter(Boolean).length
  if (isEarthSame && isHeavenSame && !isManSame) return TRIGRAMS[trigramOf(lines)].element
  const fromUpper = same === 3 || same === 0 || (same === 1 && isHeavenSame) || (same === 2 && !isEarthSame)
  if (fromUpper) return TRIGRAMS[upper].element
  const opposite = lines.slice(0, 3).map(line => (line ? 0 : 1) as LineValue)
  return TRIGRAMS[trigramOf(opposite)].element
}

export type Hexagram = ReturnType<typeof hexagram>

/**
 * One hexagram from its lines, bottom first. The first die places the asker's line, the second counts
 * from the opposite one to the line that moves.
 */
export function hexagram(lines: readonly LineValue[], shiNum: number, dongNum: number) {
  const [up, lo] = [trigramOf(lines.slice(3)), trigramOf(lines)]
  const [name = '', , image = '', tag = ''] = HEXAGRAM_TEXTS[up + lo] ?? []
  const palace = palaceElement(lines)
  const shi = mod(shiNum - 1, 6) + 1
  const ying = mod(shi + 2, 6) + 1
  return {
    lines: [...lines],
    name,
    judge: tag,
    yao: lines.map((line, place) => {
      const branch = TRIGRAMS[place < 3 ? lo : up].branches[place] ?? 0
      return {
        i: place + 1,
        yang: line === 1,
        qin: RELATIONS[elementStep(palace, branchElement(branch))] ?? '',
      }
    }),
    shi,
    ying,
    dong: mod(ying + dongNum - 2, 6) + 1,
    trend: { tag, text: `${image}大势在一个「${tag}」字：先看清自己站在哪里，再决定往哪里走。` },
    up,
    lo,
    upWx: TRIGRAMS[up].element,
    loWx: TRIGRAMS[lo].element,
    shiNum,
    dongNum,
  }
}

export function changedLines(lines: readonly LineValue[], dong: number): LineValue[] {
  return lines.map((line, place) => (place + 1 === dong ? ((1 - line) as LineValue) : line))
}

export const judgmentOf = ({ up, lo }: Pick<Hexagram, 'up' | 'lo'>) => HEXAGRAM_TEXTS[up + lo]?.[1] ?? ''
