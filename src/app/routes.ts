/*
 * Lists the app's pages with their titles and loaders, and finds a page for addresses that aren't
 * listed. At start, startApp hands both `routes` and `pageForUnknownPath` to pageStack.start. The
 * table holds functions that import a page, so building it loads no page code; that comes when
 * `load` is called. An unknown address is first tried as a share link by
 * sharePathToSharedReportUrl, and null from there leads to the not-found page, which therefore has
 * to stay in the table.
 */
import type { PageRoute } from '@/pagestack/PageRoute.ts'
import { decodeLeniently } from '@/shared/decodeLeniently.ts'
import {
  APP_INFO_PAGE_PATH,
  ASK_PAGE_PATH,
  CEMING_PAGE_PATH,
  CEMING_SCROLL_PAGE_PATH,
  CHAT_PAGE_PATH,
  CHECKOUT_PAGE_PATH,
  CONTACT_EDIT_PAGE_PATH,
  CONTACT_US_PAGE_PATH,
  CONTACTS_PAGE_PATH,
  CREDITS_LEDGER_PAGE_PATH,
  CREDITS_PAGE_PATH,
  CREDITS_SUBLOG_PAGE_PATH,
  DAILY_GROWTH_PAGE_PATH,
  GIFT_CONFIRM_PAGE_PATH,
  GIFT_DETAIL_PAGE_PATH,
  GIFT_PAGE_PATH,
  GIFT_SENT_PAGE_PATH,
  GOODS_PAGE_PATH,
  GUANXIANG_CAPTURE_PAGE_PATH,
  GUANXIANG_PAGE_PATH,
  GUASHU_PAGE_PATH,
  HEPAN_PAGE_PATH,
  HOME_PAGE_PATH,
  INVITE_PAGE_PATH,
  LANDING_PAGE_PATH,
  LEGAL_PAGE_PATH,
  LOGIN_PAGE_PATH,
  MASTER_INTRO_PAGE_PATH,
  MINGSHU_PAGE_PATH,
  MINGSHU_RENGE_PAGE_PATH,
  MY_REPORTS_PAGE_PATH,
  NOT_FOUND_PAGE_PATH,
  ONBOARDING_GENDER_PAGE_PATH,
  ONBOARDING_PAGE_PATH,
  ORDERS_PAGE_PATH,
  PASSWORD_PAGE_PATH,
  PAYMENT_HANDOFF_PAGE_PATH,
  PROFILE_BIRTH_PAGE_PATH,
  PROFILE_EDIT_PAGE_PATH,
  PROFILE_NAME_PAGE_PATH,
  RECHARGE_PAGE_PATH,
  REPORT_CARD_BUY_PAGE_PATH,
  REPORT_CARD_DETAIL_PAGE_PATH,
  REPORT_CARD_USAGE_PAGE_PATH,
  REPORT_CARDS_PAGE_PATH,
  SECURITY_PAGE_PATH,
  SETTINGS_PAGE_PATH,
  SHARED_REPORT_PAGE_PATH,
  SHORT_PATHS,
  SUBSCRIPTION_PAGE_PATH,
  ZESHI_PAGE_PATH,
} from '@/shared/pagePaths.ts'

/**
 * The settings a page may choose for itself. Path, title, load and shortPath are not among them,
 * so by type the settings that `page` spreads last can't replace those.
 */
type PageSettings = Pick<PageRoute, 'navigationStyle' | 'enableShareAppMessage' | 'disableScroll'>

/**
 * Settings that are left out stay absent from the entry instead of becoming false, so whoever
 * reads a route must take undefined as not asked for.
 */
function page(path: string, title: string, load: PageRoute['load'], settings: PageSettings = {}): PageRoute {
  const shortPath = SHORT_PATHS[path]
  // For a path without a short one the lookup gives undefined, and spreading undefined adds
  // nothing, so the entry has no `shortPath` key at all.
  return { path, title, load, ...(shortPath && { shortPath }), ...settings }
}

/**
 * Each `load` must stay an arrow function around `import()`: a static import would pull the page
 * into the code needed at start, and a bare `import()` would fetch every page as soon as the table
 * is built. Look entries up by path, not by title: 塔维, 栖岩观相 and 我的报告卡 each stand for two pages.
 * The tests in startPages run on this same table, so a page added here can be visited there by its
 * path.
 */
