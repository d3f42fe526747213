export const TRIGRAM_SYMBOLS = {
  乾: '☰',
  兑: '☱',
  离: '☲',
  震: '☳',
  巽: '☴',
  坎: '☵',
  艮: '☶',
  坤: '☷',
} as const
export type Trigram = keyof typeof TRIGRAM_SYMBOLS

/** What each trigram stands for in nature. */
export const TRIGRAM_NATURE: Readonly<Record<Trigram, string>> = {
  乾: '天',
  兑: '泽',
  离: '火',
  震: '雷',
  巽: '风',
  坎: '水',
  艮: '山',
  坤: '地',
}

/** 乾天, 兑泽 … */
export const trigramWithNature = (trigram: Trigram) => trigram + TRIGRAM_NATURE[trigram]

/** Of several trigrams in a text the first of the table counts. */
export function findTrigram(text?: string | null): Trigram | null {
  const trigrams = Object.keys(TRIGRAM_SYMBOLS) as Trigram[]
  return trigrams.find(trigram => text?.includes(trigram)) ?? null
}
