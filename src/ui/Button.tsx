/*
 * Dresses a `TapBox` in the classes of a button variant; keys, focus and the disabled state are
 * left to the box.
 */
import type { ReactNode } from 'react'
import { type ButtonSize, type ButtonVariant, buttonClass } from './classRecipes.ts'
import { TapBox } from './TapBox.tsx'

interface ButtonProps {
  variant: ButtonVariant
  size?: ButtonSize
  disabled?: boolean
  pressed?: boolean
  onClick?: () => void
  className?: string
  'data-testid'?: string
  children?: ReactNode
}

export function Button({
  variant,
  size,
  disabled,
  pressed,
  onClick,
  className,
  children,
  ...testId
}: ButtonProps) {
  // The box always gets a handler, so it keeps its button role even without `onClick`. The event
  // is not passed on.
  return (
    <TapBox
      {...testId}
      className={buttonClass(variant, { size, disabled, pressed, className })}
      disabled={disabled}
      onClick={() => onClick?.()}
    >
      {children}
    </TapBox>
  )
}
