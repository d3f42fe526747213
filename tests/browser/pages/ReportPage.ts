/*
 * Seeds an account, signs it in and looks up one of its reports on the backend before the page
 * loads, since the address needs the artifact id. The methods then work on that opened report
 * through its test ids and texts.
 */
import { expect, type Page } from '@playwright/test'
import { SampleAccount } from './SampleAccount.ts'

/** The hexagram report that a furnished user opened by its address. It comes from the conversation 家里的事. */
export class ReportPage {
  private constructor(
    readonly page: Page,
    readonly account: SampleAccount,
    readonly address: string,
  ) {}

  static async open(page: Page) {
    const account = new SampleAccount(`133${String(Math.random()).slice(2, 10)}`)
    await account.reset('furnished')
    await account.signIn(page)
    const reports = await account.reports()
    // The first match wins, and the list comes newest first. With no match the address ends in
    // `artifactId=undefined`, and the wait for the question below is what should fail.
    const shown = reports.find(({ skillName, locked }) => skillName === 'skill.liuyao' && !locked)
    const report = new ReportPage(page, account, `/guashu?artifactId=${shown?.artifactId}`)
    await page.goto(report.address)
    await expect(report.text('和周砚合伙开店，合适吗？')).toBeVisible()
    return report
  }

  part = (id: string) => this.page.getByTestId(`report.${id}`).filter({ visible: true })
  text = (text: string) => this.page.getByText(text, { exact: true }).filter({ visible: true })

  async note(question: string) {
    await this.part('ask.fab.toggle').tap()
    await this.part('ask.sheet.input').fill(question)
    await this.part('ask.sheet.jot').tap()
  }

  readToEnd = () => this.page.locator('[data-page-key]').evaluate(page => page.scrollTo(0, page.scrollHeight))

  async choose(action: 'share' | 'download') {
    await this.part('fab.toggle').tap()
    await this.part(`fab.${action}`).tap()
  }
}
