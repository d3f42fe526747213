/*
 * Lets the user check the birth on record before the search for a day, or go on without one. The
 * frame decides between the card with the birth and the card for a missing one, and the wording of
 * the link and the button follows the same flag. Both cards lead on: confirming answers the step,
 * while the link opens the form.
 */
import { testIdProps } from '@/ui/testIdProps.ts'
import { BirthCard } from '../../kit/BirthCard.tsx'
import { QuietLink } from '../../kit/QuietLink.tsx'
import { RitualBottomButton } from '../../kit/RitualBottomButton.tsx'
import { RitualCheckScreen } from '../../kit/RitualCheckScreen.tsx'
import { RitualHeading } from '../../kit/RitualHeading.tsx'
import type { SubjectBirthRow } from '../../payloads/subjectBirthRows.ts'
import type { ZeshiBirthFrame } from '../zeshiFrame.ts'

interface ZeshiBirthStepProps {
  frame: ZeshiBirthFrame
  /**
   * Not part of the frame: the parent builds them from the user's own record, and they are passed
   * on only when the frame reports a birth.
   */
  birthRows: readonly SubjectBirthRow[]
  /**
   * There is no separate way to decline: the button sends hasBirth as it is, true for a recorded
   * birth and false for none.
   */
  onAnswer: (answer: { useBirth: boolean }) => void
  onEdit: () => void
}

/** With the user's birth the master also leaves out the days that clash with it. */
export const ZeshiBirthStep = ({ frame, birthRows, onAnswer, onEdit }: ZeshiBirthStepProps) => {
  // The event is added to the line above the title only if it is known. An empty birthSummary is
  // replaced by a general sentence.
  const { hasBirth, birthSummary, event } = frame
  return (
    <RitualCheckScreen testId="zeshi.birth">
      <RitualHeading eyebrow={event ? `择 时 · ${event}` : '择 时'} title="核对生辰" />
      <div className="mt-28 mb-20 flex w-full justify-center">
        {hasBirth ? (
          <BirthCard
            rows={birthRows}
            birthSummary={birthSummary || '已记录生辰，可按你的属相细择'}
            rowTestId="zeshi.birth.row"
          />
        ) : (
          <NoBirthCard />
        )}
      </div>
      <QuietLink onClick={onEdit} testId="zeshi.birth.edit">
        {hasBirth ? '改一改' : '补全生辰'}
      </QuietLink>
      <RitualBottomButton onClick={() => onAnswer({ useBirth: hasBirth })} testId="zeshi.birth.confirm">
        {hasBirth ? '就照这个择吉' : '按通书择吉'}
      </RitualBottomButton>
    </RitualCheckScreen>
  )
}

/**
 * Says that a birth is optional and what adding one brings, so the user can choose between the
 * link and the button below.
 */
const NoBirthCard = () => (
  <div
    className="w-full max-w-304 rounded-16 border border-hair border-dashed px-20 py-22 text-center font-body"
    {...testIdProps('zeshi.birth.none')}
  >
    <p className="text-16 text-ink">还没留生辰</p>
    <p className="mt-10 text-13 text-ink-faint leading-[1.8]">
      补上，能替你避开与你相冲的日子；
      <br />
      不补也行，按通书择。
    </p>
  </div>
)
