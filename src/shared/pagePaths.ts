/** The pages of the app, each under the one path that in-app navigation uses. */
export const LANDING_PAGE_PATH = '/pages/index/index'
/**
 * SHORT_PATHS takes its keys from these constants, so an edited path keeps its short address, but
 * that address is written out separately and doesn't change with it.
 */
export const LOGIN_PAGE_PATH = '/pages/login/index'
/**
 * Has no entry in SHORT_PATHS, so a lookup by this path gives undefined; callers need a fallback
 * such as the page path itself.
 */
export const ONBOARDING_PAGE_PATH = '/pages/onboarding/index'
/**
 * A sibling of the onboarding page, not nested below it, and likewise without a short address.
 */
export const ONBOARDING_GENDER_PAGE_PATH = '/pages/onboarding-gender/index'
export const CHAT_PAGE_PATH = '/pages/chat/index'
export const HOME_PAGE_PATH = '/pages/home/index'
export const ASK_PAGE_PATH = '/pages/ask/index'
export const SHARED_REPORT_PAGE_PATH = '/pages/shared-report/index'
export const MINGSHU_PAGE_PATH = '/pages/mingshu/index'
export const GUASHU_PAGE_PATH = '/pages/guashu/index'
export const CEMING_PAGE_PATH = '/pages/ceming/index'
export const HEPAN_PAGE_PATH = '/pages/hepan/index'
export const ZESHI_PAGE_PATH = '/pages/zeshi/index'
export const GUANXIANG_PAGE_PATH = '/pages/guanxiang/index'
/**
 * Its short address "/guanxiang/capture" begins with "/guanxiang", so addresses have to be
 * compared whole: a prefix test would take this page for its parent.
 */
export const GUANXIANG_CAPTURE_PAGE_PATH = '/pages/guanxiang/capture/index'
/**
 * No short address is listed for this page.
 */
export const MASTER_INTRO_PAGE_PATH = '/pages/master-intro/index'
export const GOODS_PAGE_PATH = '/pages/goods/index'
export const INVITE_PAGE_PATH = '/pages/invite/index'
export const ORDERS_PAGE_PATH = '/pages/orders/index'
export const CHECKOUT_PAGE_PATH = '/pages/checkout/index'
/**
 * Not in SHORT_PATHS either, unlike the checkout page above.
 */
export const PAYMENT_HANDOFF_PAGE_PATH = '/pages/payment-handoff/index'
export const SUBSCRIPTION_PAGE_PATH = '/pages/subscription/index'
export const RECHARGE_PAGE_PATH = '/pages/recharge/index'
export const CREDITS_PAGE_PATH = '/pages/credits/index'
/**
 * Short form "/credits/ledger", which again starts with another page's address, "/credits".
 */
export const CREDITS_LEDGER_PAGE_PATH = '/pages/credits/ledger/index'
export const CREDITS_SUBLOG_PAGE_PATH = '/pages/credits/sublog/index'
/**
 * None of the report card pages, from here through the gift pages, has a short address.
 */
export const REPORT_CARDS_PAGE_PATH = '/pages/report-cards/index'
export const REPORT_CARD_DETAIL_PAGE_PATH = '/pages/report-cards/detail/index'
export const REPORT_CARD_BUY_PAGE_PATH = '/pages/report-cards/buy/index'
export const REPORT_CARD_USAGE_PAGE_PATH = '/pages/report-cards/usage/index'
/**
 * Gift pages sit below report-cards in the path, though their constants don't carry that prefix.
 */
export const GIFT_PAGE_PATH = '/pages/report-cards/gift/index'
export const GIFT_CONFIRM_PAGE_PATH = '/pages/report-cards/gift/confirm/index'
export const GIFT_SENT_PAGE_PATH = '/pages/report-cards/gift/sent/index'
export const GIFT_DETAIL_PAGE_PATH = '/pages/report-cards/gift/detail/index'
export const PROFILE_EDIT_PAGE_PATH = '/pages/profile/edit/index'
export const PROFILE_NAME_PAGE_PATH = '/pages/profile/name/index'
export const PROFILE_BIRTH_PAGE_PATH = '/pages/profile/birth/index'
/**
 * The path and the short address "/profile/contacts" both keep the profile part that the
 * constant's name leaves out.
 */
