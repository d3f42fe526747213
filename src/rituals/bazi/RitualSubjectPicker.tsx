/*
 * Lists the people a chart can be cast for: the user first, then the contacts, then a row for
 * somebody new. The rows come from `candidates` alone; the subject records only supply the birth
 * line under a contact. It keeps no state and reports a click through `onPick` or `onAddNew`,
 * leaving the caller to act on it.
 */
import { birthAndGenderLine } from '@/shared/birth/birthText.ts'
import type { Subject } from '@/shared/Subject.ts'
import { Icon } from '@/ui/Icon.tsx'
import { NewPersonRow, PersonRow } from '../kit/PersonRow.tsx'
import { PeopleCaption, RitualPeoplePanel } from '../kit/RitualPeoplePanel.tsx'
import { findSubjectById } from '../kit/subjects/findSubjectById.ts'
import type { RitualCandidate } from '../payloads/ritualCandidates.ts'

interface RitualSubjectPickerProps {
  candidates: readonly RitualCandidate[]
  selfSubject: Subject | null
  /**
   * May be undefined, as it is while the caller's query has no data; the contact rows are shown
   * all the same.
   */
  contactSubjects?: readonly Subject[]
  pending?: boolean
  onPick: (candidate: RitualCandidate) => void
  onAddNew: () => void
}

export function RitualSubjectPicker({
  candidates,
  selfSubject,
  contactSubjects,
  pending = false,
  onPick,
  onAddNew,
}: RitualSubjectPickerProps) {
  // Without a self candidate the caption 自己 still stands, with no row below it.
  const self = candidates.find(({ kind }) => kind === 'self')
  const contacts = candidates.filter(({ kind }) => kind === 'contact')

  // Prefers the full record. Where none is found, the candidate's own flag still tells whether a
  // birth is known, so a row reads 生辰已填 or 未填生辰 instead of staying blank.
  function birthLine({ id, hasBirth }: RitualCandidate): string {
    const subject = findSubjectById(id, selfSubject, contactSubjects)
    if (subject) return birthAndGenderLine(subject)
    return hasBirth ? '生辰已填' : '未填生辰'
  }

  return (
    <RitualPeoplePanel title="为谁排盘" pending={pending} listClassName={pending ? 'opacity-58' : undefined}>
      <PeopleCaption>自己</PeopleCaption>
      {self && (
        <PersonRow
          label={self.label}
          line="用你自己的生辰排盘"
          isLit
          end={<Icon name="chevron-right" size={16} color="cinnabar-2" />}
          onClick={() => onPick(self)}
          testId="chat.liuyao.subject-row"
        />
      )}
      <PeopleCaption className="mt-14">{`亲朋好友${contacts.length > 0 ? ` · ${contacts.length} 位` : ''}`}</PeopleCaption>
      {contacts.length === 0 && (
        <p className="font-body text-14 text-ink-faint leading-[1.7]">
          还没有添过亲友——添一位，往后给 TA 算便能直接选。
        </p>
      )}
      {contacts.map(contact => (
        <PersonRow
          key={contact.id}
          label={contact.label}
          line={birthLine(contact)}
          end={<Icon name="chevron-right" size={16} color="ink-faint" />}
          onClick={() => onPick(contact)}
          testId="chat.liuyao.subject-row"
        />
      ))}
      <NewPersonRow className="mt-4" onClick={onAddNew} testId="chat.liuyao.subject-add">
        ＋ 新的人
      </NewPersonRow>
    </RitualPeoplePanel>
  )
}
