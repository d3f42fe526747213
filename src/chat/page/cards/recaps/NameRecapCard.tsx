/*
 * Draws the recap of a name reading inside RecapFrame: the name, its hexagram as a stack of lines,
 * the two keys and a pill for the tone. It lays out an already parsed CemingSummary and keeps no
 * state of its own. The other props go on to RecapFrame unread, which handles the tap, the lock
 * and the foot.
 */
import type { CemingSummary } from '@/chat/engine/cards/parseCemingSummary.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { GuaLine } from '../GuaLine.tsx'
import { type RecapCardProps, RecapFrame } from './RecapFrame.tsx'

/** The first three lines can move; the others belong to the family name. */
const isMovingLine = (index: number, movingLine: number) => index < 3 && movingLine === index + 1

export function NameRecapCard({ data, ...card }: RecapCardProps & { data: CemingSummary }) {
  // The stack is laid out in reverse, so the first entry of lines stands at the bottom. dong
  // counts from 1: with 2 the second line from below is marked as moving, with 5 none is.
  const { name, lines, dong, benKey, bianKey, hexName, toneImg, toneTone, trendTag } = data
  // The first part needs both toneImg and toneTone, and missing parts are dropped before the join,
  // so no separator is left over: "A", "B" and "C" give "AB · C", "C" alone stays "C". An empty
  // result draws no pill.
  const tone = [toneImg && toneTone && toneImg + toneTone, trendTag].filter(Boolean).join(' · ')
  return (
    <RecapFrame kind="ceming" tid="name-recap" {...card}>
      <div className="flex flex-col items-center font-chat">
        <span className="text-13 text-ink-soft" {...testIdProps('name-recap-name')}>
          解名 · {name}
        </span>
        {lines.length > 0 && (
          <div className="mt-14 flex flex-col-reverse gap-7" {...testIdProps('name-recap-hexstack')}>
            {lines.map((line, index) => (
              <GuaLine
                // biome-ignore lint/suspicious/noArrayIndexKey: the place of a line is its identity
                key={index}
                yang={line === 1}
                w={78}
                moving={isMovingLine(index, dong)}
                tid={`name-recap-yl-${index}`}
              />
            ))}
          </div>
        )}
        <span className="mt-12 text-13 text-ink-soft">
          上 本命{benKey} · 下 变{bianKey}
        </span>
        <span className="mt-4 font-brush text-24 text-ink leading-[1.3]" {...testIdProps('name-recap-hex')}>
          {hexName}
        </span>
        {tone && (
          <span
            className="mt-8 rounded-full border border-cinnabar px-12 py-3 text-13 text-cinnabar"
            {...testIdProps('name-recap-tone')}
          >
            {tone}
          </span>
        )}
      </div>
    </RecapFrame>
  )
}
