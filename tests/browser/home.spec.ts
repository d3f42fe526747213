/*
 * Walks through the home page as different sample accounts see it: furnished, new, slow, failing,
 * or signing in after someone else. HomePage.open chooses the seed and can take a callback that
 * arranges troubles on the account; a trouble such as a failing path is lifted later with the
 * value 'off'. PhoneShell joins in where a report is paid for. Several checks are about what must
 * not appear, so they follow a visible sign that the page has reached the state in question.
 */
import { expect, test } from '@playwright/test'
import { HomePage } from './pages/HomePage.ts'
import { LoginPage } from './pages/LoginPage.ts'
import { PhoneShell } from './pages/PhoneShell.ts'
import { SampleAccount } from './pages/SampleAccount.ts'

test('the day’s page tells what the day holds, and leads to the master with a question', async ({ page }) => {
  const home = await HomePage.open(page, 'furnished')
  await expect(home.part('identity')).toHaveText('林见山plus')
  await expect(home.part('scenery')).toContainText('开口缓行')
  await expect(home.part('dressing')).toContainText('青色')
  await expect(home.part('reports.card')).toHaveCount(3)
  await expect(home.part('contacts.head')).toContainText('已建档 4 人')
  await expect(home.part('growth.item')).toHaveCount(9)

  await home.part('sanjie.wealth').tap()
  await expect(page.getByText(/^详细讲讲「进出相抵/)).toBeVisible()
  await page.goBack()
  // Two quick taps must open the chat once. Had they opened it twice, the single goBack below
  // would end on the chat instead of on the home page.
  await home.part('topic.chat').dblclick()
  await expect(page).toHaveURL(/\/chat\?prevTab=home/)
  await page.goBack()
  await expect(home.part('identity')).toBeVisible()
})

test('a tab is found where it was left', async ({ page }) => {
  const home = await HomePage.open(page, 'furnished')
  await expect(home.part('growth.item').first()).toBeVisible()
  await home.scrollTo(600)
  await home.text('问事').tap()
  await expect(page).toHaveTitle('问事')
  // Both tabs may be in the document at once, so the label is narrowed to the one that can be
  // seen.
  await page.getByText('首页').filter({ visible: true }).tap()
  await expect(home.part('identity')).toBeAttached()
  // Polled, because the scroll position may be restored a moment after the page is back.
  await expect.poll(home.scrollTop).toBe(600)
})

test('a locked report opens once a card is bought for it', async ({ page }) => {
  const home = await HomePage.open(page, 'furnished')
  await new PhoneShell(page).open('/home')
  // A locator is looked up anew at each use. The same constant therefore finds two locked cards
  // before the purchase, 择时 and 合盘, and one at the end.
  const locked = home.part('reports.card').filter({ hasText: '未解锁' })
  await locked.filter({ hasText: '择时' }).tap()
  await expect(home.text('择时卡不足')).toBeVisible()
  await page.getByTestId('report.unlock-guide.secondary').tap()
  await page.getByTestId('payment-sheet.pay').tap()
  await expect(page).toHaveURL(/\/zeshi\?/)
  await page.goBack()
  await expect(locked).toHaveCount(1)
})

test('a report that is paid for in the mini-program opens, though another was tapped since, and another page seen', async ({
  page,
}) => {
  const home = await HomePage.open(page, 'furnished')
  const phone = new PhoneShell(page)
  await phone.open('/home')
  // From here on paying can't finish in the page: the purchase is sent on to the mini-program, and
  // phone.payInMiniProgram completes it later.
  await home.account.trouble({ name: 'handoffRequired' })
  const locked = home.part('reports.card').filter({ hasText: '未解锁' })
  await locked.filter({ hasText: '择时' }).tap()
  await page.getByTestId('report.unlock-guide.secondary').tap()
  await phone.expectSentOn(1)
  await page.keyboard.press('Escape')
  // The second locked card tempts the page to forget the first. The payment below must still lead
  // to 择时, the report that was sent on, and not to 合盘, the one tapped last.
  await locked.filter({ hasText: '合盘' }).tap()
  await expect(home.text('合盘卡不足')).toBeVisible()
  await page.keyboard.press('Escape')
  await home.text('更多').tap()
  await expect(page.getByTestId('report-list.row-locked').first()).toBeVisible()
  await page.goBack()
  await expect(home.part('identity')).toBeVisible()
  await phone.payInMiniProgram(home.account)
  await expect(page).toHaveURL(/\/zeshi\?/, { timeout: 20_000 })
})

