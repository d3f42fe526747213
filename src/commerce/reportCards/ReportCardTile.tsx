/*
 * Draws a ticket-shaped tile with an icon stub, a perforation with two notches, free content and
 * an optional end column. One size entry sets the measures and one border choice sets the outline,
 * which the box and the notches share. Passing a click handler turns the box into a button.
 */
import type { ReactNode } from 'react'
import { classNames } from '@/ui/classNames.ts'
import { Icon } from '@/ui/Icon.tsx'
import { isArtIcon } from '@/ui/icons/artIcons.ts'
import type { IconName } from '@/ui/icons/iconName.ts'
import { testIdProps } from '@/ui/testIdProps.ts'

interface ReportCardTileProps {
  icon: IconName
  /** There is none of these cards. */
  muted?: boolean
  /**
   * Has no effect on a muted tile, whose dashed border comes first.
   */
  highlight?: boolean
  size?: 'lg' | 'sm'
  /**
   * Should be inline content such as spans and hold no buttons, since the box itself may be one.
   * The same goes for `trailing`.
   */
  children: ReactNode
  trailing?: ReactNode
  onClick?: () => void
  tid?: string
}

/**
 * `tile` and `stub` are class names, while `icon` is the number given to Icon as its size.
 */
const SIZES = {
  lg: { tile: 'min-h-96 rounded-14', stub: 'w-64', icon: 32 },
  sm: { tile: 'min-h-68 rounded-12', stub: 'w-52', icon: 28 },
}

/** Half a hole, in the colour of the page behind. */
const NOTCH_CLASS = 'absolute -left-6 h-6 w-12 border bg-paper'

/** A card of the user, drawn as a ticket with its stub on the left. */
export function ReportCardTile({
  icon,
  muted = false,
  highlight = false,
  size = 'lg',
  children,
  trailing,
  onClick,
  tid,
}: ReportCardTileProps) {
  const look = SIZES[size]
  const edge = muted ? 'border-dashed border-hair' : highlight ? 'border-cinnabar/55' : 'border-hair'
  // Without a handler it is a plain div, so it takes no focus and isn't announced as something to
  // press.
  const Box = onClick ? 'button' : 'div'
  // The notches are 12 wide and moved 6 to the left, which centres them on the dashed line. Their
  // one-pixel offset lays them over the box's border, so the paper fill breaks the edge there.
  return (
    <Box
      {...(onClick && { type: 'button' as const, onClick })}
      {...(tid && testIdProps(tid))}
      className={classNames(
        'relative flex w-full items-stretch border text-left transition-transform',
        look.tile,
        edge,
        !muted && 'bg-paper-card shadow-paper',
        onClick && 'active:scale-98',
      )}
    >
      <span className={classNames('flex shrink-0 items-center justify-center', look.stub)}>
        <Icon
          name={icon}
          size={look.icon}
          color={muted ? 'ink-ghost' : 'ink-soft'}
          className={classNames(muted && isArtIcon(icon) && 'opacity-40')}
        />
      </span>
      <span className="relative">
        <span className="absolute inset-y-10 border-hair border-l border-dashed" />
        <span className={classNames('-top-px rounded-b-6 border-t-0', NOTCH_CLASS, edge)} />
        <span className={classNames('-bottom-px rounded-t-6 border-b-0', NOTCH_CLASS, edge)} />
      </span>
      <span className="flex min-w-0 flex-1 flex-col justify-center py-10 pl-16">{children}</span>
      {trailing && <span className="flex shrink-0 flex-col items-end justify-center px-16">{trailing}</span>}
    </Box>
  )
}
