/*
 * Draws one conversation as a row: title and last message on the left, a spinner or the time on
 * the right. A tap passes the row's model to `onSwitch`. The long press and the intro button
 * depend on optional callbacks, which is how the panel gives the first to sub rows and the second
 * to the main row. `RowContent` is exported apart from the tappable shell, so the same look can be
 * had without the gestures.
 */
import { type MouseEvent, memo, type ReactNode } from 'react'
import { shallow } from 'zustand/shallow'
import { formatChatTime } from '@/shared/chat/formatChatTime.ts'
import { classNames } from '@/ui/classNames.ts'
import { TapBox } from '@/ui/TapBox.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import type { ConversationRowModel } from '../controller/conversations/conversationRows.ts'
import { type PressedRect, useLongPress } from '../messages/useLongPress.ts'

/** Longer than on a message: here a finger often rests before it scrolls. */
const LONG_PRESS_MS = 480

interface ConversationRowProps {
  /**
   * Compared field by field, so a model built anew with equal fields doesn't draw the row again.
   */
  row: ConversationRowModel
  /**
   * Compared by identity, like the other callbacks: a function that the parent makes anew draws
   * the row again even if its model is the same.
   */
  onSwitch: (row: ConversationRowModel) => void
  onLongPress?: (row: ConversationRowModel, rect: PressedRect) => void
  onMasterIntro?: () => void
}

/** Drawn again only when something in its model changes: the panel is open while an answer streams. */
export const ConversationRow = memo(
  ({ row, onSwitch, onLongPress, onMasterIntro }: ConversationRowProps) => {
    const { conversationId, isMain, isCurrent } = row
    // Without a callback the `&&` passes undefined on, so the hook gets no handler. With one, the
    // closure adds the row's model to the rectangle that the hook reports.
    const longPress = useLongPress(onLongPress && (rect => onLongPress(row, rect)), LONG_PRESS_MS)

    function handleIntro(event: MouseEvent) {
      // The button lies inside the tappable row: without this, the click would bubble up to the
      // `TapBox` and switch the conversation as well.
      event.stopPropagation()
      onMasterIntro?.()
    }

    return (
      <TapBox
        id={`convrow-${conversationId}`}
        aria-current={isCurrent}
        className={classNames(
          'flex cursor-pointer select-none items-center gap-12 rounded-12 px-12 py-10 [-webkit-touch-callout:none]',
          isCurrent ? 'bg-ochre-10' : 'active:bg-ink-warm-06',
        )}
        onClick={() => onSwitch(row)}
        {...longPress}
        {...testIdProps(isMain ? 'chat.convpanel.main' : 'chat.convpanel.sub')}
      >
        <RowContent row={row}>
          {onMasterIntro && (
            <button
              type="button"
              className="tap-area relative shrink-0 cursor-pointer rounded-full border border-hair bg-paper-card px-8 py-2 font-ui text-11 text-ink-soft active:bg-paper-3"
              onClick={handleIntro}
              {...testIdProps('chat.convpanel.master-intro')}
            >
              老师介绍
            </button>
          )}
        </RowContent>
      </TapBox>
    )
  },
  ({ row, ...props }, { row: nextRow, ...nextProps }) => shallow(row, nextRow) && shallow(props, nextProps),
)

interface RowContentProps {
  row: ConversationRowModel
  /** Stands beside the title. */
  children?: ReactNode
}

/**
 * The text column takes the free width and may shrink below its content (`min-w-0`), so a long
 * title or message is cut instead of pushing the state off the row.
 */
export const RowContent = ({ row, children }: RowContentProps) => (
  <>
    <div className="min-w-0 flex-1">
      <div className="flex items-center gap-8">
        <span className={classNames('truncate font-chat text-16 text-ink', row.isCurrent && 'font-semibold')}>
          {row.title}
        </span>
        {children}
      </div>
      {row.lastMessage && (
        <div className="mt-2 truncate font-chat text-13 text-ink-faint">{row.lastMessage}</div>
      )}
    </div>
    <RowState row={row} />
  </>
)

function RowState({ row: { hasActiveRun, lastMessageAt } }: RowContentProps) {
  // The spinner takes the place of the time while a run is active, even if there is a last
  // message.
  if (hasActiveRun) {
    return (
      <span
        className="tv-inline-spinner size-14 shrink-0 animate-spin rounded-full border-2 border-hair border-t-ochre-d"
        {...testIdProps('chat.convpanel.row.spinner')}
      />
    )
  }
  const timeLabel = conversationRowTimeLabel(lastMessageAt)
  return timeLabel ? (
    <span className="shrink-0 font-chat text-12 text-ink-ghost" {...testIdProps('chat.convpanel.row.time')}>
      {timeLabel}
    </span>
  ) : null
}

function conversationRowTimeLabel(lastMessageAt: string | null): string {
  // Null, an empty string and a date that can't be parsed all end as NaN. They give an empty
  // label, for which `RowState` draws nothing, and never reach `formatChatTime`.
  const timeMs = lastMessageAt ? Date.parse(lastMessageAt) : Number.NaN
  return Number.isFinite(timeMs) ? formatChatTime(timeMs) : ''
}