export const routes: readonly PageRoute[] = [
  page(LANDING_PAGE_PATH, '塔维', () => import('@/home/landing/LandingPage.tsx'), {
    enableShareAppMessage: true,
  }),
  page(LOGIN_PAGE_PATH, '登录', () => import('@/account/login/LoginPage.tsx')),
  page(ONBOARDING_PAGE_PATH, '新人引导', () => import('@/account/onboarding/OnboardingPage.tsx'), {
    navigationStyle: 'custom',
    disableScroll: true,
  }),
  page(
    ONBOARDING_GENDER_PAGE_PATH,
    '选择性别',
    () => import('@/account/onboarding/OnboardingGenderShimPage.tsx'),
  ),
  page(CHAT_PAGE_PATH, '塔维', () => import('@/chat/page/ChatPage.tsx'), {
    enableShareAppMessage: true,
    navigationStyle: 'custom',
  }),
  page(HOME_PAGE_PATH, '首页', () => import('@/home/HomePage.tsx'), {
    enableShareAppMessage: true,
    navigationStyle: 'custom',
  }),
  page(ASK_PAGE_PATH, '问事', () => import('@/home/ask/AskPage.tsx'), {
    enableShareAppMessage: true,
    navigationStyle: 'custom',
  }),
  page(SHARED_REPORT_PAGE_PATH, '朋友分享', () => import('@/reports/sharedLink/SharedReportPage.tsx')),
  page(MINGSHU_PAGE_PATH, '生辰报告', () => import('@/reports/bazi/page/MingshuReportPage.tsx'), {
    enableShareAppMessage: true,
  }),
  page(GUASHU_PAGE_PATH, '栖岩解象', () => import('@/reports/liuyao/GuashuReportPage.tsx'), {
    enableShareAppMessage: true,
  }),
  page(CEMING_PAGE_PATH, '解名报告', () => import('@/reports/ceming/CemingReportPage.tsx'), {
    enableShareAppMessage: true,
  }),
  page(HEPAN_PAGE_PATH, '合盘报告', () => import('@/reports/hepan/HepanReportPage.tsx'), {
    enableShareAppMessage: true,
  }),
  page(ZESHI_PAGE_PATH, '择时报告', () => import('@/reports/zeshi/ZeshiReportPage.tsx'), {
    enableShareAppMessage: true,
  }),
  page(GUANXIANG_PAGE_PATH, '栖岩观相', () => import('@/reports/guanxiang/page/GuanxiangReportPage.tsx')),
  page(
    GUANXIANG_CAPTURE_PAGE_PATH,
    '栖岩观相',
    () => import('@/rituals/guanxiang/page/GuanxiangCapturePage.tsx'),
  ),
  page(MASTER_INTRO_PAGE_PATH, '老师介绍', () => import('@/account/info/MasterIntroPage.tsx')),
  page(GOODS_PAGE_PATH, '好物', () => import('@/home/goods/GoodsPage.tsx'), { enableShareAppMessage: true }),
  page(INVITE_PAGE_PATH, '邀请', () => import('@/home/invite/InvitePage.tsx'), {
    enableShareAppMessage: true,
  }),
  page(ORDERS_PAGE_PATH, '订单记录', () => import('@/account/orders/OrdersPage.tsx'), {
    enableShareAppMessage: true,
  }),
  page(CHECKOUT_PAGE_PATH, '收银台', () => import('@/commerce/checkout/CheckoutPage.tsx'), {
    enableShareAppMessage: true,
  }),
  page(PAYMENT_HANDOFF_PAGE_PATH, '确认支付', () => import('@/commerce/checkout/PaymentHandoffPage.tsx'), {
    enableShareAppMessage: true,
  }),
  page(SUBSCRIPTION_PAGE_PATH, '订阅', () => import('@/commerce/membership/SubscriptionPage.tsx'), {
    enableShareAppMessage: true,
  }),
  page(RECHARGE_PAGE_PATH, '购买', () => import('@/commerce/recharge/RechargePage.tsx'), {
    enableShareAppMessage: true,
  }),
  page(CREDITS_PAGE_PATH, '订阅与积分', () => import('@/commerce/credits/CreditsPage.tsx'), {
    enableShareAppMessage: true,
  }),
  page(CREDITS_LEDGER_PAGE_PATH, '积分入账', () => import('@/commerce/credits/CreditGrantLedgerPage.tsx'), {
    enableShareAppMessage: true,
  }),
  page(CREDITS_SUBLOG_PAGE_PATH, '订阅记录', () => import('@/commerce/credits/SubscriptionLogPage.tsx'), {
    enableShareAppMessage: true,
  }),
  page(REPORT_CARDS_PAGE_PATH, '我的报告卡', () => import('@/commerce/reportCards/ReportCardsPage.tsx')),
  page(
    REPORT_CARD_DETAIL_PAGE_PATH,
    '我的报告卡',
    () => import('@/commerce/reportCards/ReportCardDetailPage.tsx'),
  ),
  page(REPORT_CARD_BUY_PAGE_PATH, '购买报告卡', () => import('@/commerce/reportCards/ReportCardBuyPage.tsx')),
  page(
    REPORT_CARD_USAGE_PAGE_PATH,
    '使用记录',
    () => import('@/commerce/reportCards/ReportCardUsagePage.tsx'),
  ),
  page(GIFT_PAGE_PATH, '送卡', () => import('@/commerce/gifts/ReportCardGiftPage.tsx')),
  page(GIFT_CONFIRM_PAGE_PATH, '赠送报告卡', () => import('@/commerce/gifts/GiftConfirmPage.tsx'), {
    enableShareAppMessage: true,
  }),
  page(GIFT_SENT_PAGE_PATH, '赠送记录', () => import('@/commerce/gifts/GiftSentPage.tsx'), {
    enableShareAppMessage: true,
  }),
  page(GIFT_DETAIL_PAGE_PATH, '领取详情', () => import('@/commerce/gifts/GiftDetailPage.tsx')),
  page(PROFILE_EDIT_PAGE_PATH, '个人信息', () => import('@/account/profile/ProfileEditPage.tsx')),
  page(PROFILE_NAME_PAGE_PATH, '更改名字', () => import('@/account/profile/ProfileNamePage.tsx')),
  page(PROFILE_BIRTH_PAGE_PATH, '生辰', () => import('@/account/profile/ProfileBirthPage.tsx')),
  page(CONTACTS_PAGE_PATH, '亲朋好友', () => import('@/account/profile/ContactsPage.tsx')),
  page(CONTACT_EDIT_PAGE_PATH, '亲友', () => import('@/account/profile/ContactEditPage.tsx')),
  page(MY_REPORTS_PAGE_PATH, '我的报告', () => import('@/reports/list/MyReportsPage.tsx')),
  page(PASSWORD_PAGE_PATH, '设置登录密码', () => import('@/account/security/PasswordPage.tsx')),
  page(SECURITY_PAGE_PATH, '账号与安全', () => import('@/account/security/AccountSecurityPage.tsx')),
  page(SETTINGS_PAGE_PATH, '设置', () => import('@/account/settings/SettingsPage.tsx')),
  page(LEGAL_PAGE_PATH, '隐私与协议', () => import('@/account/legal/LegalPage.tsx')),
  page(CONTACT_US_PAGE_PATH, '联系我们', () => import('@/account/info/ContactPage.tsx')),
  page(DAILY_GROWTH_PAGE_PATH, '每日成长', () => import('@/home/growth/DailyGrowthPage.tsx')),
  page(MINGSHU_RENGE_PAGE_PATH, '日柱人格', () => import('@/reports/bazi/personas/DayPillarPersonaPage.tsx')),
  page(CEMING_SCROLL_PAGE_PATH, '名字画卷', () => import('@/home/scroll/NameScrollPage.tsx')),
  page(NOT_FOUND_PAGE_PATH, '页面不存在', () => import('@/account/info/NotFoundPage.tsx')),
  page(APP_INFO_PAGE_PATH, '塔维明途', () => import('@/account/info/AppInfoPage.tsx')),
]

