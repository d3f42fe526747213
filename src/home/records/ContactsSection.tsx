/*
 * Shows the first few contacts of the user as tiles in a row, next to a button for adding one. The
 * query's data and pending state decide what fills the first three columns: placeholders, a retry
 * tile, a guide for an empty list, or the contacts themselves. The button stays in the fourth
 * column in each of these cases. A tap on a contact opens the reports page with that contact's id.
 */
import { routeNavigator } from '@/platform/routeNavigator.ts'
import { relationLabels } from '@/shared/birth/subjectLabels.ts'
import { CONTACT_EDIT_PAGE_PATH, CONTACTS_PAGE_PATH, MY_REPORTS_PAGE_PATH } from '@/shared/pagePaths.ts'
import type { Subject } from '@/shared/Subject.ts'
import { useContactSubjects } from '@/state/hooks/subjectHooks.ts'
import { classNames } from '@/ui/classNames.ts'
import { Icon } from '@/ui/Icon.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { SectionHeader } from '../SectionHeader.tsx'
import { LoadFailure } from './LoadFailure.tsx'
import { PlaceholderTiles } from './PlaceholderTiles.tsx'

/**
 * Sets both the number of placeholders and the cut of the list. It has to agree with the three
 * equal columns of the grid, which the guide and the failure tile span as a whole.
 */
const SHOWN_CONTACTS = 3

/** The people whose charts the user keeps. */
export function ContactsSection() {
  // Missing contacts mean either loading or failure, and isPending tells the two apart. An empty
  // array is a real answer and leads to the guide. The header counts the whole list: with five
  // contacts it says 5 above three tiles.
  const { data: contacts, isPending, refetch } = useContactSubjects()
  return (
    <section className="flex flex-col gap-10" {...testIdProps('home.contacts')}>
      <SectionHeader
        title="亲友档案"
        // Nobody is told that they have none while that isn't known.
        rightText={contacts ? `已建档 ${contacts.length} 人` : '更多'}
        onRight={() => routeNavigator.push(CONTACTS_PAGE_PATH)}
        tid="home.contacts.head"
        marginBottom={0}
      />
      <div className="grid min-h-88 grid-cols-[1fr_1fr_1fr_calc(66*var(--spacing))] gap-12 font-keben text-ink leading-[1.4]">
        {isPending && <PlaceholderTiles count={SHOWN_CONTACTS} />}
        {!contacts && !isPending && (
          <LoadFailure text="亲友没能加载出来" onRetry={refetch} tid="home.contacts.retry" />
        )}
        {contacts?.length === 0 && (
          <div
            className="col-span-3 flex flex-col items-center justify-center gap-6 tv-glass-card rounded-12 opacity-72"
            {...testIdProps('home.contacts.guide')}
          >
            <span className="text-11">建档后可与你合盘</span>
            <span className="text-10 text-ink-warm-60">看缘分 · 相处 · 婚配</span>
          </div>
        )}
        {contacts?.slice(0, SHOWN_CONTACTS).map(contact => (
          <ContactTile key={contact.id} contact={contact} />
        ))}
        <button
          type="button"
          className="col-start-4 flex flex-col items-center justify-center gap-6 tv-glass-card rounded-12 text-10 opacity-72 active:opacity-50"
          onClick={() => routeNavigator.push(CONTACT_EDIT_PAGE_PATH)}
          {...testIdProps('home.contacts.add')}
        >
          <Icon name="plus" color="ink-soft" size={15} />
          建档
        </button>
      </div>
    </section>
  )
}

/**
 * A contact without a relation gets a grey tag that says so, and a missing report count is read as
 * 0, which shows the text for no reports. The button's min-w-0 lets its column stay narrow, so
 * that a long label is truncated instead of widening the grid.
 */
const ContactTile = ({ contact: { id, label, relation, reportCount = 0 } }: { contact: Subject }) => (
  <button
    type="button"
    className="flex min-w-0 flex-col items-center justify-center tv-glass-card rounded-12 px-2 py-10"
    onClick={() => routeNavigator.push(MY_REPORTS_PAGE_PATH, { subjectId: id })}
    {...testIdProps('home.contacts.person')}
  >
    <span
      className={classNames(
        'rounded-4 px-5 text-10 leading-[calc(16*var(--spacing))]',
        relation ? 'bg-ochre/12 text-ochre' : 'bg-ink/7 text-ink-warm-50',
      )}
      {...testIdProps('home.contacts.person.relation')}
    >
      {relation ? relationLabels[relation] : '未知'}
    </span>
    <span className="mt-6 w-full truncate text-16">{label}</span>
    <span className="mt-4 text-10 text-ink-warm-50">
      {reportCount > 0 ? `${reportCount}份报告` : '暂无报告'}
    </span>
  </button>
)
