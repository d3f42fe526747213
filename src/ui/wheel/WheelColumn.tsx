/*
 * Renders a scrollable list of rows as a slider and leaves its movement to a motion object that
 * lives as long as the column. Touch, mouse, scrolling, clicks and arrow keys end as calls on that
 * object, which reports a pick through onPick. Props reach it through the layout effect, which
 * passes on the items and the index after each render. As the motion outlives single renders, its
 * callbacks read the newest props from a ref.
 */
import { type KeyboardEvent, useEffect, useLayoutEffect, useReducer, useRef, useState } from 'react'
import { clock } from '@/shared/clock.ts'
import { classNames } from '../classNames.ts'
import { testIdProps } from '../testIdProps.ts'
import { createWheelMotion } from './createWheelMotion.ts'
import { createWheelSurface } from './createWheelSurface.ts'
import { followMouse, followTouch } from './followGesture.ts'
import {
  DEFAULT_WHEEL_CONFIG,
  type WheelColumnConfig,
  wheelColumnHeight,
  wheelSpacerHeight,
} from './wheelGeometry.ts'

const EDGE_FADE = 'linear-gradient(180deg, transparent, #000 26%, #000 74%, transparent)'

const COLUMN_CLASS = classNames(
  'relative z-1 min-w-0 flex-1 touch-pan-y select-none overflow-x-hidden overflow-y-auto overscroll-contain',
  'snap-y snap-mandatory [overflow-anchor:none] [scrollbar-width:none] [&::-webkit-scrollbar]:hidden',
  'rounded-8 -outline-offset-3',
)
const ROW_CLASS = 'flex cursor-pointer snap-center items-center justify-center whitespace-nowrap tabular-nums'

/**
 * Rows to move for each key; handleKeyDown leaves other keys to the browser.
 */
const ROWS_OF_KEY: Record<string, number> = { ArrowUp: -1, ArrowDown: 1 }

interface WheelColumnProps<T> {
  /** What the column chooses. */
  label: string
  /** Each item once. */
  items: readonly T[]
  /**
   * A position in items; outside the list, the slider announces no value text.
   */
  index: number
  format?: (item: T) => string
  /** Called when the column rests on another row than before. */
  onPick(index: number): void
  activeColor: string
  inactiveColor: string
  fontSize?: number
  isPlaceholder?: (item: T) => boolean
  fadeEdges?: boolean
  dragWithMouse?: boolean
  /**
   * The motion takes the row height from here once, so itemH must stay the same while the column
   * is mounted.
   */
  skin?: WheelColumnConfig
  testIdBase?: string
}

/** One scrolling column of rows. Nothing renders while it turns: the movement styles the live row itself. */
export function WheelColumn<T extends string | number>(props: WheelColumnProps<T>) {
  const { label, items, index, format = String, skin = DEFAULT_WHEEL_CONFIG, testIdBase } = props
  const column = useRef<HTMLDivElement>(null)
  const latest = useRef(props)
  // Lets the motion ask for a render when it lets go. That render reruns the layout effect, which
  // hands over the parent's index again even if no prop has changed; the count itself is never
  // read.
  const [, renderAgain] = useReducer((count: number) => count + 1, 0)

  // useState keeps the first motion for all later renders. The surface gets functions rather than
  // values, because the element doesn't exist yet during the first render and the look can change
  // later.
  const [motion] = useState(() =>
    createWheelMotion<T>({
      surface: createWheelSurface(
        () => column.current,
        () => lookOf(latest.current),
      ),
      clock,
      rowHeight: skin.itemH,
      // Looked up at the moment of the pick, so a handler from an older render is never called.
      onPick: picked => latest.current.onPick(picked),
      onRelease: renderAgain,
    }),
  )

  // Without a dependency list this follows each render, before the browser paints. The ref comes
  // first, because the surface takes its look from it.
  useLayoutEffect(() => {
    latest.current = props
    motion.update(items, index)
  })

  useEffect(() => {
    const observer = new ResizeObserver(motion.resize)
    if (column.current) observer.observe(column.current)
    const handleClick = (event: MouseEvent) => {
      // Clicks inside the column are left to the rows, which call motion.tap themselves.
      if (!column.current?.contains(event.target as Node)) motion.tapElsewhere()
    }
    // Before the button hears of the tap.
    window.addEventListener('click', handleClick, { capture: true })
    return () => {
      // Removal needs the same capture flag as the registration, or the listener would stay on the
      // window.
      window.removeEventListener('click', handleClick, { capture: true })
      observer.disconnect()
      motion.dispose()
    }
  }, [motion])

  function handleKeyDown(event: KeyboardEvent) {
    const rows = ROWS_OF_KEY[event.key]
    if (rows === undefined) return
    // Keeps the browser from scrolling the column by its own step on top of the turn.
    event.preventDefault()
    motion.turn(rows)
  }

  const selected = items[index]
  // The skin decides before the prop: an edgeFade of false turns the fade off even if fadeEdges is
  // set.
  const mask = (skin.edgeFade ?? props.fadeEdges) ? EDGE_FADE : undefined
  return (
    <div
      ref={column}
      role="slider"
      aria-orientation="vertical"
      aria-label={label}
      aria-valuemin={0}
      aria-valuemax={items.length - 1}
      aria-valuenow={index}
      aria-valuetext={selected === undefined ? undefined : format(selected)}
      tabIndex={0}
      className={COLUMN_CLASS}
      style={{ height: wheelColumnHeight(skin), maskImage: mask, WebkitMaskImage: mask }}
      onScroll={motion.scroll}
      onScrollEnd={motion.scrollEnd}
      onKeyDown={handleKeyDown}
      onTouchStart={event => followTouch(event.target, motion)}
      onMouseDown={event => props.dragWithMouse && event.button === 0 && followMouse(event.clientY, motion)}
      {...(testIdBase && testIdProps(testIdBase))}
    >
      <div style={{ paddingBlock: wheelSpacerHeight(skin) }}>
        {items.map((item, row) => (
          <div
            key={item}
            role="none"
            className={classNames(ROW_CLASS, skin.fontClassName)}
            style={{ height: skin.itemH, transition: skin.transition }}
            onClick={() => motion.tap(row)}
            {...(testIdBase && testIdProps(`${testIdBase}-${row}`))}
          >
            {format(item)}
          </div>
        ))}
      </div>
    </div>
  )
}

/**
 * Collects what the surface needs to style the rows. The ref holds the props as passed in, so the
 * defaults must be applied here again.
 */
function lookOf<T>({ skin = DEFAULT_WHEEL_CONFIG, fontSize = 15, ...props }: WheelColumnProps<T>) {
  const { items, isPlaceholder, activeColor, inactiveColor } = props
  const isPlaceholderRow = (row: number) => {
    const item = items[row]
    // A row outside the list counts as an ordinary one, and isPlaceholder is never asked about it.
    return item !== undefined && isPlaceholder?.(item) === true
  }
  return { skin, fontSize, activeColor, inactiveColor, isPlaceholderRow }
}
