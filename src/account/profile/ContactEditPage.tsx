/*
 * Adds a contact, or edits the one whose id is in the page query. The form's result runs through
 * `submit`; an edit is first merged with a freshly loaded record and then handed to the guard,
 * which either calls `save` at once or asks through the dialog first. A new contact goes straight
 * to `save`. The page is left only after the request has succeeded.
 */
import { useState } from 'react'
import { backOrHome } from '@/navigation/backOrHome.ts'
import { useLeavePage } from '@/navigation/useLeavePage.ts'
import { withLoginRequired } from '@/navigation/withLoginRequired.tsx'
import { wrapPage } from '@/navigation/wrapPage.ts'
import { usePageQuery } from '@/pagestack/usePageQuery.ts'
import { CONTACT_EDIT_PAGE_PATH } from '@/shared/pagePaths.ts'
import type { SubjectBody } from '@/shared/Subject.ts'
import { reloadProfileMe } from '@/state/hooks/profileHooks.ts'
import { useContactSubjects, useCreateContactSubject, useUpdateSubject } from '@/state/hooks/subjectHooks.ts'
import { Button } from '@/ui/Button.tsx'
import { PageShell } from '@/ui/frame/PageShell.tsx'
import { SecondaryPageHeader } from '@/ui/frame/SecondaryPageHeader.tsx'
import { LoadState } from '@/ui/LoadState.tsx'
import { SubjectForm } from '../subjects/SubjectForm.tsx'
import { createOwnChanges } from './createOwnChanges.ts'
import { FormIntro } from './FormIntro.tsx'
import { useBaziReportGuard } from './useBaziReportGuard.tsx'

export function ContactEditPage() {
  const { id } = usePageQuery()
  const contacts = useContactSubjects()
  // Null both without an id and for an id that isn't in the list; the page tells the two apart by
  // `id`.
  const contact = (id && contacts.data?.find(one => one.id === id)) || null
  const createContact = useCreateContactSubject()
  // A contact that was just added is in the list before this page is gone.
  const ownId = id || createContact.data?.id
  const updateSubject = useUpdateSubject()
  const leavePage = useLeavePage()
  // Kept in state so that every submit of this page gets the same function: it remembers what was
  // sent before, and a new one on each render would forget it.
  const [withOwnChanges] = useState(createOwnChanges)
  const guard = useBaziReportGuard()

  // A rejected request skips `leavePage` and reaches whoever called `save`, so the entries stay on
  // screen.
  async function save(body: SubjectBody) {
    if (id) await updateSubject.mutateAsync({ id, body })
    else await createContact.mutateAsync(body)
    leavePage()
  }

  async function submit(edited: SubjectBody, opened: SubjectBody) {
    if (!id) return save(edited)
    // The list behind `contacts` may be older than the last change made elsewhere, so both the
    // merge and the guard compare with a fresh copy.
    const { contacts: onRecord } = await reloadProfileMe()
    const current = onRecord.find(one => one.id === id)
    // If the contact is gone from the record, the empty object makes every field come from the
    // form, and the guard saves without a question.
    await guard.submit(withOwnChanges(current ?? {}, edited, opened), save, current)
  }

  return (
    <PageShell
      header={<SecondaryPageHeader title={id ? '改一改' : '添一位亲友'} onBack={backOrHome} />}
      bodyClassName="px-20 pt-16 pb-32"
      overlay={guard.dialog}
    >
      <LoadState of={[contacts]} loadingText="加载中…" />
      {contacts.data && id && !contact && <ContactMissing />}
      {contacts.data && (contact || !id) && (
        <>
          <FormIntro>给这位亲友起个称呼，报上生辰。老师替你存着，往后给 TA 算便不必再问。</FormIntro>
          <SubjectForm
            initial={contact}
            requireLabel
            takenLabels={contacts.data.filter(one => one.id !== ownId).map(one => one.label)}
            submitLabel={id ? '保 存' : '记 下'}
            pending={createContact.isPending || updateSubject.isPending}
            minorGate
            guardianConsentMode
            staysOverLogin
            onSubmit={submit}
          />
        </>
      )}
    </PageShell>
  )
}

const ContactMissing = () => (
  <div className="flex flex-col items-center gap-24 pt-96 font-body text-14 text-ink-soft">
    没找到这位亲友
    <Button variant="secondary" className="w-full" onClick={backOrHome}>
      返回
    </Button>
  </div>
)

export default wrapPage(withLoginRequired(ContactEditPage, CONTACT_EDIT_PAGE_PATH))
