/*
 * Heads the report with its title and, between double rules, the person's name and birth line.
 * Each of the two lines is left out when its text is empty.
 */
import { birthLine } from '../data/birthLine.ts'
import type { BirthChart } from '../data/MingshuReportData.ts'

const GENDER_TITLES = { male: '乾造(男命)', female: '坤造(女命)' }

/** Whose book it is. */
export function ProReportCover({ chart, subjectName }: { chart: BirthChart; subjectName: string }) {
  // Empty parts are dropped before joining, so no separator is left dangling: 命主 with male gives
  // 命主 · 乾造(男命), and without a gender just 命主.
  const name = [subjectName, chart.gender && GENDER_TITLES[chart.gender]].filter(Boolean).join(' · ')
  const birth = birthLine(chart, { separator: ' ｜ ', labelGap: ' ' })
  return (
    <header className="pt-16 text-center">
      <h1 className="font-brush text-32 leading-[1.3] tracking-[0.08em] [text-indent:0.08em]">
        栖岩生辰报告
      </h1>
      <p className="mt-8 font-brush text-13 text-ink-soft">栖 岩 流 派</p>
      <div className="mt-28 border-hair border-y-4 border-double py-16">
        {name && (
          <p className="text-balance text-16 text-cinnabar leading-normal [overflow-wrap:anywhere]">{name}</p>
        )}
        {birth && <p className="mt-6 text-balance text-12 text-ink-soft leading-[1.7] break-keep">{birth}</p>}
      </div>
    </header>
  )
}
