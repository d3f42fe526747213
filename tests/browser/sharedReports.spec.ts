/*
 * Checks what a shared name report shows to somebody who isn't its owner. sharedLink prepares the
 * owner through the API alone and returns the account along with the link, so the browser page
 * stays free for the visitor. One test follows a friend from the shortened report through sign-in
 * to the whole one; the other has the link withdrawn before it is opened.
 */
import { expect, type Page, test } from '@playwright/test'
import { LoginPage } from './pages/LoginPage.ts'
import { SampleAccount } from './pages/SampleAccount.ts'

/** The link to the owner's name report. */
async function sharedLink(phone: string) {
  const owner = new SampleAccount(phone)
  await owner.reset('furnished')
  // The 'furnished' reset has to leave an unlocked report of this skill, or there is nothing to
  // share.
  const report = (await owner.reports()).find(one => one.skillName === 'skill.ceming' && !one.locked)
  const { token } = await owner.call(`/v1/me/reports/${report?.artifactId}/share`, { method: 'POST' })
  return { owner, link: `/share/${token}` }
}

const text = (page: Page, words: string) => page.getByText(words, { exact: true }).filter({ visible: true })

test('a friend reads the beginning of a shared report, and all of it after signing in', async ({ page }) => {
  const { link } = await sharedLink('13900000161')
  const friend = new SampleAccount('13900000162')
  await friend.reset('plain')
  // Puts a page into the history before the link, so that the tap on 返回 below has somewhere to go.
  await page.goto('/app-info')
  await page.goto(link)
  await expect(text(page, '为保护隐私,生辰与身份明细已脱敏')).toBeVisible()
  await page.getByText('注册看全文', { exact: true }).last().tap()

  const login = new LoginPage(page)
  await login.signInWithPassword(friend.phone)
  await expect(text(page, '朋友分享 · 解名报告')).toBeVisible()
  await expect(page.getByTestId('name-report')).toBeVisible()
  await expect(text(page, '注册看全文')).toHaveCount(0)

  await page.getByLabel('返回').filter({ visible: true }).tap()
  await expect(page.getByTestId('name-report')).toHaveCount(0)
})

test('a link that its owner took back says so', async ({ page }) => {
  const { owner, link } = await sharedLink('13900000163')
  await owner.trouble({ name: 'shareWithdrawn' })
  await page.goto(link)
  await expect(text(page, '分享链接已失效')).toBeVisible()
})
