/*
 * Draws a row that slides left over a delete button. `useSwipe` turns pointer events into an
 * offset and also gets the tap action; the component only translates that offset into position and
 * animation.
 */
import type { ReactNode } from 'react'
import { classNames } from '@/ui/classNames.ts'
import { TapBox } from '@/ui/TapBox.tsx'
import { useSwipe } from './useSwipe.ts'

interface SwipeDeleteRowProps {
  /** Draws a line under the row. */
  border: boolean
  onOpen: () => void
  onDelete: () => void
  children: ReactNode
}

/** A row that opens on a tap and uncovers its delete button when it is swiped to the left. */
export function SwipeDeleteRow({ border, onOpen, onDelete, children }: SwipeDeleteRowProps) {
  const { offset, isDragging, handlers } = useSwipe(onOpen)
  // The button exists only while the offset is negative, so a closed row has nothing hidden to
  // focus. An offset of -30 moves the content 30 px left. While dragging, the transition is off so
  // that the row follows the finger without lag.
  return (
    <div className={classNames('relative overflow-hidden', border && 'border-hair border-b')}>
      {offset < 0 && (
        <button
          type="button"
          className="absolute top-[12px] right-[12px] bottom-[12px] w-[56px] rounded-8 bg-cinnabar font-body text-14 text-on-fill"
          onClick={onDelete}
        >
          删除
        </button>
      )}
      <TapBox
        className={classNames(
          'relative cursor-pointer touch-pan-y select-none bg-paper',
          isDragging && 'active:opacity-100',
        )}
        style={{
          transform: offset < 0 ? `translateX(${offset}px)` : undefined,
          transition: isDragging ? 'none' : 'transform .26s cubic-bezier(.22,.61,.36,1)',
        }}
        {...handlers}
      >
        {children}
      </TapBox>
    </div>
  )
}
