/*
 * Draws a centred card with a title, a subline and up to two buttons, driven by its props alone
 * and without state of its own. Each button's label doubles as its switch: a falsy label takes the
 * button away. While a purchase starts, the caller names a slot and a text, and busyIn puts a
 * spinner with that text where the slot's label was. Blocking taps is a separate matter, left to
 * primaryDisabled.
 */
import type { ReactNode } from 'react'
import { Spinner } from '@/pagestack/Spinner.tsx'
import { classNames } from '@/ui/classNames.ts'
import { Phrases } from '@/ui/Phrases.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'

interface QuotaCardProps {
  title: string
  subline: string
  /** Makes the subline a link. */
  onSubline?: () => void
  /**
   * Null, undefined or an empty text leaves the button out, and the badge with it, since the badge
   * is drawn inside.
   */
  primaryLabel?: string | null
  onPrimary: () => void
  /** Disables both ways out. */
  primaryDisabled?: boolean
  primaryBadge?: string | null
  /**
   * As an outlined button it stays in place while busy and only its content changes; as a link,
   * the busy text replaces the button itself, so there is nothing left to tap.
   */
  secondaryLabel?: string | null
  onSecondary: () => void
  /** As an outlined button instead of a link. */
  secondaryAsButton?: boolean
  /** Where a purchase is starting. It disables nothing by itself. */
  busySlot?: 'primary' | 'secondary'
  /**
   * Needed along with busySlot: without it the slot keeps its usual label.
   */
  busyLabel?: string
  testIdPrefix: string
}

/** Says what is used up, and offers up to two ways to get more. */
export function QuotaCard({
  title,
  subline,
  onSubline,
  primaryLabel,
  onPrimary,
  primaryDisabled,
  primaryBadge,
  secondaryLabel,
  onSecondary,
  secondaryAsButton,
  busySlot,
  busyLabel,
  testIdPrefix,
}: QuotaCardProps) {
  // Gives false unless the slot matches and there is a text, so that `busyIn(slot) || label` falls
  // back to the label. With busySlot 'primary', the first button shows the spinner and the second
  // keeps its label.
  const busyIn = (slot: 'primary' | 'secondary') =>
    busySlot === slot &&
    busyLabel !== undefined && (
      <span
        className="inline-flex items-center justify-center gap-8"
        {...testIdProps(`${testIdPrefix}.busy`)}
      >
        <Spinner className={classNames('size-14', slot === 'secondary' && 'text-cinnabar')} />
        {busyLabel}
      </span>
    )
  // Both slots spread this, which is why primaryDisabled blocks the secondary one as well. The
  // type keeps a tap from submitting a form around the card.
  const action = (onTap: () => void) => ({
    type: 'button' as const,
    disabled: primaryDisabled,
    onClick: onTap,
  })

  return (
    <div
      className="rounded-20 border border-hair bg-paper-card px-22 pt-26 pb-22 text-center"
      {...testIdProps(testIdPrefix)}
    >
      <h2 className="font-brush text-22 text-ink" {...testIdProps(`${testIdPrefix}.title`)}>
        {title}
      </h2>
      <Subline onTap={onSubline} testId={`${testIdPrefix}.subline`}>
        {subline}
      </Subline>
      {primaryLabel && (
        <button
          {...action(onPrimary)}
          className="tv-quota-primary tv-button-primary relative mt-20 h-44 w-full rounded-btn font-body text-15 tracking-wide transition-transform active:enabled:scale-97 disabled:opacity-55"
          {...testIdProps(`${testIdPrefix}.primary`)}
        >
          {busyIn('primary') || primaryLabel}
          {primaryBadge && (
            <span
              className="absolute -top-8 right-14 rounded-full bg-cinnabar px-8 py-2 font-ui text-10 text-on-fill leading-[1.4]"
              {...testIdProps(`${testIdPrefix}.badge`)}
            >
              {primaryBadge}
            </span>
          )}
        </button>
      )}
      {secondaryLabel && secondaryAsButton && (
        <button
          {...action(onSecondary)}
          className="mt-11 h-44 w-full rounded-btn border border-hair font-body text-15 text-ink-soft disabled:opacity-55"
          {...testIdProps(`${testIdPrefix}.secondary`)}
        >
          {busyIn('secondary') || secondaryLabel}
        </button>
      )}
      {secondaryLabel && !secondaryAsButton && (
        <div className="tv-quota-alt mt-16 font-body text-13 text-ink-soft tabular-nums">
          {busyIn('secondary') || (
            <button
              {...action(onSecondary)}
              className="tap-area relative underline decoration-hair underline-offset-4 disabled:opacity-55"
              {...testIdProps(`${testIdPrefix}.secondary`)}
            >
              {secondaryLabel}
            </button>
          )}
        </div>
      )}
    </div>
  )
}

interface SublineProps {
  onTap?: () => void
  testId: string
  children: ReactNode
}

/**
 * Without onTap it is a paragraph, with it a real button, which keyboards and screen readers can
 * reach. primaryDisabled isn't passed down, so the subline can still be tapped while the two
 * buttons are blocked.
 */
function Subline({ onTap, testId, children }: SublineProps) {
  const look = 'mt-8 text-balance font-body text-13 leading-[1.7]'
  if (!onTap) {
    return (
      <p className={`${look} text-ink-soft`} {...testIdProps(testId)}>
        <Phrases>{children}</Phrases>
      </p>
    )
  }
  return (
    <button
      type="button"
      className={`${look} text-ink-soft underline decoration-hair underline-offset-4`}
      onClick={onTap}
      {...testIdProps(testId)}
    >
      {children}
    </button>
  )
}
