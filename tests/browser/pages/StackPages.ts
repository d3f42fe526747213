import type { Page } from '@playwright/test'
import type { pageStack } from '@/pagestack/pageStack.ts'
import type { hideLoading, showLoading, showToast } from '@/pagestack/toast.ts'
import { setAppInFront } from './setAppInFront.ts'

declare global {
  interface Window {
    stack: {
      pageStack: typeof pageStack
      showToast: typeof showToast
      showLoading: typeof showLoading
      hideLoading: typeof hideLoading
    }
  }
}

/** The small pages of `stackPages/`, opened under whatever address they have. */
export class StackPages {
  constructor(readonly page: Page) {}

  async open(address: string) {
    // Every address leads to the same document, as it does in the app itself.
    await this.page.route('**', async route => {
      if (route.request().resourceType() !== 'document') return route.fallback()
      const document = new URL('/tests/browser/stackPages/index.html', route.request().url()).href
      return route.fulfill({ response: await route.fetch({ url: document }) })
    })
    await this.page.goto(address)
  }

  /** What the page on top holds; covered pages aren't seen. */
  part(id: 'name' | 'query' | 'events' | 'draft' | 'list') {
    return this.page.getByTestId(id).filter({ visible: true })
  }

  /** Whether a tap on the page's field would arrive there. */
  isInReach = () =>
    this.part('draft').evaluate(draft => {
      const { x, y } = draft.getBoundingClientRect()
      return document.elementFromPoint(x + 5, y + 5) === draft
    })

  push = (url: string) => this.page.evaluate(target => window.stack.pageStack.push(target), url)
  back = (delta?: number) => this.page.evaluate(steps => window.stack.pageStack.back(steps), delta)
  reLaunch = (url: string) => this.page.evaluate(target => window.stack.pageStack.reLaunch(target), url)
  jump = (delta: number) => this.page.evaluate(steps => history.go(steps), delta)

  scrollTo = (top: number) => this.container().evaluate((box, offset) => box.scrollTo(0, offset), top)
  scrollTop = () => this.container().evaluate(box => box.scrollTop)

  setAppInFront = (isInFront: boolean) => setAppInFront(this.page, isInFront)

  private container = () => this.page.locator('[data-page-key]').last()

  address = () => this.page.evaluate(() => location.pathname + location.search)
}
