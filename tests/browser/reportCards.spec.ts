/*
 * Walks through buying report cards and memberships from a report, from the list of reports and
 * from the card pages, paid either here or in the mini-program. LockedReport joins the page, its
 * sample account and the phone; account.trouble changes how the server behaves and
 * phone.payingWill how the payment ends, so both are set before the step they are to affect.
 * Several tests note the payments first and compare them afterwards, newest first, so older ones
 * don't disturb the result.
 */
import { expect, test } from '@playwright/test'
import { LockedReport } from './pages/LockedReport.ts'
import { PhoneShell } from './pages/PhoneShell.ts'
import { SampleAccount } from './pages/SampleAccount.ts'

test('who has no card buys one, and the report opens', async ({ page }) => {
  const report = await LockedReport.open(page)
  const before = await report.payments()
  await report.chooseToBuy()
  await expect(report.sheet('offer')).toContainText('解象报告卡 1 张')
  // The server can't always be asked: who has paid must not hear of a failure.
  await report.account.trouble({ name: 'fail', path: '/report-card-purchases/', status: 500, times: 2 })
  await report.pay()
  await report.expectOpen()
  // Amounts are in hundredths of a yuan, so 990 is ¥9.90. The single new entry also shows that the
  // failed requests didn't lead to a second payment.
  expect(await report.payments()).toEqual(['succeeded 990', ...before])
})

test('who cancels in WeChat isn’t charged, and may still pay', async ({ page }) => {
  const report = await LockedReport.open(page)
  const before = await report.payments()
  await report.phone.payingWill('cancelled')
  await report.chooseToBuy()
  await report.pay()
  await expect(report.sheet('cancelled')).toBeVisible()
  // payments is handed over as a bare function, so it needs the bind to keep its report. The
  // cancelled payment isn't dropped but stays in the list as closed.
  await expect.poll(report.payments.bind(report)).toEqual(['closed 990', ...before])

  await report.sheet('action.稍后再说').tap()
  await expect(report.part('report.unlock-guide.title')).toBeVisible()
  await report.part('report.unlock-guide.secondary').tap()
  await report.phone.payingWill('done')
  await report.pay()
  await report.expectOpen()
  // Paying again makes a new entry above the closed one instead of reviving it.
  expect(await report.payments()).toEqual(['succeeded 990', 'closed 990', ...before])
})

test('a card that has come meanwhile opens the report, and nothing is paid', async ({ page }) => {
  const report = await LockedReport.open(page)
  const before = await report.payments()
  await report.chooseToBuy()
  await expect(report.sheet('pay')).toBeVisible()
  // The pay sheet is already open when the unlock trouble is lifted, so the card has to be noticed
  // on the tap on pay, not earlier.
  await report.account.trouble({ name: 'unlock', value: 'off' })
  await report.pay()
  await report.expectOpen()
  await expect(report.sheet('pay')).toHaveCount(0)
  // Equal lists mean that no payment was even begun; one begun and given up would show as closed.
  expect(await report.payments()).toEqual(before)
})

test('a payment that the app didn’t live to see opens the report at the next start', async ({ page }) => {
  const report = await LockedReport.open(page)
  const before = await report.payments()
  await report.payAndLoseApp()
  // A full load drops whatever the page held in memory, so the open payment has to be found again
  // without it.
  await page.goto(report.address)
  await expect(report.part('report.locked-placeholder.payment-recovery')).toContainText('支付确认中')
  // Once the payment is confirmed, the report has to open by itself, without another tap.
  await report.account.trouble({ name: 'payment', value: 'off' })
  await report.expectOpen()
  expect(await report.payments()).toEqual(['succeeded 990', ...before])
})

test('from the list, too, its payment is being confirmed, and another report can be unlocked', async ({
  page,
}) => {
  const report = await LockedReport.open(page)
  await report.payAndLoseApp()
  await page.goto('/profile/reports')
  const row = report.part('report-list.row-locked').filter({ hasText: '解象报告' })
  await row.tap()
  await expect(page.getByText('支付确认中')).toBeVisible()
  // Offering the card again here would invite a second payment for the same report.
  await expect(report.part('report.unlock-guide.title')).toHaveCount(0)

  await report.part('report-list.row-locked').filter({ hasNotText: '解象报告' }).first().tap()
  await expect(report.part('report.unlock-guide.title')).toBeVisible()
  await page.keyboard.press('Escape')
  await report.account.trouble({ name: 'payment', value: 'off' })
  // Taps made before the confirmation arrives leave the row where it is, so tap and check are
  // repeated together. The short timeouts keep one fruitless round from using up the time of the
  // whole test.
  await expect(async () => {
    await row.tap({ timeout: 2000 })
    await expect(row).toBeHidden({ timeout: 2000 })
  }).toPass()
  await report.expectOpen()
})