/** A share link leads to its report, any other unknown address to the not-found page. */
export const pageForUnknownPath = (url: string) => sharePathToSharedReportUrl(url) ?? NOT_FOUND_PAGE_PATH

/** Share links read "/share/<token>", with an optional `view`. */
export function sharePathToSharedReportUrl(url: string): string | null {
  // Anchored at the start, with or without the slash, so /x/share/abc is no share link. The token
  // ends at the next slash, question mark or hash: /share/abc#part gives abc.
  const token = /^\/?share\/([^/?#]+)/.exec(url)?.[1]
  // An address like /share/ has no token, and null lets pageForUnknownPath go on to the not-found
  // page.
  if (!token) return null
  // The word boundary keeps view=prophet from counting as pro. An unknown view is dropped, and the
  // report opens without one.
  const view = /[?&]view=(lite|pro)\b/.exec(url)?.[1]
  // Decoded first, so that an escaped token isn't escaped twice: AbC%20d becomes "AbC d" and then
  // AbC%20d again, not AbC%2520d. Strict decoding would throw on the lone % of 50%; here it ends
  // up as 50%25.
  const query = `?t=${encodeURIComponent(decodeLeniently(token))}`
  // `t` always comes first, so the view can follow with &. /share/abc?from=x&view=pro gives
  // ?t=abc&view=pro; other parameters such as `from` are not carried over.
  return SHARED_REPORT_PAGE_PATH + query + (view ? `&view=${view}` : '')
}
