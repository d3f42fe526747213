import { classNames } from '../classNames.ts'
import type { SegmentOption } from '../fields/SegmentedControl.tsx'
import { testIdProps } from '../testIdProps.ts'

interface UnderlineTabsProps<K extends string> {
  options: readonly SegmentOption<K>[]
  value: NoInfer<K>
  onChange(key: NoInfer<K>): void
  /** With "." and the key behind it, that of each tab. */
  tid: string
}

/** Narrows a list down to a part of it. With a larger system font the tabs scroll. */
export const UnderlineTabs = <K extends string>({ options, value, onChange, tid }: UnderlineTabsProps<K>) => (
  <div
    role="tablist"
    // A border would cut off the line below the chosen one.
    className="flex justify-between overflow-x-auto pb-px shadow-[inset_0_-1px_var(--hair-soft)] [scrollbar-width:none]"
    {...testIdProps(`${tid}s`)}
  >
    {options.map(({ key, label }) => {
      const isSelected = key === value
      return (
        <button
          key={key}
          type="button"
          role="tab"
          aria-selected={isSelected}
          className={classNames(
            'relative shrink-0 px-6 py-12 font-body text-14 transition-colors',
            isSelected ? 'text-ink' : 'text-ink-faint',
          )}
          onClick={() => onChange(key)}
          {...testIdProps(`${tid}.${key}`)}
        >
          {label}
          {isSelected && (
            <span
              className="absolute inset-x-6 -bottom-px h-2 rounded-full bg-cinnabar"
              {...testIdProps(`${tid}-underline`)}
            />
          )}
        </button>
      )
    })}
  </div>
)
