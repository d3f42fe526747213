/*
 * Draws three lines of a hexagram next to a name and a meaning. The indexes point into the six
 * lines of the soul, so two stacks with different indexes make up the whole figure.
 * `flex-col-reverse` puts the first index at the bottom.
 */
import { HexLine } from '../../kit/HexLine.tsx'
import { startAfter } from '../../kit/startAfter.ts'
import type { CemingSoul } from './CemingSoul.ts'
import { CAST_LINE, CAST_MOVE } from './castColors.ts'

/**
 * Looked up by line index, 0 being the lowest line.
 */
const LINE_POSITION_NAMES = ['初', '二', '三', '四', '五', '上']

interface CemingTrigramStackProps {
  /** Its three lines, the lowest first. */
  idxs: readonly number[]
  soul: CemingSoul
  name: string
  meaning: string
}

/** Half of a hexagram, built from the bottom. */
export const CemingTrigramStack = ({
  idxs,
  soul: { lines, dong },
  name,
  meaning,
}: CemingTrigramStackProps) => (
  <div className="flex items-center gap-16">
    <div className="w-76 text-right font-body">
      <p className="text-15 text-ink">{name}</p>
      <p className="mt-4 text-11 text-ink-faint">{meaning}</p>
    </div>
    <div className="flex flex-col-reverse gap-10">
      {idxs.map(index => {
        // `dong` counts from 1 and the index from 0: a `dong` of 2 marks index 1, labelled 二变.
        // With 0 no line matches. The delay below grows with the same index, so the lower stack
        // (0.25 to 0.57) is built before the upper one (0.73 to 1.05).
        const isMoving = dong === index + 1
        return (
          <div key={index} className="flex h-12 items-center gap-12">
            <div className="nc-assemble" style={startAfter(0.25 + 0.16 * index)}>
              <HexLine
                line={{ yang: lines[index] === 1, move: isMoving }}
                tid={`name-cast-hex-${index}`}
                width={112}
                color={CAST_LINE}
                moveColor={CAST_MOVE}
              />
            </div>
            <span
              className="w-48 font-body text-11 text-ink-faint"
              style={isMoving ? { color: CAST_MOVE } : undefined}
            >
              {LINE_POSITION_NAMES[index]}
              {isMoving && '变'}
            </span>
          </div>
        )
      })}
    </div>
  </div>
)