test('a report that was paid for and read elsewhere doesn’t open again on the way back', async ({ page }) => {
  const home = await HomePage.open(page, 'furnished')
  const phone = new PhoneShell(page)
  await phone.open('/home')
  await home.account.trouble({ name: 'handoffRequired' })
  await home.part('reports.card').filter({ hasText: '未解锁' }).filter({ hasText: '择时' }).tap()
  await page.getByTestId('report.unlock-guide.secondary').tap()
  await phone.expectSentOn(1)
  await page.keyboard.press('Escape')
  await home.text('更多').tap()
  await expect(page.getByTestId('report-list.row-locked').first()).toBeVisible()
  await phone.payInMiniProgram(home.account)
  // The paid report is opened by hand from the list here, which has to use up the pending wish to
  // open it.
  await page.getByTestId('report-list.row-open').filter({ hasText: '择时' }).first().tap()
  await expect(page).toHaveURL(/\/zeshi\?/)
  // The first step back leaves the report for the list, the second leaves the list for the home
  // page.
  await page.goBack()
  await page.goBack()
  await expect(home.part('identity')).toBeVisible()
  // A navigation that must not happen can't be awaited, so the page gets a fixed time in which it
  // could still go wrong.
  await page.waitForTimeout(1500)
  await expect(page).toHaveURL(/\/home/)
})

test('a locked report whose code a new release took away can be unlocked after a fresh start', async ({
  page,
}) => {
  const home = await HomePage.open(page, 'furnished')
  // While this is true, the file that unlocks reports answers 404. The route has to stand before
  // the first tap, which is what asks for the file.
  let isGone = true
  await page.route('**/ReportUnlocker*', route =>
    isGone ? route.fulfill({ status: 404 }) : route.continue(),
  )
  // A navigation after this point brings the file back, as a reload would with the new release.
  // The first tap just shows the hint, the second one navigates, and the third finds the file and
  // opens the guide.
  page.on('framenavigated', () => {
    isGone = false
  })
  const locked = home.part('reports.card').filter({ hasText: '未解锁' }).first()
  await locked.tap()
  await expect(page.getByText(/再试一次会重新载入/)).toBeVisible()
  // A double tap doesn't count.
  await page.waitForTimeout(1100)
  await locked.tap()
  await expect.poll(() => isGone).toBe(false)
  await locked.tap()
  await expect(page.getByTestId('report.unlock-guide.title')).toBeVisible()
})

test('who is new finds no empty frame, but what to begin with', async ({ page }) => {
  const home = await HomePage.open(page, 'new')
  await expect(home.part('reports.guide')).toBeVisible()
  await expect(home.part('contacts.head')).toContainText('已建档 0 人')
  await expect(home.part('contacts.guide')).toBeVisible()
  await expect(home.part('features.entries')).toHaveCount(0)
  await expect(home.text('还没有填写生辰')).toHaveCount(0)
})

