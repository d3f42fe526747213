/*
 * Floats a round button over a report that opens a sheet for noting questions, with a badge for
 * their number and a pill that comes up at the end of the page. The questions and the draft belong
 * to `useFollowups`; this component keeps just whether the sheet is open and passes the rest down
 * as values and callbacks. Noting a question closes the sheet if `jot` reports that the basket
 * grew, so a refused one leaves the reader where they were. The pill's own state follows scrolling
 * and taps, and is joined with the count and the sheet's state at render time.
 */
import { useRef, useState } from 'react'
import { reportSourceFor } from '@/chat/engine/followups/reportSources.ts'
import { usePageScroll, useReachBottom } from '@/pagestack/usePageScroll.ts'
import { classNames } from '@/ui/classNames.ts'
import { Icon } from '@/ui/Icon.tsx'
import { useLastVisible } from '@/ui/layers/useLastVisible.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { aboveBottom } from '../aboveBottom.ts'
import { ReportAskSheet } from './ReportAskSheet.tsx'
import type { ReportRef } from './ReportRef.ts'
import { returnToChat } from './returnToChat.ts'
import { useFollowups } from './useFollowups.ts'

interface ReportAskButtonProps {
  report: ReportRef
  /** Where a report leads that doesn't know its conversation. */
  onNavigateToChat: () => void
  /** Something else needs the place. */
  suppressed?: boolean
  bottomOffset?: number
}

/**
 * Added to the button's own offset, so the pill keeps its distance when a page moves the button:
 * with the default of 96 it stands at 156.
 */
const PILL_RISE = 60

/** Takes notes for the master while the reader goes on, and leads to the chat with them. */
export function ReportAskButton({
  report,
  onNavigateToChat,
  suppressed = false,
  bottomOffset = 96,
}: ReportAskButtonProps) {
  const followups = useFollowups(report)
  const [isOpen, setOpen] = useState(false)
  const recall = useRecallAtBottom()
  // Counts noted questions, not the draft: an unfinished text alone brings up neither badge nor
  // pill.
  const count = followups.basket.length

  // The handover comes before the navigation, so that the quote and the prefilled text are already
  // in the chat store when the chat is shown.
  function goAsk() {
    followups.handOver()
    setOpen(false)
    const source = reportSourceFor(report.artifactId)
    // A known source lets `returnToChat` go back to an open chat page or open the right
    // conversation; without one, the caller decides where to go.
    if (source) returnToChat(source)
    else onNavigateToChat()
  }

  return (
    <>
      <RecallPill
        visible={recall.isRaised && count > 0 && !isOpen && !suppressed}
        count={count}
        bottom={aboveBottom(bottomOffset + PILL_RISE)}
        onTap={() => {
          // The open sheet hides the pill anyway, but unless it is lowered here it would come back
          // as soon as the sheet closes.
          recall.lower()
          setOpen(true)
        }}
      />
      <div
        className={classNames(
          'fixed right-16 z-30 transition-[opacity,visibility] duration-240',
          suppressed && 'invisible opacity-0',
        )}
        style={{ bottom: aboveBottom(bottomOffset) }}
        {...testIdProps('report.ask.fab')}
      >
        <button
          type="button"
          aria-label="问老师"
          className="flex size-48 items-center justify-center rounded-full bg-btn-ink shadow-[inset_0_0_0_1px_rgba(253,249,242,0.38),0_10px_22px_-10px_rgba(40,32,24,0.55)] transition-transform active:scale-95"
          onClick={() => setOpen(true)}
          {...testIdProps('report.ask.fab.toggle')}
        >
          <Icon name="message-circle-question" color="paper-card" size={22} />
        </button>
        {count > 0 && (
          <span
            className="pointer-events-none absolute -top-2 -right-2 flex size-18 items-center justify-center rounded-full bg-cinnabar font-ui text-11 text-paper-card tabular-nums leading-none"
            {...testIdProps('report.ask.fab.badge')}
          >
            {count}
          </span>
        )}
      </div>
      <ReportAskSheet
        visible={isOpen}
        basket={followups.basket}
        draft={followups.draft}
        onDraftChange={followups.write}
        onAddToBasket={() => followups.jot() && setOpen(false)}
        onRemove={followups.remove}
        onGoAsk={goAsk}
        onClose={() => setOpen(false)}
      />
    </>
  )
}

interface RecallPillProps {
  visible: boolean
  count: number
  bottom: string
  onTap: () => void
}

/** Reminds of the questions when the report has been read to its end. */
function RecallPill({ visible, count, bottom, onTap }: RecallPillProps) {
  // The pill stays mounted and fades for 300 ms, so its text uses this value instead of the live
  // count, which may change at the same moment.
  const lastCount = useLastVisible(visible, count)
  return (
    <div
      className={classNames(
        'fixed right-16 z-30 transition-[opacity,visibility] duration-300',
        !visible && 'invisible opacity-0',
      )}
      style={{ bottom }}
    >
      <button
        type="button"
        className="tap-area relative"
        onClick={onTap}
        {...testIdProps('report.ask.recall')}
      >
        <span
          className={classNames(
            'block animate-ask-bob rounded-full bg-btn-ink px-14 py-8 font-body text-13 text-paper-card leading-[1.4] shadow-[0_10px_22px_-10px_rgba(40,32,24,0.55)]',
            !visible && '[animation-play-state:paused]',
          )}
        >
          有 {lastCount} 个问题待问
        </span>
      </button>
    </div>
  )
}

/**
 * With the end reached at 2000, scrolling up to 1850 keeps the pill (150 isn't more than 150),
 * while 1849 lowers it.
 */
const LOWER_AFTER_PX = 150

/** Raised at the end of the page, until the reader goes back up a good way. */
function useRecallAtBottom() {
  const [isRaised, setRaised] = useState(false)
  const scrollTop = useRef(0)
  // Still 0 until the end is first reached, so the difference to any position from 0 up can't pass
  // the limit.
  const bottomAt = useRef(0)
  usePageScroll(top => {
    scrollTop.current = top
    if (bottomAt.current - top > LOWER_AFTER_PX) setRaised(false)
  })
  useReachBottom(() => {
    // Reaching the end brings no position with it, so the one last reported by scrolling is taken.
    bottomAt.current = scrollTop.current
    setRaised(true)
  })
  return { isRaised, lower: () => setRaised(false) }
}
