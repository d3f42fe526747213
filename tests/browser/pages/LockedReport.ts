import { expect, type Page } from '@playwright/test'
import { PhoneShell } from './PhoneShell.ts'
import { SampleAccount } from './SampleAccount.ts'

/** A locked hexagram report on a phone, whose owner has no card for it. */
export class LockedReport {
  readonly phone: PhoneShell

  private constructor(
    readonly page: Page,
    readonly account: SampleAccount,
    readonly address: string,
  ) {
    this.phone = new PhoneShell(page)
  }

  static async open(page: Page) {
    const account = new SampleAccount(`132${String(Math.random()).slice(2, 10)}`)
    await account.reset('furnished')
    await account.signIn(page)
    const locked = (await account.reports()).find(one => one.skillName === 'skill.liuyao' && one.locked)
    const report = new LockedReport(page, account, `/guashu?artifactId=${locked?.artifactId}`)
    await report.phone.open(report.address)
    return report
  }

  part = (id: string) => this.page.getByTestId(id).filter({ visible: true })
  sheet = (part: string) => this.part(`payment-sheet.${part}`)

  /** Taps on "unlock", learns that there is no card, and chooses to buy one. */
  async chooseToBuy() {
    await this.account.trouble({ name: 'unlock', value: 'noCard' })
    await this.part('report.locked-placeholder.cta').tap()
    await expect(this.part('report.unlock-guide.title')).toHaveText('解象卡不足')
    await this.part('report.unlock-guide.secondary').tap()
  }

  pay = () => this.sheet('pay').tap()

  /** Pays for a card, and the phone ends the app before anybody knows the result. Its end comes with the trouble's. */
  async payAndLoseApp() {
    await this.phone.payingWill('silent')
    await this.account.trouble({ name: 'payment', value: 'staysPending' })
    await this.chooseToBuy()
    await this.pay()
    await expect.poll(async () => (await this.phone.callsOf('TavikWechat.appPay')).length).toBe(1)
  }

  async expectOpen() {
    await expect(this.page.getByText('和知微的误会，什么时候能解开？')).toBeVisible({ timeout: 20_000 })
  }

  /** How the payments for cards ended, as the server has it: the newest first. */
  async payments() {
    const orders = await this.account.orders()
    return orders
      .filter(({ kind }) => kind === 'report_card_purchase')
      .map(({ status, amountCents }) => `${status} ${amountCents}`)
  }
}
