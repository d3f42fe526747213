/*
 * Builds a cube from CSS 3D transforms and throws it about with three looped motions. The body
 * flies up and down, the shadow beneath answers it, and the cube inside the body turns on its own
 * beat. The resting pose is an inline transform chosen by the number, so the loops have something
 * to settle onto when the throw ends.
 */
import { useRef } from 'react'
import { designPx } from '@/ui/tokens/designPx.ts'
import { useLoopedMotion } from '../../kit/throwing/useLoopedMotion.ts'
import { DieFace } from './DieFace.tsx'
import './die.css'

/**
 * Both turns have to agree, or the wrong number ends up on top. Side 5 is turned to the right by
 * rotateY(90deg), and rotateZ(-90deg) on the whole cube then brings the right side up.
 */
interface Side {
  v: number
  /** Turns a square towards this side of the cube. */
  facing: string
  /** Turns the cube until this side is on top. */
  onTop: string
}

/** Opposite sides add up to seven. */
const SIDES: readonly Side[] = [
  { v: 3, facing: 'rotateY(0deg)', onTop: 'rotateX(90deg)' },
  { v: 4, facing: 'rotateY(180deg)', onTop: 'rotateX(-90deg)' },
  { v: 5, facing: 'rotateY(90deg)', onTop: 'rotateZ(-90deg)' },
  { v: 2, facing: 'rotateY(-90deg)', onTop: 'rotateZ(90deg)' },
  { v: 6, facing: 'rotateX(90deg)', onTop: 'rotateX(0deg)' },
  { v: 1, facing: 'rotateX(-90deg)', onTop: 'rotateX(180deg)' },
]

/**
 * Both angles end on whole turns, one about Y and four about X, so the last frame looks like the
 * first and the loop repeats without a jump.
 */
const TUMBLE_FRAMES: Keyframe[] = [
  { transform: 'rotateY(0deg) rotateX(0deg)' },
  { transform: 'rotateY(360deg) rotateX(1440deg)' },
]

/** Thrown up high, it falls, hops once more and rolls on for a moment before the hand throws it again. */
const THROW_FRAMES: Keyframe[] = [
  { transform: 'none', easing: 'cubic-bezier(0.15, 0.7, 0.4, 1)' },
  { transform: 'translateY(-5.5rem) scale(1.3)', offset: 0.33, easing: 'cubic-bezier(0.6, 0, 0.85, 0.5)' },
  { transform: 'translateY(0) scale(1)', offset: 0.58, easing: 'cubic-bezier(0.1, 0.6, 0.5, 1)' },
  { transform: 'translateY(-0.9rem) scale(1.04)', offset: 0.67, easing: 'cubic-bezier(0.5, 0, 0.9, 0.5)' },
  { transform: 'none', offset: 0.78 },
  { transform: 'none' },
]
/**
 * Offsets and easings match THROW_FRAMES step by step: the shadow is widest and faintest while the
 * die is highest. A change to one list needs the same change in the other.
 */
const SHADOW_FRAMES: Keyframe[] = [
  { transform: 'none', opacity: 1, easing: 'cubic-bezier(0.15, 0.7, 0.4, 1)' },
  { transform: 'scale(2.1)', opacity: 0.25, offset: 0.33, easing: 'cubic-bezier(0.6, 0, 0.85, 0.5)' },
  { transform: 'none', opacity: 1, offset: 0.58, easing: 'cubic-bezier(0.1, 0.6, 0.5, 1)' },
  { transform: 'scale(1.25)', opacity: 0.7, offset: 0.67, easing: 'cubic-bezier(0.5, 0, 0.9, 0.5)' },
  { transform: 'none', opacity: 1, offset: 0.78 },
  { transform: 'none', opacity: 1 },
]
/**
 * At this length the die is highest after about 446 ms, first touches down at 783 ms and lies
 * still from 1053 ms until the next pass.
 */
const THROW_MS = 1350

interface Die3DProps {
  /** The number on top once it lies still. */
  v: number
  /**
   * Edge length in design pixels; the distances, insets and radii inside the cube are fractions of
   * it.
   */
  size: number
  /**
   * Has to turn false no later than v takes its final value on screen, since a die at rest dims
   * the sides that don't match v.
   */
  isThrown: boolean
}

/** A die of six sides, seen from above. However long it was thrown about, it rolls out onto its number. */
export function Die3D({ v, size, isThrown }: Die3DProps) {
  const body = useRef<HTMLDivElement>(null)
  const shadow = useRef<HTMLDivElement>(null)
  const cube = useRef<HTMLDivElement>(null)
  // Shared by body and shadow, because different timings would pull the shadow away from its die.
  const fall = {
    isOn: isThrown,
    durationMs: THROW_MS,
    settleMs: 260,
    settleEasing: 'cubic-bezier(0.5, 0, 0.8, 0.7)',
  }
  useLoopedMotion(body, THROW_FRAMES, fall)
  useLoopedMotion(shadow, SHADOW_FRAMES, fall)
  // At 900 ms against 1350 ms the tumbling and the flight meet again only every 2700 ms, so two
  // hops in a row don't look alike. The 1.45 in the easing carries the cube a little past its pose
  // and back.
  useLoopedMotion(cube, TUMBLE_FRAMES, {
    isOn: isThrown,
    durationMs: 900,
    settleMs: 420,
    settleEasing: 'cubic-bezier(0.3, 1.45, 0.5, 1)',
  })

  // For a size of 42 the sides stand 21 from the centre. The inner squares are inset by 2.31 and
  // stand at 18.69, which is 21 less 2.31, so they close into a smaller cube that fills the gaps
  // at the rounded corners.
  const length = designPx(size)
  return (
    <div className="relative" style={{ width: length, height: length }}>
      <div ref={shadow} className="tv-die-shadow" />
      <div ref={body} className="size-full" style={{ perspective: designPx(6 * size) }}>
        <div className="tv-die-seen-from-above">
          <div
            ref={cube}
            className="tv-die-cube"
            style={{ transform: SIDES.find(side => side.v === v)?.onTop }}
          >
            {SIDES.map(({ v: side, facing }) => (
              <div
                key={side}
                className="tv-die-side"
                style={{ transform: `${facing} translateZ(${designPx(size / 2)})` }}
              >
                <DieFace v={side} size={size} dim={!isThrown && side !== v} />
              </div>
            ))}
            {SIDES.map(({ v: side, facing }) => (
              <div
                key={`inner ${side}`}
                className="tv-die-side tv-die-core"
                style={{
                  inset: designPx(0.055 * size),
                  borderRadius: designPx(0.03 * size),
                  transform: `${facing} translateZ(${designPx(size * 0.445)})`,
                }}
              />
            ))}
          </div>
        </div>
      </div>
    </div>
  )
}
