/*
 * Shows the health advice from the topics or, failing that, the start of the general health list,
 * and no card when both are empty.
 */
import { trimmedTexts } from '@/shared/trimmedTexts.ts'
import type { MingshuReportBody } from '../data/MingshuReportData.ts'
import { LiteCard } from './LiteCard.tsx'
import { LiteParagraphs } from './LiteParagraphs.tsx'

const SHOWN_HEALTH_LINES = 2

export function LiteHealthCard({ llm }: { llm: MingshuReportBody }) {
  const advice = trimmedTexts(llm.topics?.body?.paras)
  // Only the fallback is cut to two; advice is shown in full.
  const texts = advice.length > 0 ? advice : trimmedTexts(llm.health).slice(0, SHOWN_HEALTH_LINES)
  if (texts.length === 0) return null
  return (
    <LiteCard title="健康">
      <LiteParagraphs texts={texts} />
    </LiteCard>
  )
}
