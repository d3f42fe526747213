/*
 * Draws the shake icon with two lines of text, and lets touches pass through to what lies beneath,
 * so the hint doesn't block the swipe it suggests.
 */
import { testIdProps } from '@/ui/testIdProps.ts'
import { LIUYAO_IMAGES } from './liuyaoImages.ts'
import './shakeHint.css'

interface ShakeHintProps {
  okText: string
  /**
   * Follows 也可 in the second line, so it must read on from there.
   */
  swipeVerb: string
  testIdKey: string
}

/** Asks to shake the phone; a finger on the glass does as well. */
export const ShakeHint = ({ okText, swipeVerb, testIdKey }: ShakeHintProps) => (
  <div className="pointer-events-none flex flex-col items-center" {...testIdProps(testIdKey)}>
    <img src={LIUYAO_IMAGES.shakeIcon} alt="" className="tv-shake-hint size-83" />
    <span className="mt-6 font-body text-15 text-ink tracking-[0.14em]">{okText}</span>
    <span className="mt-4 font-body text-12 text-ink-faint tracking-[0.1em]">也可{swipeVerb}</span>
  </div>
)
