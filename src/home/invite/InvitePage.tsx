/*
 * Hosts the invitation feature under one route, behind a login. The `screen` value in the page
 * query picks title and view from a table, and the shared shell adds header, back button and
 * padding. Links between the screens push this same route with another value.
 */
import { LegalDocument } from '@/account/legal/LegalDocument.tsx'
import { backOrHome } from '@/navigation/backOrHome.ts'
import { useInviteShareMessage } from '@/navigation/useInviteShareMessage.ts'
import { withLoginRequired } from '@/navigation/withLoginRequired.tsx'
import { wrapPage } from '@/navigation/wrapPage.ts'
import { usePageQuery } from '@/pagestack/usePageQuery.ts'
import { INVITE_PAGE_PATH } from '@/shared/pagePaths.ts'
import { PageShell } from '@/ui/frame/PageShell.tsx'
import { SecondaryPageHeader } from '@/ui/frame/SecondaryPageHeader.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { InviteEarningsView } from './InviteEarningsView.tsx'
import { INVITE_SHARE_TITLE, InviteEntryView } from './InviteEntryView.tsx'

/**
 * A new screen needs an entry here and its name in the check inside `InvitePage`; without the
 * latter it opens as the entry screen.
 */
const INVITE_SCREENS = {
  entry: { title: '邀请好友', View: InviteEntryView },
  earnings: { title: '邀请收益', View: InviteEarningsView },
  rules: { title: '邀请活动规则', View: InviteRulesView },
}

/** Three screens, each a page of its own on the stack. */
function InvitePage() {
  // Called without regard to the screen, so the earnings and the rules are shared under the same
  // title as the entry.
  useInviteShareMessage({ title: INVITE_SHARE_TITLE })
  const { screen } = usePageQuery()
  // The query comes from the route and may hold anything. Just the two known names pass; a missing
  // or unknown value gives the entry screen instead of an undefined view.
  const { title, View } = INVITE_SCREENS[screen === 'earnings' || screen === 'rules' ? screen : 'entry']
  return (
    <PageShell header={<SecondaryPageHeader title={title} onBack={backOrHome} />}>
      <div
        className="mx-auto flex min-h-full max-w-528 flex-col px-24 pt-20 pb-[calc(env(safe-area-inset-bottom,0px)+24*var(--spacing))]"
        {...testIdProps('chat.invite.screen')}
      >
        <View />
      </div>
    </PageShell>
  )
}

function InviteRulesView() {
  return (
    <div {...testIdProps('chat.invite.rule')}>
      <LegalDocument doc="invite" />
    </div>
  )
}

export default wrapPage(withLoginRequired(InvitePage, INVITE_PAGE_PATH))
