/*
 * Shows the user's own record and their contacts as two rows of the settings. One status computed
 * from the own record supplies both the text of the first row and the page that a tap on it opens.
 */
import { routeNavigator } from '@/platform/routeNavigator.ts'
import type { ProfileOverview } from '@/shared/ProfileOverview.ts'
import { CONTACTS_PAGE_PATH, MY_REPORTS_PAGE_PATH, PROFILE_EDIT_PAGE_PATH } from '@/shared/pagePaths.ts'
import { subjectRowStatus } from '../subjects/subjectRowStatus.ts'
import { SettingsRow } from './SettingsRow.tsx'
import { SettingsSection } from './SettingsSection.tsx'

interface ProfileSectionProps {
  profile: ProfileOverview
}

export function ProfileSection({ profile: { self, contacts } }: ProfileSectionProps) {
  const { label, target } = subjectRowStatus(self)

  const openSelf = () => {
    // With three reports the row reads "报告 · 3" and opens the reports. With none, or without a
    // record, it leads to the edit page, which needs no id.
    if (self && target === 'reports') routeNavigator.push(MY_REPORTS_PAGE_PATH, { subjectId: self.id })
    else routeNavigator.push(PROFILE_EDIT_PAGE_PATH)
  }

  return (
    <SettingsSection title="资料">
      <SettingsRow first label="个人信息" value={label} rowTestId="settings.self" onClick={openSelf} />
      <SettingsRow
        label="亲朋好友"
        value={contacts.length > 0 ? `${contacts.length} 位` : '未添加'}
        onClick={() => routeNavigator.push(CONTACTS_PAGE_PATH)}
      />
    </SettingsSection>
  )
}
