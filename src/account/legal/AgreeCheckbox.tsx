import type { CSSProperties } from 'react'
import { classNames } from '@/ui/classNames.ts'
import './agreeCheckbox.css'

interface AgreeCheckboxProps {
  checked: boolean
  /** Of each side, in px. */
  size?: number
  shaking?: boolean
  style?: CSSProperties
}

/** Shows an answer only: the row around it takes the taps. */
export const AgreeCheckbox = ({ checked, size = 18, shaking, style }: AgreeCheckboxProps) => (
  <span
    aria-hidden
    className={classNames('tv-agree-box', checked && 'tv-agree-box-on', shaking && 'tv-agree-shake')}
    style={{ width: size, height: size, ...style }}
  >
    {checked && (
      <span
        className="tv-agree-tick"
        style={{ width: Math.round(size * 0.5), height: Math.round(size * 0.28) }}
      />
    )}
  </span>
)