export const CONTACTS_PAGE_PATH = '/pages/profile/contacts/index'
export const CONTACT_EDIT_PAGE_PATH = '/pages/profile/contacts/edit/index'
/**
 * Shortens to "/profile/reports"; unrelated to the report-cards paths above.
 */
export const MY_REPORTS_PAGE_PATH = '/pages/profile/reports/index'
export const PASSWORD_PAGE_PATH = '/pages/profile/password/index'
/**
 * Has no short address, while the password and settings pages beside it do.
 */
export const SECURITY_PAGE_PATH = '/pages/profile/security/index'
export const SETTINGS_PAGE_PATH = '/pages/profile/settings/index'
export const LEGAL_PAGE_PATH = '/pages/legal/index'
/**
 * Easily mixed up with CONTACTS_PAGE_PATH: this one shortens to "/contact", that one to
 * "/profile/contacts".
 */
export const CONTACT_US_PAGE_PATH = '/pages/contact/index'
export const DAILY_GROWTH_PAGE_PATH = '/pages/daily-growth/index'
/**
 * A page of its own, not a child of mingshu, yet "/mingshu-renge" still starts with "/mingshu" as
 * plain text.
 */
export const MINGSHU_RENGE_PAGE_PATH = '/pages/mingshu-renge/index'
/**
 * The same holds here for "/ceming-scroll" and "/ceming".
 */
export const CEMING_SCROLL_PAGE_PATH = '/pages/ceming-scroll/index'
/**
 * Without a short address, so SHORT_PATHS gives undefined for it.
 */
export const NOT_FOUND_PAGE_PATH = '/pages/404/index'
export const APP_INFO_PAGE_PATH = '/pages/app-info/index'

/** Short addresses shown in the address bar, by page path. */
export const SHORT_PATHS: Readonly<Record<string, string>> = {
  [LANDING_PAGE_PATH]: '/',
  [LOGIN_PAGE_PATH]: '/login',
  [CHAT_PAGE_PATH]: '/chat',
  [HOME_PAGE_PATH]: '/home',
  [ASK_PAGE_PATH]: '/ask',
  [SHARED_REPORT_PAGE_PATH]: '/shared-report',
  [MINGSHU_PAGE_PATH]: '/mingshu',
  [GUASHU_PAGE_PATH]: '/guashu',
  [CEMING_PAGE_PATH]: '/ceming',
  [HEPAN_PAGE_PATH]: '/hepan',
  [ZESHI_PAGE_PATH]: '/zeshi',
  [GUANXIANG_PAGE_PATH]: '/guanxiang',
  [GUANXIANG_CAPTURE_PAGE_PATH]: '/guanxiang/capture',
  [GOODS_PAGE_PATH]: '/goods',
  [INVITE_PAGE_PATH]: '/invite',
  [ORDERS_PAGE_PATH]: '/orders',
  [CHECKOUT_PAGE_PATH]: '/checkout',
  [SUBSCRIPTION_PAGE_PATH]: '/subscription',
  [RECHARGE_PAGE_PATH]: '/recharge',
  [CREDITS_PAGE_PATH]: '/credits',
  [CREDITS_LEDGER_PAGE_PATH]: '/credits/ledger',
  [CREDITS_SUBLOG_PAGE_PATH]: '/credits/sublog',
  [PROFILE_EDIT_PAGE_PATH]: '/profile/edit',
  [PROFILE_NAME_PAGE_PATH]: '/profile/name',
  [PROFILE_BIRTH_PAGE_PATH]: '/profile/birth',
  [CONTACTS_PAGE_PATH]: '/profile/contacts',
  [CONTACT_EDIT_PAGE_PATH]: '/profile/contacts/edit',
  [MY_REPORTS_PAGE_PATH]: '/profile/reports',
  [PASSWORD_PAGE_PATH]: '/profile/password',
  [SETTINGS_PAGE_PATH]: '/profile/settings',
  [LEGAL_PAGE_PATH]: '/legal',
  [CONTACT_US_PAGE_PATH]: '/contact',
  [MINGSHU_RENGE_PAGE_PATH]: '/mingshu-renge',
  [CEMING_SCROLL_PAGE_PATH]: '/ceming-scroll',
  [APP_INFO_PAGE_PATH]: '/app-info',
}
