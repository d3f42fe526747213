/*
 * The screen on which a birth is checked before its chart is drawn. It keeps no state: the card
 * shows what it is handed, and the button and links call straight back to the parent, which
 * decides what follows.
 */
import { BirthCard } from '../kit/BirthCard.tsx'
import { QuietLink } from '../kit/QuietLink.tsx'
import { RitualBottomButton } from '../kit/RitualBottomButton.tsx'
import { RitualCheckScreen } from '../kit/RitualCheckScreen.tsx'
import { RitualHeading } from '../kit/RitualHeading.tsx'
import type { SubjectBirthRow } from '../payloads/subjectBirthRows.ts'

interface BaziBirthConfirmProps {
  /** Absent when the chart is the user's own. */
  name?: string
  /** Shown without rows. */
  birthSummary: string
  /**
   * Becomes an empty list when left out, and the card then has only birthSummary to go by.
   */
  rows?: readonly SubjectBirthRow[]
  eyebrow?: string
  onConfirm: () => void
  onEdit: () => void
  /**
   * Without it the link for picking someone else is not drawn.
   */
  onSwitchSubject?: () => void
}

/**
 * An empty name counts as absent here: the title then leaves out whose birth it is.
 */
export const BaziBirthConfirm = ({
  name,
  birthSummary,
  rows = [],
  eyebrow = '生辰报告 · 四柱',
  onConfirm,
  onEdit,
  onSwitchSubject,
}: BaziBirthConfirmProps) => (
  <RitualCheckScreen>
    <RitualHeading eyebrow={eyebrow} title={name ? `核对 ${name} 的生辰` : '核对生辰'} />
    <div className="mt-28 flex w-full justify-center">
      <BirthCard rows={rows} birthSummary={birthSummary} rowTestId="chat.liuyao.birth-row" />
    </div>
    <div className="mt-20 flex gap-28">
      <QuietLink onClick={onEdit} testId="chat.liuyao.birth-edit">
        改一改
      </QuietLink>
      {onSwitchSubject && (
        <QuietLink onClick={onSwitchSubject} testId="chat.liuyao.birth-switch-subject">
          换个人
        </QuietLink>
      )}
    </div>
    <RitualBottomButton onClick={onConfirm} testId="chat.liuyao.birth-confirm">
      就照这个排盘
    </RitualBottomButton>
  </RitualCheckScreen>
)
