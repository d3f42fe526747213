/*
 * Draws a cast hexagram as a table of six rows beside two trigram cards, with the dice numbers
 * above and a legend below. buildHexagramBoard turns the data into row models that already hold
 * names, flags and order, so the components here only pick colours and shapes. The heading and the
 * rows share BoardCells for their columns, and the rows and the legend share Bar and MovingDot.
 */
import type { ReactNode } from 'react'
import { classNames } from '@/ui/classNames.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { buildHexagramBoard, type HexagramData, type HexagramRowModel } from './hexagramLines.ts'
import { TrigramCard } from './TrigramCard.tsx'

/** The six lines as they were cast, the top one first, beside the two trigrams they form. */
export function HexagramBoard({ hexagram }: { hexagram: HexagramData }) {
  // The rows arrive already reversed, so they are mapped as they come; row.pos still counts from
  // the bottom and is unique, which makes it fit to be the key.
  const { up, lo, rows } = buildHexagramBoard(hexagram)
  // Either number may be missing and is then left out by itself. With both missing the box above
  // the board has no child, and empty:hidden takes away its margin too.
  const { shiNum, dongNum } = hexagram
  return (
    <div className="select-none rounded-card border border-hair bg-paper-card px-12 py-16">
      <div className="mb-12 text-right text-11 text-(color:--sheet-dice) leading-[1.6] empty:hidden">
        {shiNum !== undefined && <p>{`世应报数 ${shiNum}（→ 世在 ${shiNum} 爻）`}</p>}
        {dongNum !== undefined && <p>{`动爻报数 ${dongNum}（→ 自应数 ${dongNum} 步）`}</p>}
      </div>
      <div className="flex gap-12">
        {/* Each card stands beside the three lines it is made of. */}
        <div className="flex w-[26%] flex-col gap-8 pt-22 pb-4">
          <TrigramCard trigram={up} label="上" />
          <TrigramCard trigram={lo} label="下" />
        </div>
        <div className="min-w-0 flex-1">
          <BoardCells
            className="h-18 text-10 text-ink-faint leading-none"
            line="卦象（自下而上）"
            relation="六亲宫"
            place="爻位"
          />
          {rows.map(row => (
            <HexagramBoardRow key={row.pos} row={row} />
          ))}
        </div>
      </div>
      <div className="mt-14 flex justify-center gap-20 text-11 text-ink-faint">
        <LegendItem label="阳爻">
          <Bar className="w-22 bg-(--sheet-bar)" />
        </LegendItem>
        <LegendItem label="阴爻">
          <Bar className="w-9 bg-(--sheet-bar)" />
          <Bar className="w-9 bg-(--sheet-bar)" />
        </LegendItem>
        <LegendItem label="动爻">
          <MovingDot />
        </LegendItem>
      </div>
    </div>
  )
}

interface BoardCellsProps {
  line: ReactNode
  relation: ReactNode
  place: ReactNode
  className?: string
  relationClassName?: string
}

/**
 * The first column takes what width is left while the other two are fixed. That keeps the headings
 * above their values, so a width changed here changes for the heading and the rows alike.
 */
const BoardCells = ({ line, relation, place, className, relationClassName }: BoardCellsProps) => (
  <div className={classNames('flex items-center', className)}>
    <span className="min-w-0 flex-1 break-keep">{line}</span>
    <span className={classNames('w-60 text-center', relationClassName)}>{relation}</span>
    <span className="w-64 text-center">{place}</span>
  </div>
)

const HexagramBoardRow = ({ row }: { row: HexagramRowModel }) => (
  <div className="border-(--sheet-rule) border-b py-9" {...testIdProps(`guashu.board-row-${row.pos}`)}>
    <BoardCells
      className="text-13 text-(color:--sheet-place)"
      line={<HexagramLineGlyph yang={row.yang} moving={row.isDong} />}
      relation={row.gong}
      relationClassName={relationClass(row)}
      place={`${row.circled} ${row.posName}`}
    />
  </div>
)

/**
 * The order of the checks matches that of gong in boardRow: 世 comes before 应, and both before a
 * moving line. With shi 3, ying 6 and dong 2, rows 3 and 6 get their own colours and row 2 is
 * cinnabar. Were dong 3 as well, row 3 would keep the colour of 世 and show its movement by the
 * glyph alone.
 */
function relationClass({ isShi, isYing, isDong }: HexagramRowModel) {
  if (isShi) return 'font-bold text-(color:--sheet-self)'
  if (isYing) return 'font-bold text-(color:--sheet-other)'
  return isDong ? 'font-bold text-cinnabar' : 'text-(color:--sheet-bar)'
}

/** The dot has a column of its own, so that all bars end at the same place. */
const HexagramLineGlyph = ({ yang, moving }: { yang: boolean; moving: boolean }) => {
  const color = moving ? 'bg-cinnabar' : 'bg-(--sheet-bar)'
  // A whole line is one bar over the full width; a broken one is two equal bars with a gap, within
  // the same width.
  return (
    <span className="flex items-center">
      <span className="flex flex-1 gap-6">
        <Bar className={classNames('flex-1', color)} />
        {!yang && <Bar className={classNames('flex-1', color)} />}
      </span>
      <span className="flex w-14 justify-end">{moving && <MovingDot />}</span>
    </span>
  )
}

const Bar = ({ className }: { className: string }) => (
  <span className={classNames('h-7 rounded-2', className)} />
)

const MovingDot = () => <span className="size-8 rounded-full bg-cinnabar" />

const LegendItem = ({ label, children }: { label: string; children: ReactNode }) => (
  <span className="flex items-center gap-6">
    {label}
    <span className="flex gap-4">{children}</span>
  </span>
)
