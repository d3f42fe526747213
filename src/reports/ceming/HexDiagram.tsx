/*
 * Draws two trigrams of three lines each, one under the other, below the spaced name of their
 * hexagram and an optional text. HexDiagram takes a complete model and hands each half to
 * HexLineGroup, which sets the lines and their sources on the left and the label, symbol and notes
 * on the right. Neither checks the model, so a partial one must be turned away earlier, as
 * parseHexDiagram does by returning null.
 */
import { HexLine, type HexLineModel } from '@/rituals/kit/HexLine.tsx'
import { classNames } from '@/ui/classNames.ts'
import { PaperCard } from '@/ui/PaperCard.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'

interface HexGroupLine extends HexLineModel {
  /** Where the line comes from. */
  src: string
  /**
   * Turns the source text from faint ink to cinnabar.
   */
  srcCinn: boolean
}

/** Three lines, from top to bottom. */
export interface HexGroupModel {
  /**
   * A tuple, so that a group of two or four lines doesn't type-check. The first entry is drawn on
   * top.
   */
  rows: readonly [HexGroupLine, HexGroupLine, HexGroupLine]
  label: string
  sym: string
  img: string
  note: string
}

export interface HexDiagramModel {
  hexName: string
  /**
   * Left out when there is nothing to say. Line breaks in it are kept on the page.
   */
  ganci?: string
  ben: HexGroupModel
  bian: HexGroupModel
}

/** The hexagram that a name was cast into. */
export function HexDiagram({ model: { hexName, ganci, ben, bian } }: { model: HexDiagramModel }) {
  return (
    <PaperCard {...testIdProps('hex-diagram')}>
      <div className="text-center font-brush text-20 text-ink" {...testIdProps('hex-diagram-name')}>
        {Array.from(hexName).join(' ')}
      </div>
      {ganci && (
        <div
          className="mt-4 whitespace-pre-line text-center text-13 text-cinnabar"
          {...testIdProps('hex-diagram-ganci')}
        >
          {ganci}
        </div>
      )}
      <div className="mx-auto mt-16 flex w-fit flex-col gap-10">
        <HexLineGroup group={ben} tid="hex-diagram-ben" />
        <HexLineGroup group={bian} tid="hex-diagram-bian" />
      </div>
    </PaperCard>
  )
}

/**
 * The test ids of the parts grow from tid: with hex-diagram-ben the top line is given
 * hex-diagram-ben-yl-0 and the bottom one hex-diagram-ben-yl-2.
 */
export function HexLineGroup({ group, tid }: { group: HexGroupModel; tid: string }) {
  return (
    <div className="flex items-center gap-14" {...testIdProps(tid)}>
      <div className="flex flex-col gap-8">
        {group.rows.map((line, row) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the place of a line is its identity
          <div key={row} className="flex h-9 items-center gap-8">
            <span
              className={classNames(
                'flex w-42 justify-end whitespace-nowrap text-11',
                line.srcCinn ? 'text-cinnabar' : 'text-ink-faint',
              )}
            >
              {line.src}
            </span>
            <HexLine line={line} tid={`${tid}-yl-${row}`} />
          </div>
        ))}
      </div>
      <div className="w-px self-stretch bg-hair" />
      <div className="flex min-w-0 flex-col items-center gap-2 text-center">
        <span className="font-brush text-16 text-cinnabar" {...testIdProps(`${tid}-label`)}>
          {group.label}
        </span>
        <span className="text-18 text-ink">{group.sym}</span>
        <span className="text-11 text-ink-faint">{`${group.img} · ${group.note}`}</span>
      </div>
    </div>
  )
}
