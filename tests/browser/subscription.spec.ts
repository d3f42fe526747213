/*
 * Buys, upgrades, lowers and stops memberships, and checks the shop page against the server's own
 * records. MembershipPage opens the shop for a prepared account and joins three things: the page's
 * controls, the imitated phone, and the account through which a test causes trouble. The usual
 * course is to set the trouble, act on the page, wait for the current tier, and only then read the
 * payments. That order matters, because the lists are read once and not polled.
 */
import { expect, test } from '@playwright/test'
import { LoginPage } from './pages/LoginPage.ts'
import { MembershipPage } from './pages/MembershipPage.ts'
import { SampleAccount } from './pages/SampleAccount.ts'
import { tapLogout } from './pages/tapLogout.ts'

test('who becomes a member pays once, and sees at once which tier is theirs', async ({ page }) => {
  const shop = await MembershipPage.open(page, 'plain')
  await shop.choose('plus')
  await expect(shop.sheet('amount')).toHaveText('¥19.90')
  await shop.pay()
  await shop.sheet('action.完成').tap()
  await shop.expectCurrent('plus')
  // The server counts in cents, so ¥19.90 in the sheet is 1990 here.
  expect(await shop.payments()).toEqual(['subscription_plus succeeded 1990'])

  // The next purchase needs no second tap.
  await expect(shop.button('pro')).toContainText('升级，')
  await shop.choose('pro')
  await expect(shop.sheet('pay')).toBeVisible()
})

for (const place of ['here', 'in the mini-program']) {
  test(`on a slow line the tier that was tapped last is sold ${place}`, async ({ page }) => {
    const shop = await MembershipPage.open(page, 'plain')
    const isHere = place === 'here'
    if (!isHere) await shop.account.trouble({ name: 'handoffRequired' })
    // Each way of selling begins with a different request, and the slow one has to be the one in
    // use.
    const path = isHere ? 'offer-preview' : 'payment-handoffs'
    await shop.account.trouble({ name: 'slow', path, method: 'POST', ms: 3000 })
    // With three seconds to each answer, the replies for 'pro' and the first 'basic' are still on
    // their way when the last tap comes. A late answer must not replace the last choice, nor may
    // the repeated tap sell twice.
    for (const tier of ['pro', 'basic', 'basic']) await shop.choose(tier)
    if (isHere) {
      await shop.pay()
      await shop.sheet('action.完成').tap()
    } else {
      // Three taps, but the user is handed over once.
      await shop.phone.expectSentOn(1)
      await shop.phone.payInMiniProgram(shop.account)
    }
    await shop.expectCurrent('basic')
    expect(await shop.payments()).toEqual(['subscription_basic succeeded 990'])
  })
}

test('the price of an upgrade follows the tier that is held, and is the same on its button, in the sheet and on the server', async ({
  page,
}) => {
  const shop = await MembershipPage.open(page, 'plain')
  for (const tier of ['basic', 'plus']) {
    // Bought while the app is in the background, so the page learns of the new tier when the user
    // returns.
    await shop.phone.leave(() => shop.buyElsewhere(`sku-${tier}-1`))
    await shop.expectCurrent(tier)
    await expect(shop.button('pro')).toContainText('升级，')
  }
  const before = await shop.payments()
  // Whole cents until the last moment: 1990 is shown as ¥19.90. The same number must then turn up
  // in the sheet and in the server's record.
  const cents = await shop.upgradeCents('pro')
  await shop.choose('pro')
  await expect(shop.sheet('amount')).toHaveText(`¥${(cents / 100).toFixed(2)}`)
  await shop.pay()
  await shop.sheet('action.完成').tap()
  await shop.expectCurrent('pro')
  // The newest payment comes first, and the earlier ones stay untouched behind it.
  expect(await shop.payments()).toEqual([`subscription_pro succeeded ${cents}`, ...before])
})

test('an upgrade whose price couldn’t be had can be bought on the next visit', async ({ page }) => {
  // Opens another page first, so that the failure is in place before the shop asks for its prices.
  const shop = await MembershipPage.open(page, 'furnished', '/legal')
  await shop.account.trouble({ name: 'fail', path: 'upgrade-quote', status: 500 })
  await shop.phone.open('/subscription')
  const note = shop.part('subscription.upgrade-quote-note.subscription_pro')
  await expect(note).toHaveText('暂时无法核算升级价格，升级暂不可用')
  // The quote works again while the user is away; coming back has to be enough, without a reload.
  await shop.phone.leave(() => shop.account.trouble({ name: 'fail', path: 'upgrade-quote', value: 'off' }))
  await expect(shop.button('pro')).toContainText('升级，')
  await expect(note).toHaveCount(0)
})

