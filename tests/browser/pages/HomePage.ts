/*
 * Resets an account to the chosen seed, signs it in and opens `/home`, where tests find parts,
 * scroll or sign out.
 */
import type { Page } from '@playwright/test'
import { SampleAccount } from './SampleAccount.ts'
import { tapLogout } from './tapLogout.ts'

/** The day's page of a user who signed in before. */
export class HomePage {
  constructor(
    readonly page: Page,
    readonly account: SampleAccount,
  ) {}

  /** The backend may be made slow, or worse, before the page asks it. */
  static async open(
    page: Page,
    seed: 'furnished' | 'plain' | 'new',
    prepare = async (_: SampleAccount) => {},
  ) {
    // The random digits keep tests that run side by side from sharing an account.
    const account = new SampleAccount(`131${String(Math.random()).slice(2, 10)}`)
    await account.reset(seed)
    // Comes after the reset and before the first visit, so the page's first requests already meet
    // what it sets up.
    await prepare(account)
    await account.signIn(page)
    await page.goto('/home')
    return new HomePage(page, account)
  }

  part = (id: string) => this.page.getByTestId(`home.${id}`).filter({ visible: true })
  text = (text: string) => this.page.getByText(text, { exact: true }).filter({ visible: true })

  async signOut() {
    await this.part('identity').tap()
    await tapLogout(this.page)
    await this.text('退出').tap()
  }

  scrollTo = (top: number) => this.scroller().evaluate((box, offset) => box.scrollTo(0, offset), top)
  scrollTop = () => this.scroller().evaluate(box => box.scrollTop)
  /**
   * Several pages may be in the document at once; the last in document order is scrolled.
   */
  private scroller = () => this.page.locator('[data-page-key]').last()
}