test('who comes back to the list having paid in the mini-program isn’t offered the card again', async ({
  page,
}) => {
  const report = await LockedReport.open(page)
  // Together these force the purchase into the mini-program, keep its payment unconfirmed and
  // leave no card to unlock with.
  for (const [name, value] of Object.entries({
    handoffRequired: 'on',
    payment: 'staysPending',
    unlock: 'noCard',
  }))
    await report.account.trouble({ name, value })
  await page.goto('/profile/reports')
  await report.part('report-list.row-locked').filter({ hasText: '解象报告' }).tap()
  await report.part('report.unlock-guide.secondary').tap()
  await report.phone.expectSentOn(1)
  // Leaving and coming back without having paid must keep the offer; only the real payment below
  // may take it away.
  await report.phone.leave(async () => {})
  await expect(report.part('report.unlock-guide.title')).toBeVisible()
  await report.phone.payInMiniProgram(report.account)
  await expect(page.getByText('支付确认中')).toBeVisible()
  await expect(report.part('report.unlock-guide.title')).toHaveCount(0)
})

for (const place of ['here', 'in the mini-program']) {
  test(`a card that was to be bought ${place} isn’t sold once the dialog is closed`, async ({ page }) => {
    const report = await LockedReport.open(page)
    const isHere = place === 'here'
    if (!isHere) await report.account.trouble({ name: 'handoffRequired' })
    // The slowed request is the one that the purchase waits for: the preview of the offer when
    // paying here, the handoff when paying in the mini-program.
    const path = isHere ? 'offer-preview' : 'payment-handoffs'
    await report.account.trouble({ name: 'slow', path, method: 'POST', ms: 2000, times: 1 })
    await report.chooseToBuy()
    await report.phone.pressBack()
    await expect(report.part('report.unlock-guide.title')).toHaveCount(0)
    // The answer comes after 2000 ms, so 2500 ms let it arrive. Without the wait, the checks below
    // would pass before the late answer could open anything.
    await page.waitForTimeout(2500)
    await expect(report.sheet('pay')).toHaveCount(0)
    await report.phone.expectSentOn(0)
  })
}

test('a new price is agreed to before it is paid', async ({ page }) => {
  const report = await LockedReport.open(page)
  const before = await report.payments()
  await report.chooseToBuy()
  // The price changes after the sheet has opened, so the sheet still shows the old one when pay is
  // tapped.
  await report.account.trouble({ name: 'priceDrift' })
  await report.pay()
  await expect(report.sheet('price-change-notice')).toHaveText(
    '商品或价格已更新为 解象报告卡 ¥10.90，请确认后再支付',
  )
  // The first tap only brings up the notice and must not start a payment. The second agrees to
  // ¥10.90, which is listed as 1090.
  expect(await report.payments()).toEqual(before)
  await report.pay()
  await report.expectOpen()
  expect(await report.payments()).toEqual(['succeeded 1090', ...before])
})

for (const { place, refused } of [
  { place: 'the report', refused: 'preview' },
  { place: 'the list of reports', refused: 'preview' },
  { place: 'the list of reports', refused: 'checkout' },
]) {
  test(`what is paid in the mini-program after a refused ${refused} opens the report on return to ${place}`, async ({
    page,
  }) => {
    const report = await LockedReport.open(page)
    const before = await report.payments()
    const code = 'PAYMENT_MINI_PROGRAM_HANDOFF_REQUIRED'
    // The server refuses with a 409 and a code that asks for the mini-program, at offer-preview or
    // at offer-checkout depending on the case.
    await report.account.trouble({ name: 'fail', path: `offer-${refused}`, status: 409, code })
    if (place === 'the report') await report.chooseToBuy()
    else {
      // Without a card, the tap on the row leads to the unlock guide, which the next steps need.
      await report.account.trouble({ name: 'unlock', value: 'noCard' })
      await page.goto('/profile/reports')
      await report.part('report-list.row-locked').filter({ hasText: '解象报告' }).tap()
      await report.part('report.unlock-guide.secondary').tap()
    }
    // A refused preview sends the buyer on at once. With a refused checkout the preview still
    // succeeds and the sheet opens, so pay has to be tapped before the refusal comes.
    if (refused === 'checkout') await report.pay()
    await report.phone.expectSentOn(1)
    await report.phone.payInMiniProgram(report.account)
    await report.expectOpen()
    expect(await report.payments()).toEqual(['succeeded 990', ...before])
  })
}

