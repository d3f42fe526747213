/*
 * Draws one entry of the growth feed as a tappable row: a coloured label column on the left, then
 * title, body and an optional meta line. Colours and label come ready-made in the card, so nothing
 * here knows about sources or production lines. The caller decides how much of the body shows,
 * whether a divider follows and what a tap does.
 */
import { truncateCodePoints } from '@/shared/graphemes.ts'
import { classNames } from '@/ui/classNames.ts'
import { TapBox } from '@/ui/TapBox.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import type { GrowthFeedItem } from './growthFeed.ts'

const COMPACT_BODY_LENGTH = 30

interface GrowthItemCardProps {
  card: GrowthFeedItem
  /**
   * Drops the divider below the row, so the list doesn't end in a hairline.
   */
  last: boolean
  /** Only the beginning of the text. */
  compact: boolean
  /**
   * Left out, the row also loses its pointer cursor.
   */
  onClick?: () => void
}

export function GrowthItemCard({ card, last, compact, onClick }: GrowthItemCardProps) {
  const { sourceLabel, bg, fg, title, body, meta } = card
  // The comparison is strict: a body of length 30 stays whole, and one of plain characters with
  // length 31 loses its last one to the ellipsis.
  const isCut = compact && body.length > COMPACT_BODY_LENGTH
  return (
    <TapBox
      className={classNames(
        'flex gap-16 py-14',
        !last && 'border-hair-ink-06 border-b',
        onClick && 'cursor-pointer',
      )}
      onClick={onClick}
      {...testIdProps('home.growth.item')}
    >
      <div
        className="flex w-44 shrink-0 flex-col items-center justify-center gap-4 rounded-8 py-8 font-keben font-semibold text-13 leading-none"
        style={{ background: bg, color: fg }}
      >
        {Array.from(sourceLabel).map((character, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: a label may hold a character twice
          <span key={index}>{character}</span>
        ))}
      </div>
      <div className="flex min-w-0 flex-1 flex-col gap-4">
        <h3 className="font-brush font-semibold text-15 text-ink leading-[1.4]">{title}</h3>
        <p
          className={classNames(
            'tv-prose whitespace-normal font-keben text-13 text-ink-warm-60',
            compact ? 'leading-[1.6]' : 'leading-[1.7]',
          )}
        >
          {isCut ? `${truncateCodePoints(body, COMPACT_BODY_LENGTH)}…` : body}
        </p>
        {meta && <p className="font-ui text-11 text-ink-warm-42 leading-[1.5]">{meta}</p>}
      </div>
    </TapBox>
  )
}
