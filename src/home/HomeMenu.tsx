/*
 * Draws the menu button of the home page and the drawer behind it. Whether the drawer is open is
 * kept here, and its entries get handlers that close it and push a page. Name, picture, gender and
 * tier come from two queries; the button doesn't wait for them, so the drawer can open before they
 * are there.
 */
import { useState } from 'react'
import { useIsPageScrolled } from '@/pagestack/usePageScroll.ts'
import { routeNavigator } from '@/platform/routeNavigator.ts'
import { resolveIdentityAvatarUrl } from '@/shared/chat/identityAvatarUrl.ts'
import { memberTierOf } from '@/shared/memberTier.ts'
import {
  CREDITS_PAGE_PATH,
  GOODS_PAGE_PATH,
  INVITE_PAGE_PATH,
  REPORT_CARDS_PAGE_PATH,
  SETTINGS_PAGE_PATH,
} from '@/shared/pagePaths.ts'
import { useMySubscription } from '@/state/hooks/membershipHooks.ts'
import { useProfileMe } from '@/state/hooks/profileHooks.ts'
import { classNames } from '@/ui/classNames.ts'
import { Icon } from '@/ui/Icon.tsx'
import { ChatControlPanel } from '@/ui/layers/ChatControlPanel.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { designPx } from '@/ui/tokens/designPx.ts'

/** The button at the top, which stays in reach while the page scrolls, and the drawer that it opens. */
export function HomeMenu() {
  const [isOpen, setOpen] = useState(false)
  const isScrolled = useIsPageScrolled()
  const { data: profile } = useProfileMe()
  // While this is undefined, the `&&` below hands that on instead of asking `memberTierOf` about
  // nothing.
  const { data: subscription } = useMySubscription()

  // Called while rendering, it only makes the handler; the tap runs the inner function.
  const open = (path: string) => () => {
    setOpen(false)
    routeNavigator.push(path)
  }

  // The header has a fixed height because the box inside leaves the flow once it turns `fixed`;
  // without it the page below would jump up. The border is there from the start, though
  // transparent, so that the box keeps its size when the page scrolls.
  return (
    <header className="h-28">
      <div
        className={classNames(
          '-m-2 w-fit rounded-16 border p-1 transition-[background-color,box-shadow] duration-200',
          isScrolled ? 'fixed z-30 border-hair bg-paper-card shadow-card' : 'border-transparent',
        )}
        style={isScrolled ? { top: designPx(50) } : undefined}
      >
        <button
          type="button"
          aria-label="菜单"
          className="tap-area relative flex size-28 items-center justify-center"
          onClick={() => setOpen(true)}
          {...testIdProps('home.menu')}
        >
          <Icon name="menu-2" size={20} strokeWidth={1.7} className="opacity-80" />
        </button>
      </div>
      <ChatControlPanel
        open={isOpen}
        onClose={() => setOpen(false)}
        onGoods={open(GOODS_PAGE_PATH)}
        onCredits={open(CREDITS_PAGE_PATH)}
        onReportCards={open(REPORT_CARDS_PAGE_PATH)}
        onInvite={open(INVITE_PAGE_PATH)}
        onSettings={open(SETTINGS_PAGE_PATH)}
        accountName={profile?.identity.displayName}
        accountAvatarUrl={resolveIdentityAvatarUrl(profile?.identity)}
        accountGender={profile?.gender}
        memberTier={subscription && memberTierOf(subscription)}
      />
    </header>
  )
}
