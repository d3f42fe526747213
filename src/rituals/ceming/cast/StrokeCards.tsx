import { testIdProps } from '@/ui/testIdProps.ts'
import { startAfter } from '../../kit/startAfter.ts'
import type { CemingSoul } from './CemingSoul.ts'

/** A Latin name can bring forty letters: all of them have to be in sight. */
function cardLook(count: number) {
  if (count <= 4) return { gap: 'gap-12', card: 'h-104 w-72 rounded-14', sign: 'text-38', strokes: 'text-13' }
  if (count <= 15) return { gap: 'gap-9', card: 'h-76 w-54 rounded-10', sign: 'text-26', strokes: 'text-11' }
  return { gap: 'gap-6', card: 'h-54 w-40 rounded-8', sign: 'text-18', strokes: 'text-10' }
}

/** The characters of the name, with their strokes, as they are counted. */
export function StrokeCards({ chars }: Pick<CemingSoul, 'chars'>) {
  const look = cardLook(chars.length)
  return (
    <div className={`flex flex-wrap justify-center ${look.gap}`}>
      {chars.map(({ ch, n }, index) => (
        <div
          // biome-ignore lint/suspicious/noArrayIndexKey: a character may come twice
          key={index}
          className={`nc-card-in flex flex-col items-center justify-center gap-[0.5em] border border-[rgba(232,226,212,.2)] bg-[rgba(232,226,212,.05)] ${look.card}`}
          style={startAfter(0.46 * index)}
          {...testIdProps(`name-cast-stroke-${index}`)}
        >
          <span className={`font-brush text-ink leading-none ${look.sign}`}>{ch}</span>
          <span className={`whitespace-nowrap font-body text-ink-soft leading-none ${look.strokes}`}>
            {n} 画
          </span>
        </div>
      ))}
    </div>
  )
}
