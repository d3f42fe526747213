import { useEffect, useState } from 'react'
import { createGiftBatch, type GiftBatch } from './createGiftBatch.ts'

/** The gift that is made of `batch`; none without one. */
export function useGiftBatch(batch: GiftBatch | null) {
  const [{ useGift, choose, readShareTarget, armCurrent }] = useState(() => createGiftBatch())
  useEffect(() => void choose(batch), [choose, batch])
  const { state } = useGift()
  return { state, readShareTarget, armCurrent }
}
