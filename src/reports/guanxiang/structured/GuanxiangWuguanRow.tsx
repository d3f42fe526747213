/*
 * Shows the facial features side by side, each with its name and a short note.
 */
import { Phrases } from '@/ui/Phrases.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import type { GuanxiangStructuredReport } from '../data/GuanxiangReportData.ts'

/**
 * All features stay in one row without wrapping. `min-w-0` lets the columns shrink below the width
 * of their content, so that a long note can't make its own column wider than the others.
 */
export const GuanxiangWuguanRow = ({ wuguan }: Pick<GuanxiangStructuredReport, 'wuguan'>) => (
  <div className="flex gap-4" {...testIdProps('guanxiang.report.wuguan')}>
    {wuguan.map(({ part, note }, index) => (
      <div
        // biome-ignore lint/suspicious/noArrayIndexKey: a feature may come twice
        key={index}
        className="min-w-0 flex-1 rounded-10 border border-hair-soft bg-paper-card px-4 py-10 text-center"
      >
        <p className="font-brush text-22 text-cinnabar leading-[1.2]">{part}</p>
        <p className="mt-6 text-11 text-ink-soft leading-[1.6] [font-feature-settings:'halt']">
          <Phrases>{note}</Phrases>
        </p>
      </div>
    ))}
  </div>
)