test('a member moves to a lower tier with the next period, and pays nothing now', async ({ page }) => {
  const shop = await MembershipPage.open(page, 'furnished')
  const before = await shop.payments()
  await shop.choose('basic')
  // The server acts, but its answer gets lost.
  await shop.account.trouble({ name: 'loseAnswer', path: 'subscription/downgrade', times: 1 })
  await page.getByRole('button', { name: '确认降档' }).tap()
  await expect(shop.text('已改好')).toBeVisible()
  await expect(shop.part('subscription.pending-change')).toContainText('起转为Basic')
  // Both hold at once: the tier stays Plus for the current period, and Basic waits as the next
  // one.
  expect(await shop.membership()).toMatchObject({ tier: 'Plus', next: 'Basic 月付' })
  expect(await shop.payments()).toEqual(before)
})

test('a member stops the renewal, and is no longer reminded of it', async ({ page }) => {
  const shop = await MembershipPage.open(page, 'furnished')
  await shop.account.trouble({ name: 'reminders', value: 'renewal' })
  // The reminder was switched on after the page had loaded, so the page has to ask again.
  await page.reload()
  await expect(shop.part('subscription.renewal-reminder')).toContainText('自动续费')
  await shop.part('subscription.auto-renew-menu').tap()
  await shop.text('取消自动续费').tap()
  await page.getByRole('button', { name: '确认取消' }).tap()
  await expect(shop.tier('plus')).toContainText('到期后不扣费')
  await expect(shop.part('subscription.auto-renew-menu')).toHaveCount(0)
  await expect(shop.part('subscription.renewal-reminder')).toHaveCount(0)
  expect(await shop.membership()).toMatchObject({ tier: 'Plus', renewal: 'off' })
})

test('a payment that the app didn’t live to see is told at the next start, and isn’t paid again', async ({
  page,
}) => {
  const shop = await MembershipPage.open(page, 'plain')
  await shop.payUnheard('basic')

  await page.goto('/subscription')
  await expect(shop.part('subscription.open-payment')).toBeVisible()
  // From here on the phone would complete a payment if it were asked to, so a second one would
  // show in the checks below.
  await shop.phone.payingWill('done')
  await shop.choose('basic')
  await shop.pay()
  await expect(shop.sheet('confirming')).toBeVisible()
  // Released only after the sheet was seen confirming; otherwise the payment could settle before
  // that state is ever checked.
  await shop.account.trouble({ name: 'payment', value: 'off' })
  await shop.sheet('action.完成').tap()
  await shop.expectCurrent('basic')
  // Pay was pressed again on the second visit, yet the server holds a single payment.
  expect(await shop.payments()).toEqual(['subscription_basic succeeded 990'])
  expect(await shop.phone.callsOf('TavikWechat.appPay')).toHaveLength(1)
})

test('while the payment for one tier is open no other is sold, and the next person sees nothing of it', async ({
  page,
}) => {
  const shop = await MembershipPage.open(page, 'plain')
  await shop.payUnheard('basic')
  await page.goto('/profile/settings')
  await tapLogout(page)
  await page.getByRole('button', { name: '退出', exact: true }).tap()
  await expect(page).toHaveTitle('登录')

  // A new number, so this person has no history with the shop.
  const next = new SampleAccount(`134${String(Math.random()).slice(2, 10)}`)
  await next.reset('plain')
  const login = new LoginPage(page)
  await login.signInWithPassword(next.phone)
  await expect(page).toHaveURL('/home')
  await page.goto('/subscription')
  await expect(shop.button('plus')).toContainText('开通')
  await expect(shop.part('subscription.open-payment')).toHaveCount(0)

  // Brings the first person back by restoring their stored session, without the login page. The
  // app picks it up on the navigation that follows.
  await page.evaluate(
    session => localStorage.setItem('tavik.session', session),
    await shop.account.storedSession(),
  )
  await page.goto('/subscription')
  await expect(shop.part('subscription.open-payment')).toBeVisible()
  // Asks for plus while the payment for basic is still open. The sheet takes up the open payment
  // instead, so the result is basic and nothing is charged for plus.
  await shop.choose('plus')
  await shop.pay()
  await expect(shop.sheet('confirming')).toBeVisible()
  await shop.account.trouble({ name: 'payment', value: 'off' })
  await expect(shop.text('会员已开通')).toBeVisible()
  await shop.sheet('action.完成').tap()
  await shop.expectCurrent('basic')
  expect(await shop.payments()).toEqual(['subscription_basic succeeded 990'])
})

