import { createNotices } from './createNotices.ts'

export const notices = createNotices()

/** A short message above every page; a new one takes the place of the last. */
export const showToast = notices.showToast

/** A sign above every page that work is going on. It keeps taps away until `hideLoading`. */
export const showLoading = notices.showLoading
export const hideLoading = notices.hideLoading
