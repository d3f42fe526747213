/*
 * Shows the contacts as rows that open on a tap and can be swiped to reveal deletion, or a hint
 * when there are none. It only passes the chosen contact on: opening and deleting are up to the
 * caller.
 */
import type { Subject } from '@/shared/Subject.ts'
import { Icon } from '@/ui/Icon.tsx'
import { Phrases } from '@/ui/Phrases.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { subjectRowStatus } from '../subjects/subjectRowStatus.ts'
import { SwipeDeleteRow } from './SwipeDeleteRow.tsx'

interface ContactListProps {
  contacts: readonly Subject[]
  onOpen: (contact: Subject) => void
  /**
   * Called as soon as the delete button is tapped, so any question to the user has to come from
   * the caller.
   */
  onDelete: (contact: Subject) => void
}

export function ContactList({ contacts, onOpen, onDelete }: ContactListProps) {
  if (contacts.length === 0) {
    return (
      <div className="flex flex-col gap-8 px-12 pt-40 text-center font-body text-14 text-ink-soft leading-[1.7]">
        <p>还没有添加亲友。</p>
        <p className="text-balance text-13 text-ink-soft">
          <Phrases>填写生辰，便于为亲友排盘以及合盘；填写真实姓名，便于为亲友解名。</Phrases>
        </p>
      </div>
    )
  }
  // The line goes between rows: of three contacts, those at index 0 and 1 get one and index 2
  // doesn't. With the id as key, a swiped row keeps its position state when another contact
  // disappears.
  return (
    <div className="mt-12">
      {contacts.map((contact, index) => (
        <SwipeDeleteRow
          key={contact.id}
          border={index < contacts.length - 1}
          onOpen={() => onOpen(contact)}
          onDelete={() => onDelete(contact)}
        >
          <div
            className="flex min-h-72 items-center gap-8 px-4 py-16"
            {...testIdProps(`contact.${contact.id}`)}
          >
            <span className="min-w-0 flex-1 truncate font-serif text-18 text-ink">{contact.label}</span>
            <span className="shrink-0 font-ui text-12 text-ink-soft">{subjectRowStatus(contact).label}</span>
            <Icon name="chevron-right" size={16} color="ink-ghost" />
          </div>
        </SwipeDeleteRow>
      ))}
    </div>
  )
}
