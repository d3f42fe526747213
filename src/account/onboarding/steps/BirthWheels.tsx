import { WheelPickerGroup } from '@/ui/wheel/WheelPickerGroup.tsx'
import type { OnboardingBirth } from '../onboardingBirth.ts'
import { ONBOARDING_WHEEL_SKIN } from './onboardingWheelSkin.ts'

/** Two wheels can come to rest in the same frame: each changes what the other has left. */
export type ChangeBirth = (change: (birth: OnboardingBirth) => OnboardingBirth) => void

interface BirthWheelsProps {
  columns: readonly string[][]
  indices: readonly number[]
  testIds: readonly string[]
  pick: (birth: OnboardingBirth, column: number, row: number) => OnboardingBirth
  onChange: ChangeBirth
}

const COLORS = {
  activeColor: 'var(--ink-warm)',
  inactiveColor: 'var(--ink-warm)',
  hairColor: 'var(--ink-warm-12)',
}

export const BirthWheels = ({ columns, indices, testIds, pick, onChange }: BirthWheelsProps) => (
  <div className="flex flex-1 shrink-0 basis-auto animate-rise-in flex-col justify-center [animation-delay:120ms]">
    <WheelPickerGroup
      columns={columns.map((rows, column) => ({ rows, testIdBase: testIds[column] }))}
      indices={indices}
      onPick={(column, row) => onChange(birth => pick(birth, column, row))}
      colors={COLORS}
      skin={ONBOARDING_WHEEL_SKIN}
    />
  </div>
)
