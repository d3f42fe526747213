/*
 * Lays out one row of a settings list: label and subtitle on the left, value or trailing element
 * and a chevron on the right. The row's emphasis colours label and chevron, and the value too
 * unless `valueTone` says otherwise. Taps go through `TapBox`, which makes the row a button only
 * if there is an action.
 */
import type { ReactNode } from 'react'
import { classNames } from './classNames.ts'
import { settingCellClass } from './classRecipes.ts'
import { Icon } from './Icon.tsx'
import { TapBox } from './TapBox.tsx'

type Tone = 'default' | 'cinnabar'

interface ListRowProps {
  label: ReactNode
  value?: string | null
  placeholder?: string
  emphasis?: Tone
  leading?: ReactNode
  /** Takes the place of the value. */
  trailing?: ReactNode
  subtitle?: ReactNode
  /** The value's tone where it differs from the row's emphasis. */
  valueTone?: Tone
  onClick?: () => void
  lastInGroup?: boolean
  /**
   * Shown unless set to false, also on a row without `onClick`.
   */
  chevron?: boolean
}

/**
 * Missing, empty and made only of spaces are all the same here.
 */
export const isBlank = (text?: string | null) => !text?.trim()

/**
 * A placeholder stays faint whatever the tone, so that it doesn't pass for a value somebody has
 * filled in.
 */
export const placeholderToneClass = ({
  showPlaceholder,
  valueIsCinnabar,
}: {
  showPlaceholder: boolean
  valueIsCinnabar: boolean
}) => (valueIsCinnabar && !showPlaceholder ? 'text-cinnabar' : 'text-ink-faint')

export function ListRow({
  label,
  value,
  placeholder,
  emphasis = 'default',
  leading,
  trailing,
  subtitle,
  valueTone = emphasis,
  onClick,
  lastInGroup = false,
  chevron = true,
}: ListRowProps) {
  // Without a `placeholder`, a blank value leaves its place empty.
  const showPlaceholder = isBlank(value)
  const isEmphasised = emphasis === 'cinnabar'
  const valueColor = placeholderToneClass({ showPlaceholder, valueIsCinnabar: valueTone === 'cinnabar' })

  // `onClick` is wrapped only if it is there: an arrow function in any case would turn every row
  // into a button. `trailing` gives way to the value when it is null or undefined.
  return (
    <TapBox
      className={classNames(settingCellClass(isEmphasised, lastInGroup), !onClick && 'cursor-default')}
      onClick={onClick && (() => onClick())}
    >
      <div className="flex min-w-0 items-center gap-[12px]">
        {leading}
        <div className="flex min-w-0 flex-col">
          <span className={classNames('font-body', isEmphasised ? 'text-cinnabar' : 'text-ink')}>
            {label}
          </span>
          {subtitle && <span className="mt-[2px] font-body text-ink-ghost text-xs">{subtitle}</span>}
        </div>
      </div>
      <div className="flex max-w-[62%] shrink-0 items-center gap-[8px]">
        {trailing ?? (
          <span className={classNames('truncate text-right font-body text-sm', valueColor)}>
            {showPlaceholder ? placeholder : value}
          </span>
        )}
        {chevron && <Icon name="chevron-right" size={16} color={isEmphasised ? 'cinnabar' : 'ink-ghost'} />}
      </div>
    </TapBox>
  )
}
