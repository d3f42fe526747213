/*
 * Offers the kinds of relation as a radio group of chips, in the order of `RELATION_KINDS`. The
 * caller holds the choice: the chip equal to `value` is checked, and with `null` none is.
 */
import { relationLabels } from '@/shared/birth/subjectLabels.ts'
import { RELATION_KINDS, type RelationKind } from '@/shared/Subject.ts'
import { classNames } from '@/ui/classNames.ts'
import { TapBox } from '@/ui/TapBox.tsx'

interface RelationChipsProps {
  value: RelationKind | null
  /**
   * A tap on the chosen chip reports the same kind again; no tap clears the choice.
   */
  onChange: (relation: RelationKind) => void
  /**
   * Full pills instead of slightly rounded corners; `SubjectForm` asks for them on dark screens.
   */
  isRound: boolean
}

export const RelationChips = ({ value, onChange, isRound }: RelationChipsProps) => (
  <div role="radiogroup" aria-label="关系" className="flex flex-wrap gap-8">
    {RELATION_KINDS.map(kind => (
      <TapBox
        key={kind}
        role="radio"
        aria-checked={kind === value}
        className={classNames(
          'tap-area relative cursor-pointer select-none border px-14 py-7 font-body text-13 transition-colors',
          isRound ? 'rounded-full' : 'rounded-8',
          kind === value
            ? 'border-cinnabar bg-cinnabar-soft text-cinnabar in-[.tv-subject-dark]:text-ink'
            : 'border-hair bg-paper text-ink-faint',
        )}
        onClick={() => onChange(kind)}
      >
        {relationLabels[kind]}
      </TapBox>
    ))}
  </div>
)
