/*
 * Lists the user's contacts and lets them add, open or delete one. A deletion takes two steps: the
 * row puts its contact into `leaving`, which shows the dialog, and only `confirmDelete` sends the
 * request. Where a tap leads depends on the row's status, either to that contact's reports or to
 * the edit page.
 */
import { useState } from 'react'
import { quietApiClient } from '@/api/apiClient.ts'
import { backOrHome } from '@/navigation/backOrHome.ts'
import { withLoginRequired } from '@/navigation/withLoginRequired.tsx'
import { wrapPage } from '@/navigation/wrapPage.ts'
import { usePageShow } from '@/pagestack/usePageShow.ts'
import { notifier } from '@/platform/notifier.ts'
import { routeNavigator } from '@/platform/routeNavigator.ts'
import { CONTACT_EDIT_PAGE_PATH, CONTACTS_PAGE_PATH, MY_REPORTS_PAGE_PATH } from '@/shared/pagePaths.ts'
import type { Subject } from '@/shared/Subject.ts'
import { useContactSubjects, useDeleteSubject } from '@/state/hooks/subjectHooks.ts'
import { currentSessionNumber } from '@/state/sessionStore.ts'
import { PageShell } from '@/ui/frame/PageShell.tsx'
import { SecondaryPageHeader } from '@/ui/frame/SecondaryPageHeader.tsx'
import { LoadState } from '@/ui/LoadState.tsx'
import { ConfirmDialog } from '@/ui/layers/ConfirmDialog.tsx'
import { AddPersonButton } from '../subjects/AddPersonButton.tsx'
import { subjectRowStatus } from '../subjects/subjectRowStatus.ts'
import { ContactList } from './ContactList.tsx'

const CONTACT_DELETE_NOTICE = '这位亲友的生辰与全部报告都会一并删掉。日后要算，再报一次便是。'

export function ContactsPage() {
  const contacts = useContactSubjects(true, quietApiClient)
  // Loads the list again when the page is shown, so that changes made on the pages opened from
  // here appear.
  usePageShow(() => void contacts.refetch())
  const deleteSubject = useDeleteSubject()
  // The contact the dialog asks about; null means that no dialog is open.
  const [leaving, setLeaving] = useState<Subject | null>(null)

  const confirmDelete = () => {
    // While one deletion is under way, a confirmation does nothing and leaves the dialog open, so
    // it can be given again afterwards.
    if (!leaving || deleteSubject.isPending) return
    // The dialog closes before the server answers. A failure is therefore told in a toast, and the
    // user has to start the deletion again.
    setLeaving(null)
    // Taken before the request, so that a failure isn't told to somebody who has signed in since.
    const startedIn = currentSessionNumber()
    // Unlike the callbacks of `mutate` this hears of the end also when the page has been left.
    deleteSubject.mutateAsync(leaving.id).catch(() => {
      if (startedIn === currentSessionNumber()) notifier.toast('删除失败，请重试')
    })
  }

  return (
    <PageShell
      header={<SecondaryPageHeader title="亲朋好友" onBack={backOrHome} />}
      bodyClassName="px-20 pt-20 pb-32"
      overlay={
        <ConfirmDialog
          visible={leaving !== null}
          title={`删去 ${leaving?.label}？`}
          message={CONTACT_DELETE_NOTICE}
          cancelLabel="再想想"
          confirmLabel="删去"
          tone="danger"
          onConfirm={confirmDelete}
          onClose={() => setLeaving(null)}
        />
      }
    >
      <LoadState of={[contacts]} />
      {contacts.data && (
        <>
          <AddPersonButton onClick={() => routeNavigator.push(CONTACT_EDIT_PAGE_PATH)}>
            ＋ 添一位亲友
          </AddPersonButton>
          <ContactList contacts={contacts.data} onOpen={openContact} onDelete={setLeaving} />
        </>
      )}
    </PageShell>
  )
}

function openContact(contact: Subject) {
  if (subjectRowStatus(contact).target === 'reports')
    routeNavigator.push(MY_REPORTS_PAGE_PATH, { subjectId: contact.id })
  else routeNavigator.push(CONTACT_EDIT_PAGE_PATH, { id: contact.id })
}

export default wrapPage(withLoginRequired(ContactsPage, CONTACTS_PAGE_PATH))
