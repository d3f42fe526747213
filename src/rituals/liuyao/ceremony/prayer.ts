import type { CoinSide } from '../../kit/throwing/CoinFace.tsx'

interface PrayerLine {
  t: string
  /** The side of the coin that the line speaks of. */
  coin?: CoinSide
}

export const PRAYER_LINES: readonly PrayerLine[] = [
  { t: '此面为阳。', coin: 'yang' },
  { t: '此面为阴。', coin: 'yin' },
  { t: '一阴一阳，物法万象。' },
  { t: '衍化万物，更替万德。' },
  { t: '弟子诚心以求，望上苍给弟子明示。' },
]