test('what the user has got elsewhere meanwhile isn’t sold by a sheet that is still open', async ({
  page,
}) => {
  const shop = await MembershipPage.open(page, 'plain')
  await shop.choose('plus')
  await expect(shop.sheet('pay')).toBeVisible()
  // Happens without leaving the app, so the open sheet can't know of it yet; the tap on pay has to
  // find out.
  await shop.buyElsewhere('sku-plus-1')
  await shop.pay()
  await shop.expectCurrent('plus')
  await expect(shop.sheet('pay')).toHaveCount(0)

  await shop.choose('pro')
  await expect(shop.sheet('pay')).toBeVisible()
  // This time the user leaves and returns, and the return alone must close the sheet.
  await shop.phone.leave(() => shop.buyElsewhere('sku-pro-1'))
  await shop.expectCurrent('pro')
  await expect(shop.sheet('pay')).toHaveCount(0)
  // Just the two purchases made elsewhere; the sheets added none.
  expect(await shop.payments()).toHaveLength(2)
})

test('nothing is sold while nobody knows what the user holds', async ({ page }) => {
  // Starts away from the shop, so its very first request for the membership already fails.
  const shop = await MembershipPage.open(page, 'furnished', '/pages/settings')
  await shop.account.trouble({ name: 'fail', path: 'billing/subscription', status: 500 })
  await shop.phone.open('/subscription')
  await expect(shop.text('资料没能加载出来')).toBeVisible()
  await expect(shop.button('plus')).toHaveCount(0)
  await shop.account.trouble({ name: 'fail', path: 'billing/subscription', value: 'off' })
  await shop.text('重试').tap()
  await shop.expectCurrent('plus')
})

// Covers two reasons for staying in the app: the purchase elsewhere is discovered, or the
// membership can't be read at all.
for (const isKnown of [true, false]) {
  test(`nobody is sent to the mini-program ${isKnown ? 'for what they have got elsewhere' : 'while nobody knows what they have'}`, async ({
    page,
  }) => {
    const shop = await MembershipPage.open(page, 'plain')
    // Waits until the page shows that nothing is held; the purchase on the next line then makes
    // that view out of date.
    await expect(shop.button('plus')).toHaveText('开通')
    await shop.buyElsewhere('sku-plus-1')
    await shop.account.trouble({ name: 'handoffRequired' })
    if (!isKnown) await shop.account.trouble({ name: 'fail', path: 'billing/subscription', status: 500 })
    await shop.choose('plus')
    await expect(shop.text(isKnown ? '会员状态已更新' : '暂时无法获取支付报价，请稍后重试')).toBeVisible()
    // Also runs in the known case, where no failure was set and there is nothing to end.
    await shop.account.trouble({ name: 'fail', path: 'billing/subscription', value: 'off' })
    if (!isKnown) await page.getByRole('button', { name: '重试', exact: true }).tap()
    await shop.expectCurrent('plus')
    await shop.phone.expectSentOn(0)
  })
}

test('in the mini-program one membership is paid, and no other beside it', async ({ page }) => {
  const shop = await MembershipPage.open(page, 'plain')
  await shop.account.trouble({ name: 'handoffRequired' })
  await shop.account.trouble({ name: 'payment', value: 'staysPending' })
  await shop.choose('plus')
  await shop.phone.expectSentOn(1)
  // Leaves and comes back without having paid, after which another tier may still be chosen.
  await shop.phone.leave(async () => {})
  await shop.choose('basic')
  await shop.phone.expectSentOn(2)

  // Settles the latest handover, the one for basic; the earlier one for plus is never paid.
  await shop.phone.payInMiniProgram(shop.account)
  await expect(shop.part('subscription.open-payment')).toContainText('支付确认中')
  // A payment is now being confirmed, so pro is refused and the count of handovers stays at two.
  await shop.choose('pro')
  await expect(shop.text('支付已受理，结果确认后会自动发放')).toBeVisible()
  await shop.phone.expectSentOn(2)
  await shop.account.trouble({ name: 'payment', value: 'off' })
  // Given up to 30 seconds, since the page has to notice by itself that the payment went through.
  await expect(shop.text('支付成功')).toBeVisible({ timeout: 30_000 })
  await shop.expectCurrent('basic')
  expect(await shop.payments()).toEqual(['subscription_basic succeeded 990'])
})
