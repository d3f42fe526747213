/*
 * Shows the cashier as a bottom sheet whose content follows the stage given by the page. User
 * actions go back through callbacks: retrying and paying are passed on at once, while whatever
 * closes the sheet goes through leave, which slides it out first and then runs the callback. Three
 * hooks support this: one for the delayed exit, one that keeps the height from shrinking, and one
 * that reports a payment stuck in a running stage. The sheet never changes the stage itself.
 */
import { type RefObject, useEffect, useLayoutEffect, useRef, useState } from 'react'
import { afterTimeInFront } from '@/pagestack/appEvents.ts'
import { clock } from '@/shared/clock.ts'
import { classNames } from '@/ui/classNames.ts'
import { BottomSheet } from '@/ui/layers/BottomSheet.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { CashierMethod, type CashierMethodProps } from './CashierMethod.tsx'
import { type CashierAction, CashierResult } from './CashierResult.tsx'
import { type CashierStage, isCashierWaitingStage } from './cashierStage.ts'
import { CASHIER_TEXTS, cashierStageTitle } from './cashierTexts.ts'
import './paymentSheet.css'

/** The sheet leaves before the page hears of it. */
const CASHIER_EXIT_MS = 280
/**
 * Applies to the waiting stage alone. With the 10 seconds of confirming after it, a silent payment
 * holds the user for 30 seconds in front of the app.
 */
const PAYMENT_WAITING_STALL_TIMEOUT_MS = 20_000
export const PAYMENT_STALL_TIMEOUT_MS = 10_000
const CASHIER_SUCCESS_COLOR = '#4a9a5e'

interface PaymentSheetProps extends CashierMethodProps {
  stage: CashierStage
  /**
   * An empty list of actions gets a single done button instead. The neutral tone changes only the
   * colour of the icon.
   */
  success: { note: string; desc?: string; tone?: 'neutral'; actions: readonly CashierAction[] }
  /** The user wants to pay again. */
  onRetry(): void
  onClose(): void
  /**
   * Falls back to onClose. It serves the close button, the mask and the default done button of the
   * success stage.
   */
  onSuccessDismiss?(): void
  /** Nothing happened for longer than usual: answer with the next stage, so that the user gets away. */
  onStalled?(): void
}

/**
 * The one cashier of the app. It knows nothing of payments: the page owns the stage, and moves it.
 * While a payment runs the sheet can't be closed.
 */
export function PaymentSheet(props: PaymentSheetProps) {
  const { stage, onClose, onSuccessDismiss = onClose, onStalled } = props
  const { isLeaving, leave } = useExit(stage)
  const content = useRef<HTMLDivElement>(null)
  const minHeight = useSteadyHeight(content)
  useStallReports(stage, onStalled)
  const isBusy = isCashierWaitingStage(stage)
  // Leaving a success must call its own handler, not onClose, so the page can tell the two apart.
  const dismiss = () => leave(stage === 'success' ? onSuccessDismiss : onClose)

  // While a payment runs, the sheet gets no onClose and the close button is disabled, so both ways
  // are shut together.
  return (
    <BottomSheet
      visible={!isLeaving}
      onClose={isBusy ? undefined : dismiss}
      layerClassName="z-100!"
      testIdPrefix="payment-sheet"
      className="px-20 pb-[calc(20px+env(safe-area-inset-bottom,0px))]"
    >
      <div ref={content} className="flex min-h-280 select-none flex-col" style={{ minHeight }}>
        <div className="mx-auto mt-8 h-4 w-36 shrink-0 rounded-full bg-hair" />
        <header className="relative flex h-48 shrink-0 items-center justify-center">
          <h2 className="font-body text-16 text-ink">{cashierStageTitle(stage)}</h2>
          <button
            type="button"
            aria-label="关闭"
            disabled={isBusy}
            onClick={dismiss}
            className={classNames(
              'tap-area absolute right-0 size-24 text-14 text-ink-faint',
              isBusy && 'opacity-25',
            )}
            {...testIdProps('payment-sheet.close')}
          >
            ✕
          </button>
        </header>
        <div className="flex flex-1 flex-col" {...testIdProps(`payment-sheet.${stage}`)}>
          <StageContent {...props} leave={leave} />
        </div>
      </div>
    </BottomSheet>
  )
}

/** The action runs once, after the sheet has left. It comes back only for another stage. */
function useExit(stage: CashierStage) {
  // Remembers which stage was left instead of a plain flag. When the page moves to another stage
  // the comparison below turns false and the sheet shows again, without a reset.
  const [leftStage, setLeftStage] = useState<CashierStage | null>(null)
  // Holds the cancel function of the running exit timer, and doubles as the sign that an exit is
  // under way.
  const cancel = useRef<(() => void) | null>(null)
  // On unmount the pending exit is cancelled, so its action doesn't run for a sheet that is gone.
  useEffect(() => () => cancel.current?.(), [])

  function leave(action: () => void) {
    // A second press during the 280 ms is dropped, and the first action stands.
    if (cancel.current) return
    setLeftStage(stage)
    cancel.current = clock.after(CASHIER_EXIT_MS, () => {
      // Cleared before the action runs, so that a later exit isn't refused.
      cancel.current = null
      action()
    })
  }
  // Once the action has run, the sheet stays hidden for as long as the stage is the same.
  return { isLeaving: stage === leftStage, leave }
}

