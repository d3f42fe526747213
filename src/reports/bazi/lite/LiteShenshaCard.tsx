/*
 * Lists the stars counted from the chart and from the report's own lists by pillar, in the order
 * shenshaRarityList gives them, with the plain-language text below. Without stars there is no
 * card, even if that text was written.
 */
import type { BirthChart, MingshuReportBody } from '../data/MingshuReportData.ts'
import { countShensha, shenshaRarityList } from '../stars/rankStars.ts'
import { LiteCard } from './LiteCard.tsx'
import { LiteParagraphs } from './LiteParagraphs.tsx'

export function LiteShenshaCard({ chart, llm }: { chart: BirthChart; llm: MingshuReportBody }) {
  // Each name may come only once in this list, as it serves as the React key; a repeated star
  // shows as ×2.
  const stars = shenshaRarityList(countShensha(chart, llm.shenSha.byPillar))
  if (stars.length === 0) return null
  const words = llm.baihua.shensha.trim()
  return (
    <LiteCard title="神煞">
      <p className="-mt-6 select-none font-body text-12 text-ink-faint">百分比为出现概率，越低越稀有。</p>
      <ul className="mt-12 flex select-none flex-wrap gap-8">
        {stars.map(({ name, count, pctText }) => (
          <li
            key={name}
            className="flex items-baseline gap-6 rounded-full border border-hair-soft bg-paper/60 px-11 py-4 font-body text-14 text-ink leading-normal"
          >
            {name}
            {count > 1 && <span className="text-12 text-report-accent">×{count}</span>}
            {pctText && <span className="font-ui text-11 text-ink-faint tabular-nums">{pctText}</span>}
          </li>
        ))}
      </ul>
      {words && (
        <div className="mt-16">
          <LiteParagraphs texts={[words]} />
        </div>
      )}
    </LiteCard>
  )
}
