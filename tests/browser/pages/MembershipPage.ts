import { expect, type Page } from '@playwright/test'
import { PhoneShell } from './PhoneShell.ts'
import { SampleAccount } from './SampleAccount.ts'

/** The subscription page on a phone. */
export class MembershipPage {
  readonly phone: PhoneShell

  private constructor(
    readonly page: Page,
    readonly account: SampleAccount,
  ) {
    this.phone = new PhoneShell(page)
  }

  /** "plain" has never been a member, "furnished" is one of Plus. */
  static async open(page: Page, seed: 'plain' | 'furnished', path = '/subscription') {
    const account = new SampleAccount(`134${String(Math.random()).slice(2, 10)}`)
    await account.reset(seed)
    await account.signIn(page)
    const membership = new MembershipPage(page, account)
    await membership.phone.open(path)
    return membership
  }

  part = (id: string) => this.page.getByTestId(id).filter({ visible: true })
  tier = (tier: string) => this.part(`subscription.tier.subscription_${tier}`)
  button = (tier: string) => this.part(`subscription.purchase.subscription_${tier}`)
  sheet = (part: string) => this.part(`payment-sheet.${part}`)
  text = (text: string) => this.page.getByText(text).filter({ visible: true })

  /** Taps on the tier's button once it answers. */
  async choose(tier: string) {
    await expect(this.button(tier)).not.toContainText('当前暂不可购买')
    await this.button(tier).tap()
  }

  pay = () => this.sheet('pay').tap()

  /** Pays for a tier, but hears nothing more from WeChat, nor from the server until its trouble is over. */
  async payUnheard(tier: string) {
    await this.phone.payingWill('silent')
    await this.account.trouble({ name: 'payment', value: 'staysPending' })
    await this.choose(tier)
    await this.pay()
    await expect.poll(async () => (await this.phone.callsOf('TavikWechat.appPay')).length).toBe(1)
  }

  /** What the button of a tier asks for an upgrade, in cents. */
  async upgradeCents(tier: string) {
    const price = /升级，([\d.]+) 元/
    await expect(this.button(tier)).toHaveText(price)
    const [, yuan] = price.exec((await this.button(tier).textContent()) ?? '') ?? []
    return Math.round(Number(yuan) * 100)
  }

  /** How the payments ended, as the server has it: the newest first. */
  async payments() {
    const orders = await this.account.orders()
    return orders.map(({ kind, status, amountCents }) => `${kind} ${status} ${amountCents}`)
  }

  /** Buys a tier as in another window, or in the mini-program. */
  async buyElsewhere(orgSkuId: string) {
    const intent = { intentType: 'subscription_start', orgSkuId, purchaseMode: 'one_time' }
    const { paymentTransactionId } = await this.account.call('/v1/me/billing/offer-checkout', {
      method: 'POST',
      body: JSON.stringify({ intent }),
    })
    const status = () => this.account.call(`/v1/me/billing/payment-transactions/${paymentTransactionId}`)
    await expect.poll(status).toMatchObject({ status: 'succeeded' })
  }

  /** What the user holds, as the server has it. */
  async membership() {
    const { plan, autoRenew } = await this.account.call('/v1/me/billing/subscription')
    return { tier: plan?.skuTitle, next: plan?.pending?.skuTitle, renewal: autoRenew.status }
  }

  async expectCurrent(tier: string) {
    await expect(this.button(tier)).toContainText('当前档')
  }
}
