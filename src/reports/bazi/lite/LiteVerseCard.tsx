/*
 * Sets the verse found in prose.jielun line by line over a background picture, and draws nothing
 * when no verse is found.
 */
import { assetUrl, MINGSHU_IMAGE_BASE } from '@/platform/assetUrl.ts'
import { findVerseParagraph, verseLines } from '@/reports/kit/verse.ts'
import type { MingshuReportBody } from '../data/MingshuReportData.ts'
import { LiteCard } from './LiteCard.tsx'

/**
 * A function, so that the address is worked out at each render and not once while the module
 * loads.
 */
const verseBackgroundUrl = () => assetUrl(MINGSHU_IMAGE_BASE, 'verse_bg_wide.jpg')
/**
 * Listed before the picture and so painted over it: solid white down to 55 percent of the height,
 * then fading to half transparent at the bottom.
 */
const VEIL = 'linear-gradient(#fff 55%, rgba(255, 255, 255, 0.5))'

export function LiteVerseCard({ llm }: { llm: MingshuReportBody }) {
  const lines = verseLines(findVerseParagraph(llm.prose.jielun))
  if (lines.length === 0) return null
  return (
    <LiteCard title="诗歇" background={`${VEIL}, url("${verseBackgroundUrl()}") center / cover no-repeat`}>
      <div className="mt-24 mb-56 pl-4 text-center font-brush text-20 text-ink leading-[2.1] tracking-[4px]">
        {lines.map((line, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: a line may come twice
          <p key={index}>{line}</p>
        ))}
      </div>
      <span className="absolute right-18 bottom-18 flex aspect-square select-none items-center whitespace-nowrap rounded-4 bg-report-accent px-3 font-brush text-12 text-white leading-none">
        鹤石
      </span>
    </LiteCard>
  )
}
