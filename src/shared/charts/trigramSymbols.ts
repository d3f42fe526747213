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
