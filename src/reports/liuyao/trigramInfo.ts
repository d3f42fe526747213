import { isOneOf } from '@/shared/values.ts'

export interface TrigramInfo {
  name: string
  /** Its element as the server sent it. */
  wx: string
  /** "" for a name outside the eight. */
  yinYang: '阳' | '阴' | ''
  /** Its number in the order of Early Heaven. */
  xs: number | null
}

const TRIGRAM_FACTS: Readonly<Record<string, Pick<TrigramInfo, 'yinYang' | 'xs'>>> = {
  乾: { yinYang: '阳', xs: 9 },
  兑: { yinYang: '阴', xs: 4 },
  震: { yinYang: '阳', xs: 3 },
  巽: { yinYang: '阴', xs: 8 },
  艮: { yinYang: '阳', xs: 5 },
  坤: { yinYang: '阴', xs: 10 },
}

/** 坎 and 离 take the polarity that their partner leaves them, and their number with it. */
const CHANGING_NUMBERS = { 坎: { 阳: 1, 阴: 6 }, 离: { 阳: 7, 阴: 2 } } as const
const isChanging = (name: string) => isOneOf(Object.keys(CHANGING_NUMBERS), name)

export function trigramInfo(name: string, wx: string, other: string, upper: boolean): TrigramInfo {
  if (name !== '坎' && name !== '离') {
    return { name, wx, ...(TRIGRAM_FACTS[name] ?? { yinYang: '', xs: null }) }
  }
  const isYang = isChanging(other) ? upper : TRIGRAM_FACTS[other]?.yinYang !== '阳'
  const yinYang = isYang ? '阳' : '阴'
  return { name, wx, yinYang, xs: CHANGING_NUMBERS[name][yinYang] }
}
