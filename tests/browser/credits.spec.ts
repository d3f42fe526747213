/*
 * Follows the purchase of credits from the choice of a pack to the balance, the list of payments
 * and the ledger. Shop tests choose a pack, pay, and compare what the sheet says with
 * shop.payments, which lists a state and an amount per payment, newest first. account.trouble sets
 * conditions such as a slow or failing answer, and has to come before the step it is to affect.
 * The last two tests sign in through SampleAccount without the shop.
 */
import { expect, test } from '@playwright/test'
import { ChatComposer } from './pages/ChatComposer.ts'
import { CreditsShop } from './pages/CreditsShop.ts'
import { MembershipPage } from './pages/MembershipPage.ts'
import { SampleAccount } from './pages/SampleAccount.ts'

test('credits are paid for once, and there at once', async ({ page }) => {
  const shop = await CreditsShop.open(page)
  const before = await shop.boughtCredits()
  await shop.choose(150_000)
  // One step up doubles the pack: 2 × 150,000 gives the 300,000 credits shown as 30 万, and the
  // payment is 3600, twice the 1800 of a single pack.
  await shop.sheet('quantity-increase').tap()
  await expect(shop.sheet('offer')).toContainText('购买 30 万积分')
  await shop.pay()
  await expect(shop.sheet('success')).toContainText('30 万积分已到账')
  await shop.sheet('action.完成').tap()
  await expect(shop.toast('已到账 30 万积分')).toBeVisible()
  expect(await shop.payments()).toEqual(['succeeded 3600'])
  expect(await shop.boughtCredits()).toBe(before + 300_000)

  // The next purchase may begin.
  await shop.choose(50_000)
  await shop.pay()
  await expect(shop.sheet('success')).toContainText('5 万积分已到账')
  expect(await shop.payments()).toEqual(['succeeded 600', 'succeeded 3600'])
})

test('who chooses other credits while the first have no price yet is sold only those', async ({ page }) => {
  const shop = await CreditsShop.open(page)
  // Only the first price is held back, for 2000 ms, while the choice changes; the price for the
  // second pack comes at normal speed.
  await shop.account.trouble({ name: 'slow', path: 'offer-preview', ms: 2000, times: 1 })
  await shop.part('recharge.pack.credits-150000').tap()
  await shop.part('recharge.buy').tap()
  await shop.part('recharge.pack.credits-50000').tap()
  // Outlasts the slow price by half a second. Checked earlier, the missing pay sheet would prove
  // nothing, since the late answer could still open it.
  await page.waitForTimeout(2500)
  await expect(shop.sheet('pay')).toHaveCount(0)
  await shop.part('recharge.buy').tap()
  await shop.pay()
  await expect(shop.sheet('success')).toContainText('5 万积分已到账')
  expect(await shop.payments()).toEqual(['succeeded 600'])
})

test('a question refused for want of credits is asked with one tap once they are bought', async ({
  page,
}) => {
  const shop = await CreditsShop.open(page, '/chat')
  // Shop and composer share one account, so the refusal, the purchase and the repeated question
  // concern the same user.
  const chat = new ChatComposer(page, shop.account)
  await expect(chat.messages.last()).toBeVisible()
  await shop.account.trouble({ name: 'quota', value: 'low' })
  await chat.write('今天怎么样')
  await chat.part('quota-intercept.secondary').tap()
  await shop.choose(50_000)
  await shop.pay()
  await shop.sheet('action.完成').tap()
  // Lifted before going back, because the page must then drop the refusal and accept the question
  // again.
  await shop.account.trouble({ name: 'quota', value: 'off' })
  await page.goBack()
  await expect(chat.part('quota-intercept')).toHaveCount(0)
  // The refused question is still in the field, so a tap on send is enough and nothing is typed
  // anew.
  await expect(chat.field).toHaveValue('今天怎么样')
  await chat.part('send-button').tap()
  await expect(chat.part('header.title')).toHaveText('正在输入...')
})

test('a reminder of low credits ends once those of a new membership have come', async ({ page }) => {
  const shop = await MembershipPage.open(page, 'plain', '/legal')
  // Set while another page is open, so that the reminder is there when the credits page first
  // loads.
  await shop.account.trouble({ name: 'reminders', value: 'lowBalance' })
  await shop.phone.open('/credits')
  const reminder = shop.part('credits.low-balance-reminder')
  await expect(reminder).toBeVisible()
  // Both the purchase and the end of the reminder happen inside the callback, while the app is
  // left. The test asks for no reload afterwards; the reminder has to vanish on return.
  await shop.phone.leave(async () => {
    await shop.buyElsewhere('sku-basic-1')
    await shop.account.trouble({ name: 'reminders', value: 'off' })
  })
  await expect(reminder).toHaveCount(0)
})

