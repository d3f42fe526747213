import { expect, type Page } from '@playwright/test'
import type { SampleAccount } from './SampleAccount.ts'
import { setAppInFront } from './setAppInFront.ts'

interface PlayedPhone {
  bundle: { id: string; version: string }
  nextBundle: { id: string; version: string } | null
  bars: Record<string, string>
  /** The newest first. */
  calls: { name: string; options: Record<string, string> }[]
}

/** The app as installed on a phone, whose part the development stand-in plays. */
export class PhoneShell {
  constructor(private readonly page: Page) {}

  async open(path: string, build = 100) {
    await this.page.goto(`${path}${path.includes('?') ? '&' : '?'}shell=${build}`)
  }

  pressBack = () => this.page.getByTestId('shell.back').tap()

  /** What the user will do in WeChat when asked to pay. */
  async payingWill(mood: 'done' | 'cancelled' | 'failed' | 'silent') {
    await this.page.getByTestId('shell.menu').tap()
    await this.page.getByTestId('shell.paying').selectOption(mood)
    await this.page.getByTestId('shell.menu').tap()
  }

  /** The user is in another app while `meanwhile` happens. */
  async leave(meanwhile: () => Promise<unknown>) {
    await setAppInFront(this.page, false)
    await meanwhile()
    await setAppInFront(this.page, true)
  }

  /** How often the user was sent to the mini-program to pay. */
  async expectSentOn(times: number) {
    await expect.poll(async () => (await this.callsOf('Browser.open')).length).toBe(times)
  }

  /** There they pay what they were sent with last, and come back. */
  async payInMiniProgram(account: SampleAccount) {
    const [{ url = '' } = {}] = await this.callsOf('Browser.open')
    const handoffId = new URL(url).searchParams.get('t')
    await this.leave(() =>
      account.call(`/v1/me/billing/payment-handoffs/${handoffId}/checkout`, { method: 'POST' }),
    )
  }

  /** What the phone knows and was told. */
  phone = () =>
    this.page.evaluate(() => JSON.parse(localStorage.getItem('tavik.shell-stand-in') ?? '{}') as PlayedPhone)

  async callsOf(name: string) {
    const { calls } = await this.phone()
    return calls.filter(call => call.name === name).map(({ options }) => options)
  }
}
