/*
 * Follows a report through what its reader can do: note questions, return to the conversation,
 * share it, save it as PDF, try again after a failed load, and unlock it. ReportPage.open provides
 * the open report together with its account. Tests that need a report by itself load its address
 * directly, so the app has no earlier page of its own to rely on.
 */
import { expect, test } from '@playwright/test'
import { HomePage } from './pages/HomePage.ts'
import { PhoneShell } from './pages/PhoneShell.ts'
import { ReportPage } from './pages/ReportPage.ts'

test('questions noted while reading wait in the conversation that the report came from', async ({ page }) => {
  const report = await ReportPage.open(page)
  await report.note('先谈合同行吗')
  await report.readToEnd()
  await report.note('找谁见证')
  await report.part('ask.recall').tap()
  // This question is typed but never noted; going on to the conversation must take it along as the
  // third.
  await report.part('ask.sheet.input').fill('几月合适')
  await report.part('ask.sheet.go').tap()

  await expect(page.getByTestId('chat.header.title')).toHaveText('家里的事')
  await expect(page.getByTestId('chat.quote-bar')).toContainText('栖岩解象报告')
  const asked = page.getByTestId('chat.pending-ask-bar')
  await expect(asked).toHaveText(/1\. 先谈合同行吗\s*2\. 找谁见证\s*3\. 几月合适/)
  await page.getByTestId('chat.send-button').tap()
  await expect(asked).toHaveCount(0)
  await page.goto(report.address)
  // Waiting for the button comes first, since a missing badge would also be reported while the
  // page is still empty.
  await expect(report.part('ask.fab')).toBeVisible()
  await expect(report.part('ask.fab.badge')).toHaveCount(0)
})

test('a report that was opened alone leads back to its conversation and is quoted there', async ({
  page,
}) => {
  const { address } = await ReportPage.open(page)
  // The address names the conversation, which is all the back button has to go by after a direct
  // load.
  await page.goto(`${address}&conversationId=conv-family`)
  await page.getByLabel('返回').tap()
  await expect(page.getByTestId('chat.header.title')).toHaveText('家里的事')
  await expect(page.getByTestId('chat.quote-bar')).toContainText('栖岩解象报告')
})

test('a face report that was opened alone leads to its conversation, and so do questions about it', async ({
  page,
}) => {
  const report = await ReportPage.open(page)
  // An unlocked report is looked up in the account. If there were none, the address would carry
  // "undefined" and the check for the ask button would fail.
  const face = (await report.account.reports()).find(
    one => one.skillName === 'skill.guanxiang' && !one.locked,
  )
  const address = `/guanxiang?artifactId=${face?.artifactId}&conversationId=conv-family`
  await page.goto(address)
  await expect(report.part('ask.fab')).toBeVisible()
  await page.getByLabel('返回').tap()
  await expect(page.getByTestId('chat.header.title')).toHaveText('家里的事')

  await page.goto(address)
  await report.part('ask.fab.toggle').tap()
  await report.part('ask.sheet.go').tap()
  await expect(page.getByTestId('chat.header.title')).toHaveText('家里的事')
})

test('whoever asks about a report from home finds home again with the phone’s back button', async ({
  page,
}) => {
  const home = await HomePage.open(page, 'furnished')
  const phone = new PhoneShell(page)
  await phone.open('/home')
  await home.part('reports.card').filter({ hasNotText: '未解锁' }).first().tap()
  await page.getByTestId('report.ask.fab.toggle').tap()
  await page.getByTestId('report.ask.sheet.go').tap()
  await expect(page.getByTestId('chat.quote-bar')).toBeVisible()
  // One press has to lead from the conversation straight to home, not back into the report.
  await phone.pressBack()
  await expect(home.part('reports.card').first()).toBeVisible()
})

test('the link can be copied as soon as it is made', async ({ page, context }) => {
  await context.grantPermissions(['clipboard-read', 'clipboard-write'])
  const report = await ReportPage.open(page)
  // The delay of 3000 ms makes the time without a link long enough to see the disabled button.
  await report.account.trouble({ name: 'slow', path: '/share', ms: 3000, times: 1 })
  await report.choose('share')
  await expect(report.text('复制链接')).toBeDisabled()
  // tap waits until the button is enabled, so it lands as soon as the link exists.
  await report.text('复制链接').tap()
  await expect(report.text('链接已复制')).toBeVisible()
  const link = await page.evaluate(() => navigator.clipboard.readText())
  expect(link).toContain(`${new URL(page.url()).origin}/share/share-art-`)
  // Sharing and copying together may create the link only once.
  expect(await report.account.saves()).toHaveLength(1)
})

test('the PDF is saved however long it takes to make; a failure is told once and can be tried again', async ({
  page,
  context,
}) => {
  const report = await ReportPage.open(page)
  // Only the first request fails, so the second attempt meets a server that works again, though
  // slowly.
  await report.account.trouble({ name: 'fail', path: '/pdf', status: 500, times: 1 })
  await report.choose('download')
  await expect(report.text('PDF下载失败,请稍后再试')).toBeVisible()
  // Longer than a browser lets a page open windows after a tap.
  await report.account.trouble({ name: 'slow', path: '/pdf', ms: 6000 })
  // The context is watched instead of the page, so the download counts whichever window it starts
  // from.
  const download = context.waitForEvent('download')
  await report.choose('download')
  expect((await download).suggestedFilename()).toBe('栖岩解象报告.pdf')
  // The report must still be on show: saving may not lead the reader away from it.
  await expect(report.text('和周砚合伙开店，合适吗？')).toBeVisible()
})

test('a report that fails to load says so, and shows on the next try', async ({ page }) => {
  const report = await ReportPage.open(page)
  // The report is already loaded, so the failure takes effect on the reload; it happens once, and
  // 重试 then succeeds.
  await report.account.trouble({ name: 'fail', path: '/me/reports/', status: 500, times: 1 })
  await page.reload()
  await expect(report.part('fab')).toHaveCount(0)
  await report.text('重试').tap()
  await expect(report.text('所 问')).toBeVisible()
})

test('a locked report opens in its place once a card is used for it', async ({ page }) => {
  const report = await ReportPage.open(page)
  const locked = (await report.account.reports()).find(one => one.skillName === 'skill.liuyao' && one.locked)
  await page.goto(`/guashu?artifactId=${locked?.artifactId}`)
  await expect(report.part('fab')).toHaveCount(0)
  await report.part('locked-placeholder.cta').tap()
  await expect(report.text('报告解锁成功，消耗 1 张解象卡')).toBeVisible()
  // The question appears without another navigation, so the report has replaced the placeholder at
  // the same address.
  await expect(report.text('和知微的误会，什么时候能解开？')).toBeVisible()
  await expect(report.part('fab.toggle')).toBeVisible()
})
