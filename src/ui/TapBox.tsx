import type { HTMLAttributes, KeyboardEvent } from 'react'

interface TapBoxProps extends HTMLAttributes<HTMLElement> {
  /** A span stands within a text. */
  as?: 'div' | 'span'
  role?: 'button' | 'radio'
  disabled?: boolean
  'data-testid'?: string
}

/** A box that acts like a button, but may hold buttons itself. Without an action it is only a box. */
export function TapBox({ as: Box = 'div', role = 'button', disabled, onClick, ...box }: TapBoxProps) {
  if (!onClick) return <Box {...box} />
  return (
    <Box
      {...box}
      role={role}
      // A button that rests while its dialog is open gets the focus back.
      tabIndex={0}
      aria-disabled={disabled}
      onClick={disabled ? undefined : onClick}
      onKeyDown={disabled ? undefined : clickByKey}
    />
  )
}

function clickByKey(event: KeyboardEvent<HTMLElement>) {
  const isForBox = event.target === event.currentTarget && !event.repeat
  if (!isForBox || (event.key !== 'Enter' && event.key !== ' ')) return
  event.preventDefault()
  event.currentTarget.click()
}
