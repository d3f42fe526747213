/*
 * Lists the user, the contacts and a button for a new person, and hands the tapped one's id to the
 * caller. It keeps no selection of its own: `selectedId` is compared with each row, and without it
 * no row is selected.
 */
import { birthAndGenderLine } from '@/shared/birth/birthText.ts'
import { selfSubjectHint } from '@/shared/birth/subjectLabels.ts'
import type { Subject } from '@/shared/Subject.ts'
import { AddPersonButton } from './AddPersonButton.tsx'
import { FormSection } from './FormSection.tsx'
import { SubjectRow } from './SubjectRow.tsx'

interface SubjectPickerProps {
  /**
   * Without a record the row still stands there under the title "我" and can be picked, so the
   * caller has to cope with a user who isn't on record.
   */
  self: Subject | null
  contacts: readonly Subject[]
  /** What the person is picked for: "gua", "guanxiang" or another ritual. */
  mode: string
  /** "self" or the id of a contact. */
  selectedId?: string
  /**
   * Gets the word "self" for the user, not the id of their record; for the others it gets the
   * contact's id.
   */
  onPick: (id: string) => void
  onAddNew: () => void
}

/** Whom a question is about: the user, somebody they know, or a new person. */
export function SubjectPicker({ self, contacts, mode, selectedId, onPick, onAddNew }: SubjectPickerProps) {
  // With three contacts the caption reads "亲朋好友 · 3 位". With none the count is dropped and a hint
  // takes the place of the rows, while the button for a new person stays.
  return (
    <div className="flex flex-col gap-20">
      <FormSection caption="自己">
        <SubjectRow
          id="self"
          title={self?.label || '我'}
          hint={selfSubjectHint(mode)}
          accent
          selected={selectedId === 'self'}
          onClick={() => onPick('self')}
        />
      </FormSection>
      <FormSection caption={contacts.length > 0 ? `亲朋好友 · ${contacts.length} 位` : '亲朋好友'}>
        {contacts.length === 0 && (
          <p className="font-body text-13 text-ink-ghost leading-[1.6]">
            还没有添过亲友——添一位,往后给 TA 算便能直接选。
          </p>
        )}
        {contacts.map(contact => (
          <SubjectRow
            key={contact.id}
            id={contact.id}
            title={contact.label}
            hint={birthAndGenderLine(contact)}
            accent={false}
            selected={selectedId === contact.id}
            onClick={() => onPick(contact.id)}
          />
        ))}
        <AddPersonButton onClick={onAddNew}>＋ 新的人</AddPersonButton>
      </FormSection>
    </div>
  )
}
