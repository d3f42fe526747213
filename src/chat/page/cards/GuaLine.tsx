/*
 * Draws one line of a hexagram from plain spans, as a single bar or as two bars with a gap. Sizes
 * come in as design pixels and pass through `designPx` only when styled, so the arithmetic stays
 * in whole design units.
 */
import { testIdProps } from '@/ui/testIdProps.ts'
import { designPx } from '@/ui/tokens/designPx.ts'
import './guaCard.css'

interface GuaLineProps {
  /** One bar, else two with a gap. */
  yang: boolean
  /** All sizes in design pixels. */
  w: number
  h?: number
  gap?: number
  moving?: boolean
  tid?: string
}

export function GuaLine({ yang, w, h = 7, gap = 12, moving = false, tid }: GuaLineProps) {
  // The gap is never drawn: it is what `justify-between` leaves over. With w 78 and gap 12 each
  // half is 33, and 78 - 66 leaves 12. An odd remainder rounds both halves up, so w 79 gives two
  // bars of 34 and a gap of 11.
  const barWidths = yang ? [w] : [Math.round((w - gap) / 2), Math.round((w - gap) / 2)]
  return (
    <div className="flex justify-between" style={{ width: designPx(w) }} {...(tid && testIdProps(tid))}>
      {barWidths.map((width, bar) => (
        <span
          // biome-ignore lint/suspicious/noArrayIndexKey: left and right
          key={bar}
          className={`rounded-full ${moving ? 'tv-gua-dong' : 'tv-gua-yao-b'}`}
          style={{ width: designPx(width), height: designPx(h) }}
        />
      ))}
    </div>
  )
}
