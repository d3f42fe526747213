/*
 * Puts the settings page together from the profile, the account rows, the debug section and the
 * logout button. The profile is fetched when the page renders and again through `usePageShow`, and
 * its result goes to the load state and to the two profile parts. Only those two depend on the
 * data; the rest needs no profile.
 */
import { quietApiClient } from '@/api/apiClient.ts'
import { backOrHome } from '@/navigation/backOrHome.ts'
import { withLoginRequired } from '@/navigation/withLoginRequired.tsx'
import { wrapPage } from '@/navigation/wrapPage.ts'
import { usePageShow } from '@/pagestack/usePageShow.ts'
import { routeNavigator } from '@/platform/routeNavigator.ts'
import {
  APP_INFO_PAGE_PATH,
  CONTACT_US_PAGE_PATH,
  LEGAL_PAGE_PATH,
  SECURITY_PAGE_PATH,
  SETTINGS_PAGE_PATH,
} from '@/shared/pagePaths.ts'
import { useProfileMe } from '@/state/hooks/profileHooks.ts'
import { classNames } from '@/ui/classNames.ts'
import { PageShell } from '@/ui/frame/PageShell.tsx'
import { SecondaryPageHeader } from '@/ui/frame/SecondaryPageHeader.tsx'
import { LoadState } from '@/ui/LoadState.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { DebugSection } from './DebugSection.tsx'
import { LogoutButton } from './LogoutButton.tsx'
import { ProfileHead } from './ProfileHead.tsx'
import { ProfileSection } from './ProfileSection.tsx'
import { SettingsRow } from './SettingsRow.tsx'
import { SettingsSection } from './SettingsSection.tsx'
import { VersionRow } from './VersionRow.tsx'

export function SettingsPage() {
  const profile = useProfileMe(true, quietApiClient)
  // Other pages opened from here can change what the profile says, so it is fetched again on
  // showing. `void` drops the promise, since nothing here waits for it.
  usePageShow(() => void profile.refetch())

  // The content waits for the loading to end, not for data. After a failed fetch the security,
  // legal and logout entries therefore still appear, with some padding where the profile head
  // would stand.
  return (
    <PageShell header={<SecondaryPageHeader title="设置" onBack={backOrHome} />}>
      <LoadState of={[profile]} />
      {!profile.isLoading && (
        <div
          className={classNames('flex min-h-full flex-col pb-32', !profile.data && 'pt-32')}
          {...testIdProps('settings.page')}
        >
          {profile.data && (
            <>
              <ProfileHead profile={profile.data} />
              <ProfileSection profile={profile.data} />
            </>
          )}
          <SettingsSection title="账号与合规">
            <SettingsRow first label="账号与安全" onClick={() => routeNavigator.push(SECURITY_PAGE_PATH)} />
            <SettingsRow label="隐私与协议" onClick={() => routeNavigator.push(LEGAL_PAGE_PATH)} />
            <SettingsRow label="联系我们" onClick={() => routeNavigator.push(CONTACT_US_PAGE_PATH)} />
            <SettingsRow
              label="关于塔维"
              rowTestId="settings.about"
              onClick={() => routeNavigator.push(APP_INFO_PAGE_PATH)}
            />
            <VersionRow />
          </SettingsSection>
          <DebugSection />
          <LogoutButton />
        </div>
      )}
    </PageShell>
  )
}

/**
 * The login check goes around the page first and gets the page's own path; `wrapPage` then takes
 * the guarded component.
 */
export default wrapPage(withLoginRequired(SettingsPage, SETTINGS_PAGE_PATH))
