import { expect, type Page } from '@playwright/test'
import { PhoneShell } from './PhoneShell.ts'
import { SampleAccount } from './SampleAccount.ts'

/** The page that sells credits, on a phone. */
export class CreditsShop {
  readonly phone: PhoneShell

  private constructor(
    private readonly page: Page,
    readonly account: SampleAccount,
  ) {
    this.phone = new PhoneShell(page)
  }

  static async open(page: Page, path = '/recharge') {
    const account = new SampleAccount(`133${String(Math.random()).slice(2, 10)}`)
    await account.reset('furnished')
    await account.signIn(page)
    const shop = new CreditsShop(page, account)
    await shop.phone.open(path)
    return shop
  }

  part = (id: string) => this.page.getByTestId(id).filter({ visible: true })
  sheet = (part: string) => this.part(`payment-sheet.${part}`)
  toast = (text: string) => this.page.getByText(text, { exact: true })

  async choose(credits: number) {
    await this.part(`recharge.pack.credits-${credits}`).tap()
    await this.part('recharge.buy').tap()
    await expect(this.sheet('pay')).toBeVisible()
  }

  pay = () => this.sheet('pay').tap()

  /** Pays, and the phone ends the app before anybody knows the result. Its end comes with the trouble's. */
  async payAndLoseApp(credits: number) {
    await this.phone.payingWill('silent')
    await this.account.trouble({ name: 'payment', value: 'staysPending' })
    await this.choose(credits)
    await this.pay()
    await expect.poll(async () => (await this.phone.callsOf('TavikWechat.appPay')).length).toBe(1)
    await this.page.goto('/recharge')
  }

  /** How the payments for credits ended, as the server has it: the newest first. */
  async payments() {
    const orders = await this.account.orders()
    return orders
      .filter(({ kind }) => kind === 'credit_pack_purchase')
      .map(({ status, amountCents }) => `${status} ${amountCents}`)
  }

  async boughtCredits() {
    const { nonSubscription } = await this.account.call('/v1/me/credits/summary')
    return Number(nonSubscription.byType.recharge.credits)
  }
}
