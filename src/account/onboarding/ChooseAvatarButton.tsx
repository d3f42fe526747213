import type { CSSProperties, ReactNode } from 'react'

interface ChooseAvatarButtonProps {
  onChooseAvatar: (event: ChooseAvatarEvent) => void
  variant?: 'capsule'
  disabled?: boolean
  label?: string
  className?: string
  style?: CSSProperties
  children?: ReactNode
}

/** What a surrounding app's picture picker reports. */
export interface ChooseAvatarEvent {
  detail?: { avatarUrl?: unknown }
}

/** The place of a surrounding app's own picture picker. Browser and web view have none: it is its content alone. */
export const ChooseAvatarButton = ({ children }: ChooseAvatarButtonProps) => children