test('with a slow backend the page stands from the beginning, and says nothing untrue', async ({ page }) => {
  // An init script runs before the page's own scripts, so it must be added before HomePage.open.
  // With buffered set, shifts from before the observer started are handed over too, and the sum on
  // window covers the load from its start.
  await page.addInitScript(() => {
    const shifts = Object.assign(window, { layoutShift: 0 })
    new PerformanceObserver(list => {
      for (const entry of list.getEntries())
        shifts.layoutShift += (entry as unknown as { value: number }).value
    }).observe({ type: 'layout-shift', buffered: true })
  })
  const home = await HomePage.open(page, 'furnished', async account => {
    // The delays in milliseconds are staggered, so that the parts of the page fill in one after
    // another and each has its own chance to push the others about.
    const slow = {
      '/home/': 1000,
      '/profile/overview': 1500,
      '/billing/subscription': 2000,
      '/me/reports': 2500,
    }
    for (const [path, ms] of Object.entries(slow)) await account.trouble({ name: 'slow', path, ms })
  })
  await expect(home.part('sanjie.loading')).toBeVisible()
  // The subscription answers after two seconds. Until then the plan is unknown, and calling the
  // user "free" would be wrong for this account.
  await expect(home.part('identity')).not.toContainText('free')
  // Reports are slower still, at 2.5 seconds. This check counts while they are pending: a missing
  // answer must not be shown as an empty list.
  await expect(home.part('reports.guide')).toHaveCount(0)

  await expect(home.part('reports.card')).toHaveCount(3)
  await expect(home.part('sanjie')).toBeVisible()
  // Read after the cards and the day's texts have arrived, since a sum taken earlier would miss
  // the shifts they cause.
  expect(await page.evaluate(() => (window as unknown as { layoutShift: number }).layoutShift)).toBeLessThan(
    0.1,
  )
})

test('whoever has reports and people isn’t told otherwise when they fail to load', async ({ page }) => {
  const lists = ['/me/reports', '/me/subjects']
  const home = await HomePage.open(page, 'furnished', async account => {
    for (const path of lists) await account.trouble({ name: 'fail', path, status: 500 })
  })
  await expect(home.part('reports.retry')).toBeVisible()
  // One locator matches either guide, so a count of zero rules out both invitations to begin. They
  // belong to an empty account, not to a failed request.
  await expect(home.part('reports.guide').or(home.part('contacts.guide'))).toHaveCount(0)
  // The failures last until they are switched off, so this has to come before the retries are
  // tapped.
  for (const path of lists) await home.account.trouble({ name: 'fail', path, value: 'off' })
  await home.part('reports.retry').tap()
  await home.part('contacts.retry').tap()
  await expect(home.part('reports.card')).toHaveCount(3)
  await expect(home.part('contacts.person')).toHaveCount(3)
})

test('a period that can’t be read gives way to the one before', async ({ page }) => {
  const home = await HomePage.open(page, 'furnished')
  await expect(home.part('sanjie.wealth')).toBeVisible()
  // The failure is set after the day has loaded, so that there is a readable period to fall back
  // to.
  await home.account.trouble({ name: 'fail', path: '/home/sanjie', status: 500 })
  await home.part('sanjie.period.month').tap()
  await expect(page.getByText(/服务暂时不可用/)).toBeVisible()
  // The choice itself returns to the day, not just its text, or the pressed button would name a
  // period that isn't shown.
  await expect(home.part('sanjie.period.day')).toHaveAttribute('aria-pressed', 'true')

  await home.account.trouble({ name: 'fail', path: '/home/sanjie', value: 'off' })
  await home.part('sanjie.period.month').tap()
  await expect(home.part('sanjie.wealth')).toContainText('月中有一笔')
})

test('the next person to sign in finds their own day, from its beginning', async ({ page }) => {
  const home = await HomePage.open(page, 'furnished')
  await expect(home.part('growth.item').first()).toBeVisible()
  await home.scrollTo(600)
  await home.signOut()

  // Cuts the leading "0." off a random number and keeps eight digits: 0.4821937765 gives 48219377.
  // Behind 131 that makes eleven digits, and a number of its own for each run.
  const next = new SampleAccount(`131${String(Math.random()).slice(2, 10)}`)
  await next.reset('plain')
  const login = new LoginPage(page)
  await login.requestCode(next.phone)
  await login.enter()
  await expect(home.part('identity')).toHaveText('许清和free')
  await expect(home.part('reports.guide')).toBeVisible()
  // This name belongs to the furnished account that has just signed out, so finding it would mean
  // that the earlier person's data was kept.
  await expect(home.text('沈知微')).toHaveCount(0)
  // The previous user left the tab at 600. That position must not be handed on, unlike in the test
  // that returns to a tab within one session.
  expect(await home.scrollTop()).toBe(0)
})
