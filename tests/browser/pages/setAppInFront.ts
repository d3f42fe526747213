import type { Page } from '@playwright/test'

/** What the browser tells the page when the user switches to another app and back. */
export const setAppInFront = (page: Page, isInFront: boolean) =>
  page.evaluate(
    state => {
      Object.defineProperty(document, 'visibilityState', { value: state, configurable: true })
      document.dispatchEvent(new Event('visibilitychange', { bubbles: true }))
    },
    isInFront ? 'visible' : 'hidden',
  )
