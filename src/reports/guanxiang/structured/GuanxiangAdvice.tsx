import { testIdProps } from '@/ui/testIdProps.ts'
import type { GuanxiangStructuredReport } from '../data/GuanxiangReportData.ts'

const SENTENCE_END = /[。！？；;.!?…]$/

/** A lead that is a sentence of its own needs no colon. */
const separator = (lead: string) => (SENTENCE_END.test(lead) ? ' ' : '：')

export const GuanxiangAdvice = ({ advice }: Pick<GuanxiangStructuredReport, 'advice'>) => (
  <ul
    className="flex flex-col gap-10 rounded-14 border border-gold/22 bg-gold/7 px-16 py-16 text-15 leading-[1.75]"
    {...testIdProps('guanxiang.report.advice')}
  >
    {advice.map(({ lead, text }, index) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: a report's advice keeps its order
      <li key={index} className="flex gap-10" {...testIdProps(`guanxiang.report.advice.item.${index}`)}>
        <span className="mt-[0.75em] size-5 shrink-0 rounded-full bg-cinnabar" />
        <p className="tv-prose min-w-0 flex-1 text-ink-soft">
          <strong className="font-semibold text-ink">{lead}</strong>
          {separator(lead)}
          {text}
        </p>
      </li>
    ))}
  </ul>
)
