/*
 * Shows the signed-in user's name, a list of links to other pages and a logout button. The name
 * comes from the profile hook, and the links from a constant table whose rows push their path on
 * the navigator. The exported page is wrapped by the login requirement, which is given the home
 * path.
 */
import { withLoginRequired } from '@/navigation/withLoginRequired.tsx'
import { wrapPage } from '@/navigation/wrapPage.ts'
import { routeNavigator } from '@/platform/routeNavigator.ts'
import {
  CHAT_PAGE_PATH,
  CONTACTS_PAGE_PATH,
  HOME_PAGE_PATH,
  LEGAL_PAGE_PATH,
  LOGIN_PAGE_PATH,
  MASTER_INTRO_PAGE_PATH,
  MINGSHU_RENGE_PAGE_PATH,
  MY_REPORTS_PAGE_PATH,
  ORDERS_PAGE_PATH,
  PROFILE_EDIT_PAGE_PATH,
  REPORT_CARDS_PAGE_PATH,
  SETTINGS_PAGE_PATH,
} from '@/shared/pagePaths.ts'
import { useProfileMe } from '@/state/hooks/profileHooks.ts'
import { logoutManually } from '@/state/logout.ts'
import { Button } from '@/ui/Button.tsx'
import { ListRow } from '@/ui/ListRow.tsx'
import { PageShell } from '@/ui/PageShell.tsx'

/**
 * The rows appear in this order. The path is also the React key, so two rows must not share one.
 */
const LINKS = [
  { label: '与老师聊聊', path: CHAT_PAGE_PATH },
  { label: '老师介绍', path: MASTER_INTRO_PAGE_PATH },
  { label: '我的报告', path: MY_REPORTS_PAGE_PATH },
  { label: '日柱人格', path: MINGSHU_RENGE_PAGE_PATH },
  { label: '个人信息', path: PROFILE_EDIT_PAGE_PATH },
  { label: '亲朋好友', path: CONTACTS_PAGE_PATH },
  { label: '报告卡', path: REPORT_CARDS_PAGE_PATH },
  { label: '订单记录', path: ORDERS_PAGE_PATH },
  { label: '隐私与协议', path: LEGAL_PAGE_PATH },
  { label: '设置', path: SETTINGS_PAGE_PATH },
]

/** Stands where the home page will be: who is signed in, and the way to what there is. */
function SignedInPage() {
  // Undefined until the profile is there: the heading is then empty but keeps its minimum height.
  // An empty display name falls through `||` to the placeholder text.
  const { data: profile } = useProfileMe()

  const handleLogout = () => {
    logoutManually()
    // Replaces the entry instead of pushing, so that going back doesn't lead to this page after
    // the logout.
    routeNavigator.replace(LOGIN_PAGE_PATH)
  }

  return (
    <PageShell bodyClassName="px-24 pt-[calc(env(safe-area-inset-top,0px)+48px)] pb-32">
      <p className="font-body text-13 text-ink-faint">已登录</p>
      <h1 className="mt-4 mb-28 min-h-44 font-brush text-28 text-ink" data-testid="signed-in.name">
        {profile && (profile.identity.displayName || '还没有名字')}
      </h1>
      {LINKS.map(({ label, path }) => (
        <ListRow key={path} label={label} onClick={() => routeNavigator.push(path)} />
      ))}
      <Button
        variant="secondary"
        className="mt-40 w-full"
        onClick={handleLogout}
        data-testid="signed-in.logout"
      >
        退出登录
      </Button>
    </PageShell>
  )
}

export default wrapPage(withLoginRequired(SignedInPage, HOME_PAGE_PATH))
