/*
 * Turns the seed of the toss into two coins and moves them by class names alone. They mount hidden
 * in 'shaking', become visible in 'pour' and get a leaving class after 'land'.
 */
import { memo } from 'react'
import { classNames } from '@/ui/classNames.ts'
import { usePresence } from '@/ui/layers/usePresence.ts'
import { CoinFace } from '../../kit/throwing/CoinFace.tsx'
import { coinFacesFromTime } from './coinCast.ts'
import type { CoinCast } from './createCoinCast.ts'

const SIDES = ['left', 'right'] as const

/** The two coins. They are in the shell before they fall, so that nothing has to be made at that moment. */
export function TossedCoins({ cast: { useCast } }: { cast: CoinCast }) {
  const seed = useCast(state => state.seed)
  const areOut = useCast(({ phase }) => phase === 'pour' || phase === 'land')
  const areInShell = useCast(({ phase }) => phase === 'shaking')
  const { shown, closing } = usePresence(areInShell || areOut, 320)
  if (!shown || seed === null) return null
  // The same function decides the line, so picture and result can't differ. A seed of 5 gives [1,
  // 0]: left yin, right yang, no line.
  const faces = coinFacesFromTime(seed)
  return SIDES.map((side, index) => (
    <div
      key={side}
      className={classNames(
        `tv-cast-coin tv-cast-coin-${side}`,
        areInShell && 'invisible',
        areOut && 'tv-cast-coin-out',
        closing && 'tv-cast-coin-leaving',
      )}
    >
      <div className="tv-cast-coin-shadow" />
      <div className="tv-cast-coin-flight">
        <Coin face={faces[index] === 1 ? 'yin' : 'yang'} size={54} animClass="tv-cast-coin-tumble" />
      </div>
    </div>
  ))
}

/**
 * Phase changes render the parent again, but the face, size and class stay equal, so the coin is
 * not redrawn.
 */
const Coin = memo(CoinFace)
