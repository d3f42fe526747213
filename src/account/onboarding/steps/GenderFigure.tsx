/*
 * Lays a button with a round mark and a label over one figure of the gender picture. Its place is
 * measured on the full-size picture and turned into percentages, so the button keeps to its figure
 * when the picture shrinks. The selection is held by the parent, and a tap only reports the
 * gender.
 */
import type { Gender } from '@/shared/Subject.ts'
import { classNames } from '@/ui/classNames.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { designPx } from '@/ui/tokens/designPx.ts'
import { ONBOARDING_COPY } from './onboardingTexts.ts'

interface GenderFigureProps {
  gender: Gender
  isSelected: boolean
  onPick: (gender: Gender) => void
}

/** Where each figure stands in the picture of 312 × 354, and where its label begins. */
const PICTURE = { width: 312, height: 354 }
/**
 * The areas overlap in a narrow strip: the male one starts at 158 across, and the female one ends
 * at 12 + 154 = 166.
 */
const PLACES = {
  male: { left: 158, top: 18, width: 154, height: 246, labelInset: 68 },
  female: { left: 12, top: 118, width: 154, height: 236, labelInset: 74 },
}

/**
 * A left of 158 in a width of 312 gives about 50.6%.
 */
const share = (part: number, whole: number) => `${(part / whole) * 100}%`

export function GenderFigure({ gender, isSelected, onPick }: GenderFigureProps) {
  // labelInset goes through designPx and is not a share of the picture like the other four.
  const { left, top, width, height, labelInset } = PLACES[gender]
  return (
    <button
      type="button"
      aria-pressed={isSelected}
      className="absolute z-2 flex items-end gap-4 pb-2"
      style={{
        left: share(left, PICTURE.width),
        top: share(top, PICTURE.height),
        width: share(width, PICTURE.width),
        height: share(height, PICTURE.height),
        paddingLeft: designPx(labelInset),
      }}
      onClick={() => onPick(gender)}
      {...testIdProps(`onboarding.gender.${gender}`)}
    >
      <span
        className={classNames(
          'flex size-18 shrink-0 items-center justify-center rounded-full border-[1.5px] transition-colors duration-200',
          isSelected ? 'border-ochre bg-ochre' : 'border-ink-warm/28',
        )}
      >
        {isSelected && <span className="size-8 rounded-full bg-paper-bright" />}
      </span>
      <span className="font-body text-28 text-ink-warm leading-none">{ONBOARDING_COPY.gender[gender]}</span>
    </button>
  )
}
