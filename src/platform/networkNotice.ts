import { notifier } from './notifier.ts'

export const NETWORK_NOTICE_TEXT = '网络不稳，请重试'

/** Something didn't reach the server, or didn't come from there: it can be tried again. */
export const networkNotice = () => notifier.toast(NETWORK_NOTICE_TEXT)
