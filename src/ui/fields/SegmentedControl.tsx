/*
 * Draws a row of options as a radio group and reports the key of the one that was tapped. It keeps
 * no selection itself: the mark moves only when the caller passes a new `value`. The light tone is
 * styled by the class recipes, the dark one by its own classes and inline colours.
 */
import { classNames } from '../classNames.ts'
import { segmentedItemClass, segmentedTrackClass } from '../classRecipes.ts'
import { TapBox } from '../TapBox.tsx'

export interface SegmentOption<K extends string = string> {
  key: K
  label: string
}

interface SegmentedControlProps<K extends string> {
  /** In display order. */
  options: readonly SegmentOption<K>[]
  /** The selected key; any other value selects nothing. */
  value?: K | '' | null
  /**
   * Also called for a tap on the option that is already selected, so the caller must bear a
   * repeated key.
   */
  onChange: (key: K) => void
  className?: string
  tone?: 'light' | 'dark'
}

export const DARK_SEGMENT_BORDER = 'rgba(150,138,124,0.35)'
export const DARK_SEGMENT_ACTIVE_BG = 'var(--tv-seg-on-bg)'
export const DARK_SEGMENT_ACTIVE_INK = 'var(--ink)'
export const DARK_SEGMENT_INK = 'rgba(220,214,202,0.7)'

/**
 * Compares strictly, so null, undefined and an empty string select nothing as long as no option
 * has an empty key.
 */
export const isSelectedKey = (key: unknown, value: unknown) => key === value

const darkTrackClass = (className?: string) =>
  classNames('inline-flex w-full items-stretch rounded-field border', className)
const DARK_ITEM_CLASS =
  'flex flex-1 cursor-pointer select-none items-center justify-center rounded-[inherit] py-[8px] font-body text-sm transition-colors'

/**
 * The ring is an inset shadow, not a border, so selecting an item doesn't change its size.
 */
const darkItemStyle = (isSelected: boolean) => ({
  background: isSelected ? DARK_SEGMENT_ACTIVE_BG : 'transparent',
  boxShadow: isSelected ? 'inset 0 0 0 1px var(--tv-seg-on-ink)' : undefined,
  color: isSelected ? DARK_SEGMENT_ACTIVE_INK : DARK_SEGMENT_INK,
})

/**
 * `K` ties the three together: `onChange` can only receive a key of the type that `options` holds.
 */
export function SegmentedControl<K extends string>({
  options,
  value,
  onChange,
  className,
  tone = 'light',
}: SegmentedControlProps<K>) {
  const isDark = tone === 'dark'
  return (
    <div
      role="radiogroup"
      className={isDark ? darkTrackClass(className) : segmentedTrackClass({ className })}
      style={isDark ? { borderColor: DARK_SEGMENT_BORDER } : undefined}
    >
      {options.map(({ key, label }) => {
        // Computed once for each option, so that `aria-checked` and the look can't disagree.
        const isSelected = isSelectedKey(key, value)
        return (
          <TapBox
            key={key}
            role="radio"
            aria-checked={isSelected}
            className={isDark ? DARK_ITEM_CLASS : segmentedItemClass(isSelected)}
            style={isDark ? darkItemStyle(isSelected) : undefined}
            onClick={() => onChange(key)}
          >
            {label}
          </TapBox>
        )
      })}
    </div>
  )
}
