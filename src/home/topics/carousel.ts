/**
 * Index arithmetic for a carousel and the reading of a swipe; with a count of 0, both index
 * functions give 0.
 */
export const clampCarouselIndex = (index: number, count: number) => Math.max(0, Math.min(index, count - 1))

export function stepCarouselIndex(index: number, count: number, direction: 'next' | 'prev'): number {
  if (count <= 0) return 0
  // Adding count - 1 steps back without a negative remainder: from 0 of 3, (0 + 2) % 3 is 2.
  return (index + (direction === 'next' ? 1 : count - 1)) % count
}

/** A finger that hardly moved meant to tap. */
export function classifySwipe(dx: number, threshold = 40): 'tap' | 'next' | 'prev' {
  if (Math.abs(dx) <= threshold) return 'tap'
  return dx < 0 ? 'next' : 'prev'
}
