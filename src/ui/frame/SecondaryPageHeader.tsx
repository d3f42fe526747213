/*
 * Draws the header of a secondary page: a back button on the left, a centred title and optional
 * content on the right. The title is taken out of the row and positioned against the header, so
 * the widths at the two sides don't push it off centre. It ignores taps, which leaves those to the
 * controls.
 */
import type { ReactNode } from 'react'
import { classNames } from '../classNames.ts'
import { BasicIcon } from '../icons/BasicIcon.tsx'
import { testIdProps } from '../testIdProps.ts'
import { navBarMetrics } from '../tokens/navBarMetrics.ts'

interface SecondaryPageHeaderProps {
  title: ReactNode
  /**
   * Without it there is no button, only an empty space of `actionRailWidthPx`.
   */
  onBack?: () => void
  /**
   * Should stay within the 56 px that the title leaves free on each side, since the title doesn't
   * make way for it.
   */
  right?: ReactNode
  /** Takes the place of the padding that clears the status bar. */
  paddingTop?: number
  titleClassName?: string
  headerTestId?: string
  titleTestId?: string
}

/**
 * `ChatTopBar` reads its control size, title size and bottom padding from the same metrics, so a
 * change there moves both bars.
 */
const { controlSizePx, actionRailWidthPx, backHitPx, backOffsetPx, titleFontSizePx, paddingBottomPx } =
  navBarMetrics

/**
 * A `paddingTop` of 0 counts as given: only undefined brings back the class that clears the status
 * bar.
 */
export function SecondaryPageHeader({
  title,
  onBack,
  right,
  paddingTop,
  titleClassName = '',
  headerTestId,
  titleTestId,
}: SecondaryPageHeaderProps) {
  // The title hangs from the bottom, half a control above the padding, and `translate-y-1/2` then
  // lowers it by half its own height. That puts its middle level with the middle of the controls,
  // however much padding the top has.
  return (
    <header
      {...(headerTestId && testIdProps(headerTestId))}
      className={classNames(
        'tv-secondary-page-header relative z-10 flex items-center gap-[10px] border-hair border-b px-[14px]',
        paddingTop === undefined && 'safe-pt-chat',
      )}
      style={{ paddingTop, paddingBottom: paddingBottomPx }}
    >
      <h1
        {...(titleTestId && testIdProps(titleTestId))}
        className={classNames(
          'tv-secondary-page-header-title pointer-events-none absolute inset-x-[56px] translate-y-1/2 truncate text-center font-brush text-ink',
          titleClassName,
        )}
        style={{ bottom: paddingBottomPx + controlSizePx / 2, fontSize: titleFontSizePx }}
      >
        {title}
      </h1>
      <div
        className="flex shrink-0 items-center"
        style={{ height: controlSizePx, width: onBack ? undefined : actionRailWidthPx }}
      >
        {onBack && (
          <button
            type="button"
            aria-label="返回"
            className="tv-secondary-page-header-back tap-area relative flex items-center justify-center"
            style={{ width: backHitPx, height: backHitPx, marginLeft: backOffsetPx }}
            onClick={() => onBack()}
          >
            <BasicIcon
              name="chevron-left"
              size={navBarMetrics.backIconPx}
              strokeWidth={navBarMetrics.backIconStroke}
            />
          </button>
        )}
      </div>
      {right && (
        <div className="relative ml-auto flex items-center" style={{ minHeight: controlSizePx }}>
          {right}
        </div>
      )}
    </header>
  )
}