test('cards are bought in packs, and lie with the others', async ({ page }) => {
  // Eight random digits after 132 make an eleven-digit phone number, so each run gets an account
  // of its own; slice(2, 10) skips the leading "0.".
  const account = new SampleAccount(`132${String(Math.random()).slice(2, 10)}`)
  await account.reset('furnished')
  await account.signIn(page)
  await page.goto('/pages/report-cards/index?shell=100')
  const zeshi = page.getByTestId('report-cards.row.zeshi')
  await expect(zeshi).toContainText('0张')
  await zeshi.tap()
  await page.getByTestId('report-cards.buy.list').getByText('择时报告卡').tap()
  await page.getByTestId('payment-sheet.quantity-increase').tap()
  await expect(page.getByTestId('payment-sheet.renew-note')).toHaveText('择时报告卡 × 2，长期有效')
  await expect(page.getByLabel('购买张数')).toHaveValue('2')
  await page.getByTestId('payment-sheet.pay').tap()
  await page.getByTestId('payment-sheet.action.回我的报告卡').tap()
  // The quantity was raised from one to two, so the count goes from 0张 to 2张 with a single
  // payment.
  await expect(zeshi).toContainText('2张')
})

test('who may have paid for cards already is warned, but can still buy more', async ({ page }) => {
  const account = new SampleAccount(`132${String(Math.random()).slice(2, 10)}`)
  await account.reset('furnished')
  await account.signIn(page)
  const phone = new PhoneShell(page)
  await phone.open('/pages/report-cards/buy/index')
  // The app gives no answer and the server keeps the payment pending, so the page can't know
  // whether the money was paid.
  await phone.payingWill('silent')
  await account.trouble({ name: 'payment', value: 'staysPending' })
  const card = page.getByTestId('report-cards.buy.list').getByText('择时报告卡')
  await card.tap()
  await page.getByTestId('payment-sheet.pay').tap()
  // The reload must not come before the payment has been handed to the app, or there would be
  // nothing to warn about.
  await expect.poll(async () => (await phone.callsOf('TavikWechat.appPay')).length).toBe(1)

  await page.reload()
  const note = page.getByTestId('report-cards.buy.open-payment')
  await expect(note).toContainText('请不要重复付款')
  await card.tap()
  // The note warns but doesn't lock: the pay button has to stay usable while the first payment is
  // open.
  await expect(page.getByTestId('payment-sheet.pay')).toBeEnabled()
  await account.trouble({ name: 'payment', value: 'off' })
  await expect(page.getByText('报告卡已到账')).toBeVisible({ timeout: 20_000 })
  await expect(note).toBeHidden()
})

for (const place of ['here', 'in the mini-program']) {
  test(`a membership that is bought ${place} for a report leads back to it`, async ({ page }) => {
    const report = await LockedReport.open(page)
    // Without a card the guide appears, and its primary button leads to the memberships.
    await report.account.trouble({ name: 'unlock', value: 'noCard' })
    await report.part('report.locked-placeholder.cta').tap()
    await report.part('report.unlock-guide.primary').tap()
    if (place !== 'here') await report.account.trouble({ name: 'handoffRequired' })
    await report.part('subscription.purchase.subscription_pro').tap()
    if (place === 'here') {
      await report.pay()
      await report.sheet('action.完成').tap()
    } else {
      await report.phone.expectSentOn(1)
      await report.phone.payInMiniProgram(report.account)
    }
    // Buying the membership only leads back to the report. The unlock is let through now, and a
    // new tap has to open it.
    await report.account.trouble({ name: 'unlock', value: 'off' })
    await report.part('report.locked-placeholder.cta').tap()
    await report.expectOpen()
  })
}
