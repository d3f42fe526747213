/*
 * Offers the two genders by handing its props on to `SegmentedControl` with a fixed list of
 * options; null, an empty string or no value leaves both unselected.
 */
import type { Gender } from '@/shared/Subject.ts'
import { SegmentedControl, type SegmentOption } from './SegmentedControl.tsx'

export const GENDER_OPTIONS: readonly SegmentOption<Gender>[] = [
  { key: 'male', label: '男' },
  { key: 'female', label: '女' },
]

interface GenderSegmentedControlProps {
  value?: Gender | '' | null
  onChange: (gender: Gender) => void
  className?: string
  tone?: 'light' | 'dark'
}

export const GenderSegmentedControl = (props: GenderSegmentedControlProps) => (
  <SegmentedControl options={GENDER_OPTIONS} {...props} />
)
