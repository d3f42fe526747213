/*
 * Draws six fixed places from the cast's store. The column is laid out in reverse, so index 0 sits
 * at the bottom. A place's key holds its value, so a line that is thrown, or thrown again with
 * another result, mounts afresh.
 */
import { memo } from 'react'
import type { TossedLine } from '@/chat/engine/ritual/ritualCollected.ts'
import { classNames } from '@/ui/classNames.ts'
import { HexLine } from '../../kit/HexLine.tsx'
import { HEXAGRAM_LINES } from './coinCast.ts'
import type { CoinCast } from './createCoinCast.ts'

const PLACES = Array.from({ length: HEXAGRAM_LINES }, (_, place) => place)

/** The hexagram grows from the bottom up; what is still to come shows as a trace. */
export function CastLines({ cast: { useCast } }: { cast: CoinCast }) {
  const lines = useCast(state => state.lines)
  const isWaiting = useCast(({ phase }) => phase !== 'idle' && phase !== 'land')
  return (
    <div
      className={classNames(
        'tv-throw-lit tv-cast-lines flex flex-col-reverse gap-7',
        isWaiting && 'tv-cast-lines-waiting',
        lines.length === HEXAGRAM_LINES && 'tv-cast-lines-complete',
      )}
    >
      {PLACES.map(place => (
        <CastLine key={`${place} ${lines[place]}`} line={lines[place]} />
      ))}
    </div>
  )
}

/**
 * A place without a line also gets yang: false, so its faint opacity is what tells it from a real
 * yin line.
 */
const CastLine = memo(({ line }: { line: TossedLine | undefined }) => (
  <div className={line === undefined ? 'opacity-14' : 'tv-cast-line'}>
    <HexLine line={{ yang: line === 1, move: false }} tid="cast-line" width={104} color="#e7bc87" />
  </div>
))
