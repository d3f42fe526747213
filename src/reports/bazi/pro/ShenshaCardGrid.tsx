import type { MingshuReportBody } from '../data/MingshuReportData.ts'
import { ProParagraphs } from './ProParagraphs.tsx'

/** What the chart's stars mean. */
export const ShenshaCardGrid = ({ report: { shenSha } }: { report: MingshuReportBody }) => (
  <>
    <dl className="flex flex-wrap gap-10">
      {shenSha.cards.map(({ name, meaning }, index) => (
        <div
          // biome-ignore lint/suspicious/noArrayIndexKey: a star may come twice
          key={index}
          className="min-w-[44%] flex-1 rounded-8 border border-hair-soft bg-paper-bright px-13 pt-11 pb-12"
        >
          <dt className="select-none text-16 text-cinnabar-d">{name}</dt>
          <dd className="tv-prose mt-4 text-left text-13 text-ink-soft leading-[1.7]">{meaning}</dd>
        </div>
      ))}
    </dl>
    {shenSha.summary && <ProParagraphs arr={[shenSha.summary]} />}
  </>
)