test('who cancels in WeChat isn’t charged, and may still pay', async ({ page }) => {
  const shop = await CreditsShop.open(page)
  // Settles how the phone's payment will end, so it has to come before pay.
  await shop.phone.payingWill('cancelled')
  await shop.choose(50_000)
  await shop.pay()
  await expect(shop.sheet('cancelled')).toBeVisible()
  // Polled, because the payment may be closed a little after the sheet says it was cancelled.
  await expect.poll(() => shop.payments()).toEqual(['closed 600'])

  // The sheet lies over the phone's own switches.
  await shop.sheet('action.稍后再说').tap()
  await shop.phone.payingWill('done')
  await shop.choose(50_000)
  await shop.pay()
  await expect(shop.sheet('success')).toBeVisible()
  expect(await shop.payments()).toEqual(['succeeded 600', 'closed 600'])
})

test('a payment that the app didn’t live to see is found at the next start, and never made twice', async ({
  page,
}) => {
  const shop = await CreditsShop.open(page)
  // Read before paying, so that the last line can show the balance grew by exactly one pack of
  // 150,000.
  const before = await shop.boughtCredits()
  await shop.payAndLoseApp(150_000)
  await expect(shop.part('recharge.open-payment')).toContainText('支付确认中')
  await shop.choose(50_000)
  await shop.pay()
  // Paying for the second choice leads to the open payment instead of starting another. The list
  // at the end therefore holds 1800 alone, with no 600 beside it.
  await expect(shop.sheet('confirming')).toBeVisible()
  // Until this line the first payment stays unconfirmed; now it can succeed, and the longer
  // timeout leaves the app time to learn of it.
  await shop.account.trouble({ name: 'payment', value: 'off' })
  // What was paid isn't what is chosen now.
  await expect(shop.sheet('success')).toContainText('积分已到账', { timeout: 20_000 })
  await expect(shop.sheet('success')).not.toContainText('万')
  await shop.sheet('action.完成').tap()
  await expect(shop.part('recharge.open-payment')).toBeHidden()
  expect(await shop.payments()).toEqual(['succeeded 1800'])
  expect(await shop.boughtCredits()).toBe(before + 150_000)
})

test('a payment that arrives while its owner looks elsewhere is told, and takes a second offer away', async ({
  page,
}) => {
  const shop = await CreditsShop.open(page)
  await shop.payAndLoseApp(50_000)
  await shop.choose(50_000)
  await shop.account.trouble({ name: 'payment', value: 'off' })
  await expect(shop.toast('支付成功')).toBeVisible({ timeout: 20_000 })
  // The sheet for the second purchase was open when the first payment came through. It has to
  // close, or the same credits could be paid for twice.
  await expect(shop.sheet('pay')).toBeHidden()
  expect(await shop.payments()).toEqual(['succeeded 600'])
})

test('who holds too much can’t buy, and is told why', async ({ page }) => {
  const shop = await CreditsShop.open(page)
  // Two purchases of 300,000 each are let through. The third is refused before a payment exists,
  // which is why the list still has two entries.
  for (const _ of [1, 2]) {
    await shop.choose(300_000)
    await shop.pay()
    await shop.sheet('action.完成').tap()
  }
  await shop.choose(300_000)
  await shop.pay()
  await expect(shop.toast('积分余额充足,暂无需购买')).toBeVisible()
  expect(await shop.payments()).toEqual(['succeeded 3500', 'succeeded 3500'])
})

test('the ledger is read to its end, also over a page that fails', async ({ page }) => {
  // The slice drops the leading "0." and takes eight random digits, so that runs hardly ever meet
  // on the same account.
  const account = new SampleAccount(`133${String(Math.random()).slice(2, 10)}`)
  await account.reset('furnished')
  await account.signIn(page)
  await page.goto('/credits')
  await page.getByTestId('credits.ledger-entry').tap()
  const rows = page.getByTestId('credits.ledger.row')
  await expect(rows).toHaveCount(20)
  // Set only after the first 20 rows have loaded, so that the failure falls on the next page.
  // Retrying then brings the other five, 25 in all, without losing those already shown.
  await account.trouble({ name: 'fail', path: 'credits/ledger', status: 500, times: 2 })
  await rows.last().scrollIntoViewIfNeeded()
  await page.getByText('重试').tap()
  await expect(rows).toHaveCount(25)
  await expect(page.getByText('只记入账 · 消耗不逐条列')).toBeVisible()
})

test('another person’s login shows their credits, not those of the person before', async ({
  page,
  context,
}) => {
  const member = new SampleAccount(`133${String(Math.random()).slice(2, 10)}`)
  await member.reset('furnished')
  await member.signIn(page)
  await page.goto('/credits')
  await expect(page.getByTestId('credits.nonsub-total')).toHaveText('75,900')

  const other = new SampleAccount(`133${String(Math.random()).slice(2, 10)}`)
  await other.reset('plain')
  const tab = await context.newPage()
  await tab.goto('/app-info')
  // A second tab of the same context shares localStorage, and the browser reports the write to the
  // other tabs, not to the writer. The first page must change user on that alone, without a
  // reload. The session is passed as an argument because the callback runs in the browser and
  // can't see the test's variables.
  await tab.evaluate(session => localStorage.setItem('tavik.session', session), await other.storedSession())
  await expect(page.getByTestId('credits.nonsub-total')).toHaveText('0')
  await expect(page.getByTestId('credits.subscribe')).toBeVisible()
})
