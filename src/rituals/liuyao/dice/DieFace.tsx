/*
 * Draws one side of the die by placing pips in the cells of a grid, with measures that scale with
 * the size of the die.
 */
import { classNames } from '@/ui/classNames.ts'
import { designPx } from '@/ui/tokens/designPx.ts'

/** The cells of a 3 × 3 grid that hold a pip, row by row. */
const DIE_PIP_LAYOUTS: Readonly<Record<number, readonly number[]>> = {
  1: [4],
  2: [0, 8],
  3: [0, 4, 8],
  4: [0, 2, 6, 8],
  5: [0, 2, 4, 6, 8],
  6: [0, 2, 3, 5, 6, 8],
}

interface DieFaceProps {
  v: number
  size: number
  /** Turned away from the light. */
  dim: boolean
}

/**
 * Cell 5 becomes row 2, column 3: 5 / 3 rounds down to 1 and 5 % 3 is 2, each plus one. A number
 * without a layout gets one small pip in the middle, while a real one gets a larger pip.
 */
export const DieFace = ({ v, size, dim }: DieFaceProps) => (
  <div
    className={classNames('tv-die-face', dim && 'tv-die-face-dim')}
    style={{ borderRadius: designPx(0.2 * size), padding: designPx(0.15 * size) }}
  >
    {(DIE_PIP_LAYOUTS[v] ?? [4]).map(cell => (
      <span
        key={cell}
        className={v === 1 ? 'tv-die-pip-one' : 'tv-die-pip'}
        style={{
          gridArea: `${Math.floor(cell / 3) + 1} / ${(cell % 3) + 1}`,
          width: designPx((v === 1 ? 0.36 : 0.19) * size),
          height: designPx((v === 1 ? 0.36 : 0.19) * size),
        }}
      />
    ))}
  </div>
)
