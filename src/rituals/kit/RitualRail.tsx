/*
 * Draws the steps of a ritual as a row of thin bars, lit up to and including the current one. The
 * same numbers are given to screen readers as a progress bar.
 */
import { classNames } from '@/ui/classNames.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import './ritualRail.css'

interface RitualRailProps {
  /**
   * The texts are React keys, so they must differ. With four steps and `index` 1, places 0 and 1
   * are lit and the bar reports 2 of 4, named by `steps[1]`.
   */
  steps: readonly string[]
  /** The step that goes on now. */
  index: number
  /** Gives the light its colour. */
  className: string
  testId: string
}

/** How far a ritual has come. */
export const RitualRail = ({ steps, index, className, testId }: RitualRailProps) => (
  <div
    role="progressbar"
    aria-valuenow={index + 1}
    aria-valuemax={steps.length}
    aria-valuetext={steps[index]}
    className={classNames(
      'tv-ritual-rail pointer-events-none absolute left-1/2 z-60 flex w-[152px] -translate-x-1/2 gap-[4px]',
      className,
    )}
    {...testIdProps(testId)}
  >
    {steps.map((step, place) => (
      <span
        key={step}
        className={classNames(
          'h-[2px] flex-1 rounded-[2px] transition-colors duration-550',
          place <= index ? 'bg-current' : 'bg-[rgba(213,205,192,.2)]',
        )}
      />
    ))}
  </div>
)
