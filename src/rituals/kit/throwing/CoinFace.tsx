import type { CSSProperties } from 'react'
import { classNames } from '@/ui/classNames.ts'
import { designPx } from '@/ui/tokens/designPx.ts'
import { LIUYAO_IMAGES } from './liuyaoImages.ts'
import './coinFace.css'

export type CoinSide = 'yang' | 'yin'

const COIN_FACE_IMAGES: Readonly<Record<CoinSide, string>> = {
  yang: LIUYAO_IMAGES.coinYang,
  yin: LIUYAO_IMAGES.coinYin,
}

/** Thin slices between the two faces give the coin its edge. */
const SLICES = [-0.5, 0, 0.5]
const HALF_THICKNESS = 0.033

interface CoinFaceProps {
  /** The side that is seen at rest. */
  face: CoinSide
  size?: number
  /** Turns the coin about its horizontal axis; at each whole turn it shows its face again. */
  animClass?: string
  style?: CSSProperties
}

/** A coin to be turned in the air. */
export function CoinFace({ face, size = 64, animClass, style }: CoinFaceProps) {
  const depth = (part: number) => `translateZ(${designPx(size * HALF_THICKNESS * part)})`
  return (
    <div
      className="tv-coin"
      style={{ width: designPx(size), height: designPx(size), perspective: designPx(size * 6), ...style }}
    >
      <div className={classNames('tv-coin-body', animClass)}>
        {SLICES.map(slice => (
          <div key={slice} className="tv-coin-slice" style={{ transform: depth(slice) }} />
        ))}
        <img src={COIN_FACE_IMAGES[face]} alt="" className="tv-coin-side" style={{ transform: depth(1) }} />
        <img
          src={COIN_FACE_IMAGES[face === 'yang' ? 'yin' : 'yang']}
          alt=""
          className="tv-coin-side"
          style={{ transform: `rotateX(180deg) ${depth(1)}` }}
        />
      </div>
    </div>
  )
}
