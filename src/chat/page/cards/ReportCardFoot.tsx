/*
 * Draws the line at the bottom of a report card that invites a tap, to unlock the report or to
 * view it. It has no click handler of its own, so the tap has to be caught by whatever surrounds
 * it.
 */
import { reportNounForKind } from '@/chat/engine/cards/deliverables.ts'
import { classNames } from '@/ui/classNames.ts'
import { chromeTones } from '@/ui/frame/chromeTones.ts'
import { Icon } from '@/ui/Icon.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { designPx } from '@/ui/tokens/designPx.ts'

interface ReportCardFootProps {
  /** The report that a tap on the card opens. */
  kind: string
  locked?: boolean
  isUnlocking?: boolean
  /** In design pixels, like `paddingTop`. */
  marginTop?: number
  /**
   * Both distances apply only together with the divider. With `divider` false no style is set, and
   * values passed for them have no effect.
   */
  paddingTop?: number
  divider?: boolean
}

export function ReportCardFoot({
  kind,
  locked = false,
  isUnlocking = false,
  marginTop = 13,
  paddingTop = 11,
  divider = true,
}: ReportCardFootProps) {
  // The noun serves only as a test of whether this kind has a report; the text below is the same
  // for every kind that passes.
  if (!reportNounForKind(kind)) return null
  return (
    <div
      className={classNames(
        'tv-rpt-card-foot flex items-center justify-center gap-6 font-chat text-13 text-ink-soft',
        divider && 'border-hair border-t',
      )}
      style={divider ? { marginTop: designPx(marginTop), paddingTop: designPx(paddingTop) } : undefined}
      {...testIdProps(`chat.report-card-foot.${kind}`)}
    >
      <Icon name={locked ? 'lock-closed' : 'check'} size={13} color={chromeTones.accentInline} />
      <span>
        点击
        <span className={classNames('text-ochre', isUnlocking && 'animate-ink-pulse')}>
          {locked ? '解锁' : '查看'}
        </span>
        完整报告
      </span>
      <span className="text-ink-ghost">›</span>
    </div>
  )
}
