import type { Page } from '@playwright/test'
import { SampleAccount } from './SampleAccount.ts'

/** The settings of a user who signed in before, and the pages behind them. */
export class SettingsPage {
  private constructor(
    readonly page: Page,
    readonly account: SampleAccount,
  ) {}

  static async open(page: Page, address = '/profile/settings', seed: 'new' | 'furnished' = 'furnished') {
    const account = new SampleAccount(`134${String(Math.random()).slice(2, 10)}`)
    await account.reset(seed)
    await account.signIn(page)
    const settings = new SettingsPage(page, account)
    await page.goto(address)
    return settings
  }

  get dialog() {
    return this.page.getByRole('dialog').filter({ visible: true })
  }

  get version() {
    return this.page.getByTestId('settings.version-dev-unlock')
  }

  /** A row or button of the page on top. */
  text = (text: string) => this.page.getByText(text, { exact: true }).filter({ visible: true })

  field = (placeholder: string) => this.page.getByPlaceholder(placeholder)

  async tapVersion(times: number) {
    for (let tap = 0; tap < times; tap++) await this.version.tap()
  }

  /** What was sent to close the account, in its order. */
  async deletionRequests() {
    const saves = await this.account.saves()
    return saves.filter(({ path }) => path.startsWith('/v1/me/account/deletion'))
  }
}
