import type { TossedLine } from '@/chat/engine/ritual/ritualCollected.ts'
import { HexLine } from '../../payloads/HexLine.tsx'
import { HEXAGRAM_LINES } from './coinCast.ts'

const PLACES = Array.from({ length: HEXAGRAM_LINES }, (_, place) => place)

/** The hexagram grows from the bottom up; what is still to come shows as a trace. */
export const CastLines = ({ lines }: { lines: readonly TossedLine[] }) => (
  <div className="flex flex-col-reverse gap-7">
    {PLACES.map(place => {
      const line = lines[place]
      return (
        <div key={`${place} ${line}`} className={line === undefined ? 'opacity-14' : 'tv-cast-line'}>
          <HexLine line={{ yang: line === 1, move: false }} tid="cast-line" width={104} color="#e7bc87" />
        </div>
      )
    })}
  </div>
)
