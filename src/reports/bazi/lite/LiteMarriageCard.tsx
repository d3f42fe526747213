/*
 * Shows the paragraphs on marriage with rows of suiting and unsuiting matches below. The
 * paragraphs decide whether there is a card at all: matches alone don't bring it up.
 */
import { trimmedTexts } from '@/shared/trimmedTexts.ts'
import type { MingshuReportBody } from '../data/MingshuReportData.ts'
import { LiteCard } from './LiteCard.tsx'
import { LitePairingHeader, LitePairingRow } from './LitePairing.tsx'
import { LiteParagraphs } from './LiteParagraphs.tsx'

const SUITING = 'border-transparent bg-[rgba(63,122,78,0.09)] text-[#4c6d5a]'
const UNSUITING = 'border-transparent bg-[rgba(180,84,63,0.09)] text-[#b4703f]'

export function LiteMarriageCard({ llm }: { llm: MingshuReportBody }) {
  // Without topics, or without a marriage part in them, the empty object lets both names come out
  // undefined where destructuring would otherwise throw.
  const { paras, heHun } = llm.topics?.marriage ?? {}
  const texts = trimmedTexts(paras)
  if (texts.length === 0) return null
  const yi = trimmedTexts(heHun?.yi)
  const ji = trimmedTexts(heHun?.ji)
  return (
    <LiteCard title="婚姻">
      <LiteParagraphs texts={texts} />
      {yi.length + ji.length > 0 && <LitePairingHeader label="合婚" />}
      {yi.length > 0 && <LitePairingRow badge="宜配" badgeClass={SUITING} words={yi} />}
      {ji.length > 0 && <LitePairingRow badge="忌配" badgeClass={UNSUITING} words={ji} />}
    </LiteCard>
  )
}
