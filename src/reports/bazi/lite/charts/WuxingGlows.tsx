import type { CSSProperties } from 'react'
import type { ColorRemap } from '@/reports/kit/colorText.ts'
import type { ElementKey } from '@/shared/charts/chartSymbols.ts'
import { designPx } from '@/ui/tokens/designPx.ts'
import { wuxingRgb } from '@/ui/tokens/wuxing.ts'
import './wuxingGlows.css'

/** `rest` is where a disc lies for those who want no motion: at its corner of the radar. */
const WUXING_RADAR_GLOWS: readonly {
  element: ElementKey
  opacity: number
  delay: string
  rest: [x: number, y: number]
}[] = [
  { element: 'huo', opacity: 0.2, delay: '0s', rest: [170, 80] },
  { element: 'tu', opacity: 0.18, delay: '-3.4s', rest: [235, 125] },
  { element: 'jin', opacity: 0.2, delay: '-6.8s', rest: [210, 195] },
  { element: 'shui', opacity: 0.18, delay: '-10.2s', rest: [130, 195] },
  { element: 'mu', opacity: 0.18, delay: '-13.6s', rest: [105, 125] },
]

/** Faint lights in the colours of the elements, behind the radar. */
export const WuxingGlows = ({ remap }: { remap: ColorRemap }) =>
  WUXING_RADAR_GLOWS.map(({ element, opacity, delay, rest: [x, y] }) => {
    const rgb = wuxingRgb[element]
    const style: CSSProperties & Record<`--${string}`, string> = {
      background: `radial-gradient(closest-side, ${remap(`rgba(${rgb},${opacity})`)}, ${remap(`rgba(${rgb},0)`)} 66%)`,
      animationDelay: delay,
      '--tv-glow-x': designPx(x),
      '--tv-glow-y': designPx(y),
    }
    return <span key={element} aria-hidden="true" className="tv-wuxing-glow" style={style} />
  })
