/*
 * A text button that pushes the invite page again with another `screen` in its query, so going
 * back returns to the screen it was tapped on.
 */
import { routeNavigator } from '@/platform/routeNavigator.ts'
import { INVITE_PAGE_PATH } from '@/shared/pagePaths.ts'
import { testIdProps } from '@/ui/testIdProps.ts'

/**
 * The keys go into the route and must match those of `INVITE_SCREENS`.
 */
const LABELS = { earnings: '邀请收益', rules: '活动规则' }

/** Leads to another screen of the page. */
export const InviteForwardLink = ({ screen }: { screen: keyof typeof LABELS }) => (
  <button
    type="button"
    className="tap-area relative self-center font-body text-13 text-ochre-d leading-[1.6]"
    onClick={() => routeNavigator.push(INVITE_PAGE_PATH, { screen })}
    {...testIdProps(`chat.invite.to-${screen}`)}
  >
    {LABELS[screen]} ›
  </button>
)
