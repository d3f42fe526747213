/*
 * Shows the birth wheels empty, with a lunar leap month, and dark with dates only. Each example
 * owns its value: the wheels report changes into state, a line of text prints that state, and two
 * buttons overwrite it to prove that the wheels follow a value set from outside.
 */
import { useState } from 'react'
import { type BirthValue, EMPTY_BIRTH_VALUE } from '@/shared/birth/BirthValue.ts'
import { formatBirthLine } from '@/shared/birth/birthText.ts'
import type { Calendar } from '@/shared/Subject.ts'
import { BirthWheelPicker } from '@/ui/wheel/BirthWheelPicker.tsx'
import { Example } from '../Example.tsx'

/**
 * Month -6 is the leap sixth month, which lunar year 2025 has. The button that sets a date spreads
 * this value and replaces only the month, so the constant itself stays unchanged.
 */
const MIDSUMMER: BirthValue = {
  birthYear: 2025,
  birthMonth: -6,
  birthDay: 12,
  birthHour: 8,
  birthMinute: 30,
}

/** Birth wheels. The texts below each one set its value from outside. */
export function Wheels() {
  return (
    <div className="flex flex-col gap-24">
      <Example label="nothing set">
        <WheelExample name="solar" initial={EMPTY_BIRTH_VALUE} />
      </Example>
      <Example label="lunar, a leap month">
        <WheelExample name="lunar" initial={MIDSUMMER} calendar="lunar" />
      </Example>
      <Example label="dark, date only">
        <div className="rounded-card bg-ink p-12">
          <WheelExample name="dark" initial={EMPTY_BIRTH_VALUE} tone="dark" granularity="day" />
        </div>
      </Example>
    </div>
  )
}

interface WheelExampleProps {
  name: string
  initial: BirthValue
  calendar?: Calendar
  tone?: 'light' | 'dark'
  granularity?: 'minute' | 'day'
}

/**
 * Leaving out tone or granularity passes undefined on, so the picker decides. The calendar needs a
 * default here because the printed line uses it too.
 */
function WheelExample({ name, initial, calendar = 'solar', tone, granularity }: WheelExampleProps) {
  // The initial value counts only on the first render; later changes come from the wheels or the
  // buttons. An unset year is NaN, which equals nothing, itself included, hence the Number.isNaN
  // test below.
  const [value, setValue] = useState(initial)
  return (
    <div data-testid={`wheels.${name}`}>
      <BirthWheelPicker
        value={value}
        onChange={setValue}
        calendar={calendar}
        tone={tone}
        granularity={granularity}
      />
      <p className="flex justify-between py-8 font-ui text-12 text-ink-faint">
        <span data-testid={`wheels.${name}.value`}>
          {Number.isNaN(value.birthYear) ? 'nothing yet' : formatBirthLine({ ...value, calendar })}
        </span>
        <button type="button" onClick={() => setValue({ ...MIDSUMMER, birthMonth: 8 })}>
          2025-08-12
        </button>
        <button type="button" onClick={() => setValue(EMPTY_BIRTH_VALUE)}>
          清空
        </button>
      </p>
    </div>
  )
}
