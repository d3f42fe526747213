import { type RefObject, useEffect, useRef } from 'react'
import { prefersStillness } from '@/pagestack/prefersStillness.ts'

interface LoopedMotion {
  durationMs: number
  isOn: boolean
  isPaused?: boolean
  settleMs: number
  settleEasing: string
}

/**
 * Moves an element round and round for as long as the hand does. That can end at any moment: the element then comes
 * to rest from where it is, instead of jumping there.
 */
export function useLoopedMotion(
  ref: RefObject<HTMLElement | null>,
  frames: Keyframe[],
  { isOn, isPaused = false, ...timing }: LoopedMotion,
) {
  const loop = useRef<Animation | null>(null)
  const motion = useRef({ frames, timing })

  useEffect(() => {
    const element = ref.current
    if (!element || !isOn || prefersStillness()) return
    const { frames, timing } = motion.current
    const running = element.animate(frames, {
      duration: timing.durationMs,
      iterations: Number.POSITIVE_INFINITY,
    })
    loop.current = running
    return () => {
      const { transform, opacity } = getComputedStyle(element)
      running.cancel()
      // An animated opacity would flatten what stands in space.
      const isFading = frames.some(frame => 'opacity' in frame)
      element.animate([{ offset: 0, transform, ...(isFading && { opacity }) }], {
        duration: timing.settleMs,
        easing: timing.settleEasing,
      })
    }
  }, [ref, isOn])

  useEffect(() => {
    if (!isOn) return
    if (isPaused) loop.current?.pause()
    else loop.current?.play()
  }, [isOn, isPaused])
}
