/*
 * Draws the wealth card: the trimmed pattern text first, then a row for each trade pairing found
 * in the career topic.
 */
import type { MingshuReportBody } from '../data/MingshuReportData.ts'
import { tradePairings } from './careerTrades.ts'
import { LiteCard } from './LiteCard.tsx'
import { LitePairingHeader, LiteTradeRow } from './LitePairing.tsx'
import { LiteParagraphs } from './LiteParagraphs.tsx'

export function LiteWealthCard({ llm }: { llm: MingshuReportBody }) {
  const pattern = llm.baihua.geju.trim()
  // The text decides alone: with a blank pattern there is no card, even where trades exist.
  if (!pattern) return null
  const trades = tradePairings(llm.topics?.career)
  return (
    <LiteCard title="财富">
      <LiteParagraphs texts={[pattern]} />
      {trades.length > 0 && <LitePairingHeader label="宜业" />}
      {trades.map((trade, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the same elements may come twice
        <LiteTradeRow key={index} {...trade} />
      ))}
    </LiteCard>
  )
}
