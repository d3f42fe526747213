/*
 * Draws the cast phase marked 工序一: up to three cards, each with a month and up to three things to
 * avoid in it. Without months a single card shows the first and last day of the window instead.
 * The delays set the order on screen: cards get 0.3, 0.52 and 0.74, their texts 0.8, 1.2 and 1.6,
 * and the closing rule 1.9, so it comes last. That rule shows only when marital is set.
 */
import { shortDayLabel } from '@/shared/isoDate.ts'
import { entriesOf, textsOf } from '@/shared/looseFields.ts'
import type { ZeshiResult } from '@/shared/zeshi/ZeshiResult.ts'
import { startAfter } from '../../kit/startAfter.ts'
import { ZeshiPhaseHeading, ZeshiPhaseRule } from './phaseTexts.tsx'

/**
 * Shared by the month cards and the card with the date window, so both look and enter alike.
 */
const CARD_CLASS = 'zs-card-in rounded-16 border border-hair bg-paper-card text-center'

/** What the months avoid. */
export function ZeshiMonthTabooPhase({ monthTaboo, win, marital }: ZeshiResult) {
  // An empty list here is what brings up the window card. termMonth is the React key, so two
  // months shown together must differ in it.
  const months = entriesOf(monthTaboo).slice(0, 3)
  return (
    <>
      <ZeshiPhaseHeading serial="工 序 一" title="定 年 月" />
      {months.length > 0 ? (
        <div className="flex w-full max-w-336 justify-center gap-10">
          {months.map(({ termMonth, taboo }, place) => (
            <div
              key={termMonth}
              className={`${CARD_CLASS} min-w-0 max-w-120 flex-1 px-6 pt-20 pb-18`}
              style={startAfter(0.3 + 0.22 * place)}
            >
              <p className="font-brush text-26 text-ink leading-[1.3]">{termMonth}</p>
              <div className="mt-12 flex flex-col gap-6 font-body text-12 text-ink-soft leading-[1.5]">
                {textsOf(taboo)
                  .slice(0, 3)
                  .map((text, line) => (
                    <p key={text} className="zs-rise" style={startAfter(0.8 + 0.4 * line)}>
                      {text} · 避
                    </p>
                  ))}
              </div>
            </div>
          ))}
        </div>
      ) : (
        <div className={`${CARD_CLASS} px-32 py-24`} style={startAfter(0.3)}>
          <p className="font-brush text-26 text-ink">定 时 段</p>
          <p className="mt-12 font-ui text-15 text-ink-soft tabular-nums">
            {`${shortDayLabel(win.from)} — ${shortDayLabel(win.to)}`}
          </p>
        </div>
      )}
      {marital && <ZeshiPhaseRule after={1.9}>先 查 大 利 月</ZeshiPhaseRule>}
    </>
  )
}
