/*
 * Draws a group of wheels for a birth without knowing whether they show a date or a time: rows,
 * selection, labels and the pick rule all come in as props. When a row is picked, the parent gets
 * a function to apply to its birth rather than a finished value.
 */
import { WheelPickerGroup } from '@/ui/wheel/WheelPickerGroup.tsx'
import type { WheelCell, WheelColumnConfig } from '@/ui/wheel/wheelGeometry.ts'
import type { OnboardingBirth } from '../onboardingBirth.ts'

/** Two wheels can come to rest in the same frame: each changes what the other has left. */
export type ChangeBirth = (change: (birth: OnboardingBirth) => OnboardingBirth) => void

interface BirthWheelsProps {
  /**
   * Matched by position with indices, labels and testIds: entry n of each belongs to wheel n.
   */
  columns: readonly string[][]
  indices: readonly number[]
  labels: readonly string[]
  testIds: readonly string[]
  /**
   * Must build on the birth it is passed, or a change just made by another wheel would be lost.
   */
  pick: (birth: OnboardingBirth, column: number, row: number) => OnboardingBirth
  onChange: ChangeBirth
}

/** From the selected row outwards; the last one also stands for all rows further away. */
const CELLS: readonly [WheelCell, ...WheelCell[]] = [
  { active: true, opacity: 1, fontSize: 18, fontWeight: 600 },
  { active: false, opacity: 0.45, fontSize: 15, fontWeight: 400 },
  { active: false, opacity: 0.22, fontSize: 13, fontWeight: 400 },
  { active: false, opacity: 0.1, fontSize: 13, fontWeight: 400 },
]

export const ONBOARDING_WHEEL_SKIN: WheelColumnConfig = {
  itemH: 36,
  visibleRows: 7,
  fontClassName: 'font-body',
  // Distance 1 takes the second cell; distance 5 gives min(5, 3) = 3, the faintest one.
  cell: distance => CELLS[Math.min(distance, CELLS.length - 1)] ?? CELLS[0],
  decayRadius: 3,
  transition: 'font-size 0.14s, opacity 0.14s',
  edgeFade: false,
}

const COLORS = {
  activeColor: 'var(--ink-warm)',
  inactiveColor: 'var(--ink-warm)',
  hairColor: 'var(--ink-warm-12)',
}

export const BirthWheels = ({ columns, indices, labels, testIds, pick, onChange }: BirthWheelsProps) => (
  <div className="flex flex-1 shrink-0 basis-auto animate-rise-in flex-col justify-center [animation-delay:120ms]">
    <WheelPickerGroup
      columns={columns.map((rows, column) => ({
        label: labels[column] ?? '',
        rows,
        testIdBase: testIds[column],
      }))}
      indices={indices}
      onPick={(column, row) => onChange(birth => pick(birth, column, row))}
      colors={COLORS}
      skin={ONBOARDING_WHEEL_SKIN}
    />
  </div>
)
