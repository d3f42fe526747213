/*
 * Draws one person to choose from as a toggle button, with the state held by its parent. Selection
 * sets the colours and `aria-pressed`, and the entry for a new person differs by its dashed border
 * and plus sign.
 */
import { classNames } from '@/ui/classNames.ts'
import { chromeTones } from '@/ui/frame/chromeTones.ts'
import { Icon } from '@/ui/Icon.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import type { SubjectOption } from './scenarioSubjects.ts'

interface SubjectChipProps {
  option: SubjectOption
  isSelected: boolean
  /**
   * Just fades the chip. The button isn't disabled, since the parent answers a tap on a blocked
   * person with a notice.
   */
  isBlocked: boolean
  onClick: () => void
}

export function SubjectChip({ option: { kind, label }, isSelected, isBlocked, onClick }: SubjectChipProps) {
  const isNew = kind === 'new'
  return (
    <button
      type="button"
      aria-pressed={isSelected}
      className={classNames(
        'flex h-34 shrink-0 cursor-pointer items-center gap-3 whitespace-nowrap rounded-full border px-12 text-14',
        isSelected ? 'border-ochre-35 bg-ochre-10 text-ochre-d' : 'border-hair bg-paper-card text-ink-soft',
        isNew && 'border-dashed',
        isBlocked && 'opacity-40',
      )}
      onClick={onClick}
      {...testIdProps(`chat.scenario.subject.${label}`)}
    >
      {isNew && <Icon name="plus" size={13} color={isSelected ? chromeTones.accent : chromeTones.soft} />}
      {label}
    </button>
  )
}
