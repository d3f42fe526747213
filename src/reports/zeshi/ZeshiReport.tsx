import type { ReactNode } from 'react'
import { dayLabel, shortDayLabel } from '@/shared/isoDate.ts'
import type { ZeshiResult } from '@/shared/zeshi/ZeshiResult.ts'
import { Button } from '@/ui/Button.tsx'
import { Phrases } from '@/ui/Phrases.tsx'
import { CardReport, ReportCard } from '../kit/CardReport.tsx'
import { ZeshiCandidateRow, ZeshiDayRow } from './ZeshiDayRow.tsx'
import { ZeshiSeal } from './ZeshiSeal.tsx'
import { zeshiSceneryBackground } from './zeshiScenery.ts'
import { zeshiBestLine, zeshiSubtitle, zeshiWindowLabel } from './zeshiTexts.ts'

interface ZeshiReportProps {
  rz: ZeshiResult
  narrative: string
  /** The words are being written anew. */
  narrativePending?: boolean
  /** Offered with each day that could say more about the user. */
  onFixBirth?: () => void
  /** Offered where no day fits. */
  onWiden?: () => void
}

const DEFAULT_NARRATIVE = '择时是为了让事情有个从容的开端，也别忘了把现实安排一并照看好。'

/** The days that were found for one matter, with what the master says about them. */
export function ZeshiReport({ rz, narrative, narrativePending, onFixBirth, onWiden }: ZeshiReportProps) {
  const { empty, recs, cand, avoid } = rz
  return (
    <CardReport
      tid="zeshi.report"
      noticeTid="zeshi.ai-notice"
      scenery={zeshiSceneryBackground}
      title="择时报告"
      subtitle={zeshiSubtitle(rz)}
      house="鹤 石 道 馆 · 栖 岩 择 时"
    >
      <ReportCard title="所择之事">
        <Matter rz={rz} />
      </ReportCard>

      <ReportCard title={daysTitle(rz)} extra="依老皇历逐日查对">
        {empty ? (
          <NoDay outside={rz.outside?.line} onWiden={onWiden} />
        ) : (
          <>
            <BestLine line={zeshiBestLine(rz.dali)} />
            <div>
              {recs.map((day, index) => (
                // biome-ignore lint/suspicious/noArrayIndexKey: the days of a result keep their order
                <ZeshiDayRow key={index} day={day} gran={rz.gran} onFixBirth={onFixBirth} />
              ))}
            </div>
            {rz.strict && <p className="mt-16 text-12 text-ink-faint">这类事传统上讲究时辰。</p>}
          </>
        )}
      </ReportCard>

      {cand && (
        <ReportCard title="你问的那天">
          <ZeshiCandidateRow candidate={cand} />
        </ReportCard>
      )}

      {avoid.length > 0 && !empty && (
        <ReportCard title="这几天建议避开">
          <ul className="flex flex-col gap-8 text-13.5 leading-[1.7]">
            {avoid.map(({ date, gz, line }, index) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: the days of a result keep their order
              <li key={index} className="flex gap-12">
                <span className="w-40 shrink-0 text-ink-faint tabular-nums">{shortDayLabel(date)}</span>
                <span className="tv-prose">
                  {gz}日 · {line}
                </span>
              </li>
            ))}
          </ul>
        </ReportCard>
      )}

      <ReportCard title="老师说" extra={narrativePending ? '重写中' : undefined}>
        {narrativePending ? (
          <p className="text-15 text-ink-ghost leading-[1.85]">老师正在重写…</p>
        ) : (
          <div className="flex flex-col gap-10 text-15 leading-[1.85]">
            {(narrative || DEFAULT_NARRATIVE).split(/\n\s*\n/).map((paragraph, index) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: a report's paragraphs keep their order
              <p key={index} className="tv-prose">
                {paragraph}
              </p>
            ))}
          </div>
        )}
      </ReportCard>
    </CardReport>
  )
}

function daysTitle({ empty, gran }: ZeshiResult): string {
  if (empty) return '这一段，缓一缓'
  return gran === 'day' ? '圈出的日子' : '圈出的日子与吉时'
}

function Matter({ rz }: { rz: ZeshiResult }) {
  const { evKey, evWord, generic, genericNote, win, cand } = rz
  const wishedTime = cand?.hourName || cand?.halfName
  return (
    <>
      <dl className="grid grid-cols-[auto_1fr] gap-y-6 text-14 leading-[1.7]">
        <Fact label="事">
          <b>{evKey}</b>
          {evWord && !generic && <span className="text-ink-ghost">（书面对「宜{evWord}」）</span>}
        </Fact>
        <Fact label="窗">
          {zeshiWindowLabel(rz)}（{win.days} 天）
        </Fact>
        {cand && (
          <Fact label="候选">
            {dayLabel(cand.date)}
            {wishedTime && ` ${wishedTime}`}
          </Fact>
        )}
      </dl>
      {(generic || genericNote) && (
        <p className="tv-prose mt-12 rounded-8 border border-hair border-dashed px-12 py-8 text-13 text-ink-soft leading-[1.7]">
          {generic ? '老黄历没这项，按通用吉日看。' : genericNote}
          {generic && genericNote && `（按“${genericNote}”理解）`}
        </p>
      )}
    </>
  )
}

const Fact = ({ label, children }: { label: string; children: ReactNode }) => (
  <>
    <dt className="text-ink-faint">{label}：</dt>
    <dd>{children}</dd>
  </>
)

const BestLine = ({ line }: { line: string | null }) =>
  line && <p className="tv-prose mb-16 text-14 text-ink-soft leading-[1.8]">{line}。</p>

const NoDay = ({ outside, onWiden }: { outside?: string; onWiden?: () => void }) => (
  <div className="flex flex-col items-center gap-14 pt-8 pb-4 text-center text-14 leading-[1.8]">
    <ZeshiSeal level="缓" />
    <p className="text-balance">
      <Phrases>这段时间里，没有特别合适的日子——不硬凑。</Phrases>
    </p>
    {outside && (
      <p className="text-balance text-13 text-ink-soft">
        <Phrases>{outside}</Phrases>
      </p>
    )}
    {onWiden && (
      <Button variant="ritual" className="rounded-btn border border-cinnabar/50" onClick={onWiden}>
        扩大时间窗再看
      </Button>
    )}
  </div>
)
