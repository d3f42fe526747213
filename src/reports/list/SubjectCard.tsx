/*
 * Shows a person's gender sign and birth summary in a card that is one large button. A tap goes to
 * editSubject, which picks the edit page by the kind of person and pushes it, so that going back
 * returns to the list.
 */
import { routeNavigator } from '@/platform/routeNavigator.ts'
import { formatBirthSummary, genderGlyph } from '@/shared/birth/birthText.ts'
import { CONTACT_EDIT_PAGE_PATH, PROFILE_EDIT_PAGE_PATH } from '@/shared/pagePaths.ts'
import type { Subject } from '@/shared/Subject.ts'
import { Icon } from '@/ui/Icon.tsx'
import { PaperCard } from '@/ui/PaperCard.tsx'

/** Whose reports these are; a tap leads to their data. */
export const SubjectCard = ({ subject }: { subject: Subject }) => (
  <PaperCard className="mb-24">
    <button
      type="button"
      className="flex w-full items-center gap-12 text-left"
      onClick={() => editSubject(subject)}
    >
      <span className="min-w-0 flex-1">
        <span className="block font-ui text-12 text-ink-faint">个人信息</span>
        <span className="mt-6 block font-body text-15 text-ink leading-normal">
          {genderGlyph(subject)} · {formatBirthSummary(subject)}
        </span>
      </span>
      <span className="flex shrink-0 items-center gap-2 font-body text-13 text-ink-soft">
        编辑
        <Icon name="chevron-right" color="ink-ghost" size={16} />
      </span>
    </button>
  </PaperCard>
)

/**
 * Takes only the id and kind; the edit page gets no birth data from here.
 */
function editSubject({ id, kind }: Subject) {
  // The user's own profile needs no id, whereas a contact's page must be told which contact to
  // load.
  if (kind === 'self') routeNavigator.push(PROFILE_EDIT_PAGE_PATH)
  else routeNavigator.push(CONTACT_EDIT_PAGE_PATH, { id })
}
