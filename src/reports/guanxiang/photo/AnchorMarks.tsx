import { classNames } from '@/ui/classNames.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import type { PhotoAnchor } from '../data/GuanxiangReportData.ts'
import type { AnchorLabelPlacement } from './layoutAnchorLabels.ts'

interface AnchorMarksProps {
  anchors: readonly PhotoAnchor[]
  placements: readonly AnchorLabelPlacement[]
  /** The index of the anchor whose line is drawn. */
  selected: number | null
  onSelect: (index: number | null) => void
  /** Palms show the areas that are spoken of; on a face only the selected point shows. */
  hasZones?: boolean
}

/** The marks on the photo, each with its label in one of the columns beside. */
export const AnchorMarks = ({ anchors, placements, selected, onSelect, hasZones }: AnchorMarksProps) =>
  placements.map(placement => {
    const { index } = placement
    const isSelected = index === selected
    const { part, detail } = anchors[index] ?? {}
    const toggle = () => onSelect(isSelected ? null : index)
    return (
      <div key={index} className="contents">
        {isSelected && <LeaderLine {...placement} />}
        {hasZones ? (
          <PalmZone {...placement} isSelected={isSelected} onTap={part ? toggle : undefined} />
        ) : (
          <FaceDot {...placement} isSelected={isSelected} />
        )}
        {part && (
          <AnchorLabel
            {...placement}
            text={isSelected && detail ? `${part} · ${detail}` : part}
            isSelected={isSelected}
            onTap={toggle}
          />
        )}
      </div>
    )
  })

interface MarkProps extends AnchorLabelPlacement {
  isSelected: boolean
}

/** A mark means nothing where the photo is missing. */
const ON_PHOTO = 'group-not-data-loaded:invisible'

/** Ends in the dot of the label. */
const LeaderLine = ({ node, labelSide, labelY }: AnchorLabelPlacement) => (
  <svg
    aria-hidden="true"
    className={classNames('pointer-events-none absolute inset-0 size-full animate-mask-in', ON_PHOTO)}
  >
    <line
      className="stroke-cinnabar opacity-90"
      strokeWidth={1.6}
      x1={`${node.x}%`}
      y1={`${node.y}%`}
      x2={labelSide === 'left' ? '4%' : '96%'}
      y2={`${labelY}%`}
      {...testIdProps('guanxiang.report.canvas.line')}
    />
  </svg>
)

const FaceDot = ({ node, isSelected }: MarkProps) => (
  <span
    className={classNames(
      'pointer-events-none absolute size-14 -translate-1/2 rounded-full border-[1.5px] border-white bg-cinnabar shadow-[0_0_0_4px_rgba(165,50,42,0.26)] transition-[opacity,scale] duration-200',
      isSelected ? 'z-30' : 'scale-75 opacity-0',
      ON_PHOTO,
    )}
    style={{ left: `${node.x}%`, top: `${node.y}%` }}
  />
)

/** A second way to the label, which is the one for keys and readers. */
const PalmZone = ({ index, node, isSelected, onTap }: MarkProps & { onTap?: () => void }) => (
  <span
    role="none"
    className={classNames(
      'absolute aspect-square w-1/10 -translate-1/2 rounded-full',
      ON_PHOTO,
      isSelected
        ? 'z-30 bg-[radial-gradient(closest-side,rgba(var(--cinnabar-rgb),0.32),rgba(var(--cinnabar-rgb),0.12)_62%,transparent)]'
        : 'bg-[radial-gradient(closest-side,rgba(var(--cinnabar-rgb),0.16),rgba(var(--cinnabar-rgb),0.05)_62%,transparent)]',
    )}
    style={{ left: `${node.x}%`, top: `${node.y}%` }}
    onClick={onTap}
    {...testIdProps(`guanxiang.report.canvas.zone.${index}`)}
  />
)

interface AnchorLabelProps extends MarkProps {
  text: string
  onTap: () => void
}

/** Low enough for a full column. Between the plates a finger has room that lies under the neighbours. */
const AnchorLabel = ({ index, labelSide, labelY, text, isSelected, onTap }: AnchorLabelProps) => (
  <button
    type="button"
    aria-pressed={isSelected}
    className={classNames(
      'absolute flex h-(--label-height) max-w-[40%] items-center gap-5 rounded-full border px-7 text-11 text-on-fill leading-none [--label-height:min(1.25rem,4.5cqh)]',
      labelSide === 'left' ? 'left-[1.5%]' : 'right-[1.5%] flex-row-reverse',
      isSelected
        ? 'z-30 border-cinnabar bg-[#2b241d]'
        : 'tap-area border-transparent bg-[rgba(20,15,10,0.74)] after:-z-1',
    )}
    style={{ top: `calc(${labelY}% - var(--label-height) / 2)` }}
    onClick={onTap}
    {...testIdProps(`guanxiang.report.canvas.label.${index}`)}
  >
    <span className="size-[5px] shrink-0 rounded-full bg-cinnabar" />
    <span className="truncate pt-1 leading-[1.3]">{text}</span>
  </button>
)
