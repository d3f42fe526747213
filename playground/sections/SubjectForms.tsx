/*
 * Shows the birth form twice on dark panels and the person picker once, fed with fixed data. Both
 * forms share a submit handler that fails every time, so nothing entered here is ever stored. The
 * picker is controlled: the chosen id lives in this component's state and goes back down as a
 * prop.
 */
import { useState } from 'react'
import { SubjectForm } from '@/account/subjects/SubjectForm.tsx'
import { SubjectPicker } from '@/account/subjects/SubjectPicker.tsx'
import type { Subject } from '@/shared/Subject.ts'
import { Example } from '../Example.tsx'

/**
 * The negative month marks a leap month, so -4 is the leap fourth month. It only makes sense
 * together with the lunar calendar.
 */
const MOTHER: Subject = {
  id: 'mother',
  kind: 'contact',
  label: '妈妈',
  relation: 'parent',
  calendar: 'lunar',
  gender: 'female',
  birthYear: 1963,
  birthMonth: -4,
  birthDay: 12,
  birthHour: 6,
  birthMinute: 20,
}

/**
 * Returns a rejected promise instead of throwing, so the form meets the failure as it would with a
 * real asynchronous save.
 */
const refuse = () => Promise.reject(new Error('offline'))

/** The form on paper and on a dark ritual screen, and the list to choose a person from. */
export function SubjectForms() {
  const [selectedId, setSelectedId] = useState('mother')
  return (
    <div className="flex flex-col gap-32">
      <Example label="dark, for a new person; saving fails">
        <div className="rounded-card bg-[#1d1916] p-20">
          <SubjectForm requireLabel tone="dark" submitLabel="记 下" onSubmit={refuse} guardianConsentMode />
        </div>
      </Example>
      <Example label="dark, birth only, with a suggestion that does not exist">
        <div className="rounded-card bg-[#1d1916] p-20">
          <SubjectForm
            requireLabel={false}
            tone="dark"
            prefill={{ year: 1990, month: 2, day: 31, hour: 8 }}
            submitLabel="继 续"
            onSubmit={refuse}
          />
        </div>
      </Example>
      <Example label="whom to ask about">
        <SubjectPicker
          self={null}
          contacts={[MOTHER]}
          mode="gua"
          selectedId={selectedId}
          onPick={setSelectedId}
          onAddNew={() => setSelectedId('')}
        />
      </Example>
    </div>
  )
}