/** From stage to stage the sheet may grow, but never jumps down under the user's finger. */
function useSteadyHeight(content: RefObject<HTMLElement | null>) {
  const [height, setHeight] = useState<number>()
  // Without a dependency list this runs after each render of the sheet. It settles because the
  // state is set only for a greater height: 320, then 410, then 350 leaves 410 as the minimum.
  useLayoutEffect(() => {
    const current = content.current?.offsetHeight ?? 0
    if (current > (height ?? 0)) setHeight(current)
  })
  return height
}

/** Who pays in WeChat isn't stuck: only time in front of the sheet counts. */
function useStallReports(stage: CashierStage, onStalled?: () => void) {
  // Keeps the newest callback in reach of a running timer. Were the callback a dependency of the
  // timer effect, a page passing a new function on each render would start the count over each
  // time.
  const latest = useRef(onStalled)
  useEffect(() => {
    latest.current = onStalled
  })
  // Only whether a callback exists matters for starting the timer, not which one it is.
  const isWatched = isCashierWaitingStage(stage) && onStalled !== undefined
  useEffect(() => {
    if (!isWatched) return
    const ms = stage === 'waiting' ? PAYMENT_WAITING_STALL_TIMEOUT_MS : PAYMENT_STALL_TIMEOUT_MS
    // The returned function serves as the effect's cleanup, so a change of stage ends the old
    // count. Going from waiting to confirming starts a fresh one with the shorter limit.
    return afterTimeInFront(ms, () => latest.current?.())
  }, [stage, isWatched])
}

interface StageContentProps extends PaymentSheetProps {
  leave(action: () => void): void
}

function StageContent({ leave, ...props }: StageContentProps) {
  const { stage, success, payload, onRetry, onClose, onSuccessDismiss = onClose } = props
  // Spread into the buttons that put things off, giving each a press that closes the sheet with
  // onClose.
  const later = { onPress: () => leave(onClose) }

  switch (stage) {
    case 'method':
      return <CashierMethod {...props} />
    case 'waiting':
      return <CashierSpinner tone="cinnabar" title={payload.waitingText} hint={CASHIER_TEXTS.waitingHint} />
    case 'confirming':
      return (
        <CashierSpinner tone="dai" title={CASHIER_TEXTS.confirmingText} hint={CASHIER_TEXTS.confirmingHint} />
      )
    case 'success': {
      // What remains in texts is the note and the optional description, passed on as they are.
      const { tone, actions, ...texts } = success
      const done = { label: CASHIER_TEXTS.successDone, primary: true, onPress: onSuccessDismiss }
      return (
        <CashierResult
          {...texts}
          iconBackground={tone === 'neutral' ? 'var(--dai)' : CASHIER_SUCCESS_COLOR}
          glyph="✓"
          iconTestId="payment-sheet.success-icon"
          title={CASHIER_TEXTS.successTitle}
          actions={(actions.length > 0 ? actions : [done]).map(action => ({
            ...action,
            // Wraps the page's actions and the default one alike: the sheet leaves first, and the
            // action follows after the exit.
            onPress: () => leave(action.onPress),
          }))}
        />
      )
    }
    // The retry is passed bare, without leave, since the sheet has to stay for the next attempt.
    // Only the second button closes it.
    case 'cancelled':
      return (
        <CashierResult
          iconBackground="var(--ink-ghost)"
          glyph="!"
          iconTestId="payment-sheet.cancelled-icon"
          title={CASHIER_TEXTS.cancelledTitle}
          note={CASHIER_TEXTS.cancelledLine}
          desc={CASHIER_TEXTS.cancelledHint}
          actions={[
            { label: CASHIER_TEXTS.cancelledRetry, primary: true, onPress: onRetry },
            { label: CASHIER_TEXTS.cancelledDismiss, ...later },
          ]}
        />
      )
    case 'fail':
      return (
        <CashierResult
          iconBackground="var(--cinnabar)"
          glyph="!"
          iconTestId="payment-sheet.fail-icon"
          title={CASHIER_TEXTS.failTitle}
          note={CASHIER_TEXTS.failLine}
          actions={[
            { label: CASHIER_TEXTS.failRetry, primary: true, onPress: onRetry },
            { label: CASHIER_TEXTS.failDismiss, ...later },
          ]}
        />
      )
    // Offers no retry, only an acknowledgement: the payment may still succeed, and paying again
    // could charge twice.
    case 'manual':
      return (
        <CashierResult
          iconBackground="var(--ink-ghost)"
          glyph="⋯"
          iconTestId="payment-sheet.manual-icon"
          title={CASHIER_TEXTS.manualTitle}
          note={CASHIER_TEXTS.manualLine}
          desc={CASHIER_TEXTS.manualHint}
          actions={[{ label: CASHIER_TEXTS.manualAck, primary: true, ...later }]}
        />
      )
  }
}

interface CashierSpinnerProps {
  tone: 'cinnabar' | 'dai'
  title: string
  hint: string
}

/**
 * The ring is pale but for its coloured top edge, which makes the turning visible. Line breaks in
 * the hint are kept.
 */
const CashierSpinner = ({ tone, title, hint }: CashierSpinnerProps) => (
  <div className="flex flex-1 flex-col items-center justify-center pb-24 text-center">
    <span
      className={classNames(
        'tv-cashier-spinner size-44 rounded-full border-3 border-hair',
        tone === 'dai' ? 'border-t-dai' : 'border-t-cinnabar',
      )}
    />
    <h3 className="mt-20 font-body text-17 text-ink">{title}</h3>
    <p className="mt-8 whitespace-pre-line font-body text-13 text-ink-soft leading-relaxed">{hint}</p>
  </div>
)
