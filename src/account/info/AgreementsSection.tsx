/*
 * Shows the links that close the app introduction: the two legal documents, the support address
 * and the way to the contact page. The address row appears only when settings.supportEmail is set,
 * and a tap on it copies the address. The contact row pushes its page on top of the current one.
 */
import { settings } from '@config/settings.ts'
import { routeNavigator } from '@/platform/routeNavigator.ts'
import { CONTACT_US_PAGE_PATH } from '@/shared/pagePaths.ts'
import { ListRow } from '@/ui/ListRow.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { LegalDocLink } from '../legal/LegalDocLink.tsx'
import { copySupportEmail } from './copySupportEmail.ts'
import { InfoSection } from './InfoSection.tsx'

export const AgreementsSection = () => (
  <InfoSection title="协议与联系">
    <p className="mb-8 font-body text-14 text-ink-soft *:relative *:tap-area">
      <LegalDocLink doc="user" tone="body" /> · <LegalDocLink doc="privacy" tone="body" />
    </p>
    {settings.supportEmail && (
      <div {...testIdProps('app-info.support-email')}>
        <ListRow label="客服邮箱" value={settings.supportEmail} chevron={false} onClick={copySupportEmail} />
      </div>
    )}
    <div {...testIdProps('app-info.contact-link')}>
      <ListRow label="联系我们" lastInGroup onClick={() => routeNavigator.push(CONTACT_US_PAGE_PATH)} />
    </div>
  </InfoSection>
)
