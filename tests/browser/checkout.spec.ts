/*
 * Buys memberships at the cashier, whose address names the product, and through links that carry a
 * payment over from the app. MembershipPage brings together the account, which arranges trouble on
 * the server, the phone, which decides how a payment ends and counts the trips to the
 * mini-program, and the sheet, which shows where the payment stands. Tests whose trouble must be
 * there from the cashier's first request open /legal, set it, and only then go on. The list of
 * payments tells what a success on the screen can't: whether something was paid twice.
 */
import { expect, test } from '@playwright/test'
import { LoginPage } from './pages/LoginPage.ts'
import { MembershipPage } from './pages/MembershipPage.ts'

test('the cashier sells the membership of its address, once', async ({ page }) => {
  const shop = await MembershipPage.open(
    page,
    'plain',
    '/checkout?productType=subscription_plus&cycleMonths=3',
  )
  await expect(shop.sheet('amount')).toHaveText('¥109.00')
  await shop.pay()
  await expect(shop.sheet('success')).toContainText('本期已开通')
  // The list counts in cents, so 10900 is the ¥109.00 shown before, and a single entry means a
  // single sale.
  expect(await shop.payments()).toEqual(['subscription_plus succeeded 10900'])
  await shop.sheet('action.返回订阅').tap()
  await shop.expectCurrent('plus')
})

test('who has paid gets on with it before the server says what they hold now, and isn’t offered it again', async ({
  page,
}) => {
  const shop = await MembershipPage.open(page, 'plain', '/checkout?productType=subscription_plus')
  // The payment stays unsettled until this trouble is switched off, which holds the sheet at
  // confirming.
  await shop.account.trouble({ name: 'payment', value: 'staysPending' })
  await shop.pay()
  await expect(shop.sheet('confirming')).toBeVisible()
  // The promise runs its function at once, so answer is the real resolve long before it is called.
  // Until then the route below holds back what the server says about the subscription.
  let answer = () => {}
  const isAnswered = new Promise<void>(resolve => (answer = resolve))
  await page.route(/billing\/subscription$/, async route => {
    await isAnswered
    await route.continue()
  })
  await shop.account.trouble({ name: 'payment', value: 'off' })
  await shop.sheet('action.返回订阅').tap()
  await expect(shop.text('加载中…')).toBeVisible()
  // The loading text is awaited first, because a count of 0 would also pass on a page that has
  // drawn nothing yet.
  await expect(shop.button('plus')).toHaveCount(0)
  answer()
  await shop.expectCurrent('plus')
})

test('who cancels an upgrade may still pay for it; a lower tier or a change that waits is no reason to pay', async ({
  page,
}) => {
  const address = '/checkout?productType=subscription_upgrade&target=subscription_pro'
  const shop = await MembershipPage.open(page, 'furnished', address)
  // This account may have payments from before, so they are noted here and compared with the tail
  // of the list later.
  const before = await shop.payments()
  await expect(shop.sheet('amount')).toBeVisible()
  await shop.phone.payingWill('cancelled')
  await shop.pay()
  await shop.sheet('action.继续支付').tap()
  await shop.phone.payingWill('done')
  await shop.pay()
  await expect(shop.sheet('success')).toContainText('Pro · 已生效')
  // The newest payment comes first: the one that went through, then the cancelled one, which is
  // closed. Whatever follows must be the list from before the test.
  const [paid, cancelled, ...rest] = await shop.payments()
  expect([paid, cancelled]).toEqual([
    expect.stringMatching('subscription_pro succeeded'),
    expect.stringMatching('subscription_pro closed'),
  ])
  expect(rest).toEqual(before)

  await page.goto('/checkout?productType=subscription_basic')
  await expect(shop.sheet('pay-disabled-reason')).toHaveText('会员已开通')

  // Pro is held by now, and this puts a change to Basic in waiting. The reason shown next has to
  // name that change rather than say that the membership is active.
  await shop.account.call('/v1/me/billing/subscription/downgrade', {
    method: 'POST',
    body: JSON.stringify({ newPlanId: 'plan-basic-1' }),
  })
  await page.goto('/checkout?productType=subscription_pro')
  await expect(shop.sheet('pay-disabled-reason')).toContainText('起转为Basic')
})

test('the cashier asks a member what the subscription page asks, and sells them no other term', async ({
  page,
}) => {
  const shop = await MembershipPage.open(page, 'furnished')
  // The price on the subscription page is the measure for the cashier. If it were 4550 cents, the
  // sheet would have to show ¥45.50 and the payment would have to be listed with 4550.
  const cents = await shop.upgradeCents('pro')
  await page.goto('/checkout?productType=subscription_pro')
  await expect(shop.sheet('amount')).toHaveText(`¥${(cents / 100).toFixed(2)}`)
  await shop.pay()
  await expect(shop.sheet('success')).toContainText('Pro · 已生效')
  expect((await shop.payments())[0]).toBe(`subscription_pro succeeded ${cents}`)

  await page.goto('/checkout?productType=subscription_pro&cycleMonths=3')
  await expect(shop.sheet('pay-disabled-reason')).toHaveText('会员已开通')
})

test('the cashier sells nothing while nobody knows what the user holds', async ({ page }) => {
  const shop = await MembershipPage.open(page, 'furnished', '/legal')
  await shop.account.trouble({ name: 'fail', path: 'billing/subscription', status: 500 })
  await page.goto('/checkout?productType=subscription_plus')
  await expect(shop.sheet('notice')).toBeVisible()
  // Without knowledge of what the user holds there is no amount either, so nothing can be agreed
  // to by mistake.
  await expect(shop.sheet('amount')).toHaveCount(0)
  await shop.account.trouble({ name: 'fail', path: 'billing/subscription', value: 'off' })
  // Trying again brings the missing answer, and with it the reason why this user isn't sold this
  // product.
  await shop.sheet('notice-action').tap()
  await expect(shop.sheet('pay-disabled-reason')).toHaveText('会员已开通')
})

test('the cashier sells nothing beside an open payment, and names what was paid', async ({ page }) => {
  const shop = await MembershipPage.open(page, 'plain')
  // Leaves a payment for Basic open. The cashier is then opened for Plus, yet paying there goes on
  // with the open one: the success names Basic, and the list holds its 990 cents and nothing for
  // Plus.
  await shop.payUnheard('basic')

  await page.goto('/checkout?productType=subscription_plus')
  await shop.phone.payingWill('done')
  await shop.pay()
  await expect(shop.sheet('confirming')).toBeVisible()
  await shop.account.trouble({ name: 'payment', value: 'off' })
  await expect(shop.sheet('success')).toContainText('Basic · 已生效')
  expect(await shop.payments()).toEqual(['subscription_basic succeeded 990'])
})

test('the cashier gives way to a membership that was got elsewhere, and doesn’t sell it again', async ({
  page,
}) => {
  const address = '/checkout?productType=subscription_plus'
  const shop = await MembershipPage.open(page, 'plain', address)
  await expect(shop.sheet('amount')).toBeVisible()
  // The page has already shown its amount when the membership is bought behind its back, so the
  // tap on pay starts from what is no longer true.
  await shop.buyElsewhere('sku-plus-1')
  await shop.pay()
  await shop.expectCurrent('plus')
  await page.goto(address)
  await expect(shop.sheet('pay-disabled-reason')).toHaveText('会员已开通')
  // The one entry is the purchase made elsewhere. Neither the tap on pay nor the second visit has
  // added another.
  expect(await shop.payments()).toHaveLength(1)
})

test('who comes back from the mini-program unpaid is sent there again when they want it', async ({
  page,
}) => {
  const shop = await MembershipPage.open(page, 'plain', '/legal')
  await shop.account.trouble({ name: 'handoffRequired' })
  await page.goto('/checkout?productType=subscription_plus')
  // The first trip needs no tap: the cashier sends the user on by itself.
  await shop.phone.expectSentOn(1)
  // Leaves and returns with nothing done in between. Coming back doesn't start another trip; it
  // takes the tap below to bring the count to 2.
  await shop.phone.leave(async () => {})
  await shop.sheet('notice-action').tap()
  await shop.phone.expectSentOn(2)
  await shop.phone.payInMiniProgram(shop.account)
  await expect(shop.sheet('success')).toContainText('Plus · 已生效', { timeout: 30_000 })
  expect(await shop.payments()).toEqual(['subscription_plus succeeded 1990'])
})

test('the mini-program doesn’t open for a membership that the cashier itself doesn’t sell', async ({
  page,
}) => {
  const shop = await MembershipPage.open(page, 'furnished', '/legal')
  await shop.account.trouble({ name: 'handoffRequired' })
  // The first round asks for a lower tier than the user holds. It ends by putting a downgrade in
  // waiting, so the second round meets an upgrade that is refused because of that change.
  for (const product of ['subscription_basic', 'subscription_pro']) {
    // The offer is asked for while the page loads, so listening starts before the page is opened.
    const refused = page.waitForResponse(/offer-preview/)
    await page.goto(`/checkout?productType=${product}`)
    await refused
    await expect(shop.sheet('pay-disabled-reason')).toHaveText(/会员已开通|已有变更/)
    // A count of 0 passes at once. The second gives a wrong departure the time to show.
    await page.waitForTimeout(1000)
    await shop.phone.expectSentOn(0)
    await shop.account.call('/v1/me/billing/subscription/downgrade', {
      method: 'POST',
      body: JSON.stringify({ newPlanId: 'plan-basic-1' }),
    })
  }
})

// The tests inside are declared once for each moment. As const keeps the two words as literal
// types, so a comparison with a misspelt one wouldn't compile.
for (const moment of ['while', 'after'] as const) {
  /** Looks elsewhere once an offer of the mini-program is asked for, and comes back before or after its answer. */
  async function leaveCashier(shop: MembershipPage, productType: string, meanwhile: () => Promise<unknown>) {
    await shop.account.trouble({ name: 'handoffRequired' })
    // Three seconds leave room to go away before the answer. Only the first request is slowed, so
    // one that is made on return isn't held up.
    await shop.account.trouble({ name: 'slow', path: 'offer-preview', ms: 3000, times: 1 })
    const asked = shop.page.waitForRequest(/offer-preview/)
    await shop.page.goto(`/checkout?productType=${productType}`)
    // The request must be on its way before the page is left, or neither moment would be what its
    // name says.
    const request = await asked
    await shop.phone.leave(async () => {
      await meanwhile()
      // The promise of response() settles when the answer is there, which holds back the return
      // until then. With 'while' nothing is awaited, so meanwhile has to be done before the three
      // seconds are over.
      if (moment === 'after') await request.response()
    })
  }

  test(`an upgrade whose price couldn’t be had goes on in the mini-program for who comes back ${moment} the offer is asked for`, async ({
    page,
  }) => {
    const shop = await MembershipPage.open(page, 'furnished', '/legal')
    await shop.account.trouble({ name: 'fail', path: 'upgrade-quote', status: 500 })
    await leaveCashier(shop, 'subscription_pro', async () => {
      // The failure has to be on the screen before it is repaired, or the quote might succeed at
      // the first try and leave nothing to recover from.
      await expect(shop.sheet('notice')).toContainText('暂时无法核算升级价格')
      await shop.account.trouble({ name: 'fail', path: 'upgrade-quote', value: 'off' })
    })
    await shop.phone.expectSentOn(1)
  })

  test(`nobody is sent to pay for what they got elsewhere, coming back ${moment} the offer is asked for`, async ({
    page,
  }) => {
    const shop = await MembershipPage.open(page, 'plain', '/legal')
    await leaveCashier(shop, 'subscription_plus', async () => {
      await shop.buyElsewhere('sku-plus-1')
      // What the user holds is now told after 4000 ms, later than the offer with its 3000. The
      // offer alone must therefore not be enough to send them on.
      await shop.account.trouble({ name: 'slow', path: 'billing/subscription', ms: 4000 })
    })
    await expect(shop.sheet('pay-disabled-reason')).toHaveText('会员已开通')
    await shop.phone.expectSentOn(0)
  })
}

// Each row breaks one of the two requests that an upgrade depends on, and names the notice that
// this leads to.
for (const { missing, path, reason } of [
  { missing: 'catalogue', path: 'org-sku', reason: '升档商品信息已变化' },
  { missing: 'price', path: 'upgrade-quote', reason: '暂时无法核算升级价格' },
]) {
  test(`an upgrade whose ${missing} couldn’t be had is sold once its user tries again`, async ({ page }) => {
    const shop = await MembershipPage.open(page, 'furnished', '/legal')
    await shop.account.trouble({ name: 'fail', path, status: 500 })
    await page.goto('/checkout?productType=subscription_pro')
    await expect(shop.sheet('notice')).toContainText(reason)
    await shop.account.trouble({ name: 'fail', path, value: 'off' })
    // What lies below mustn't come up under the finger.
    await shop.sheet('notice-action').dblclick()
    // Had the second half of the double tap landed on the pay button, a payment would already be
    // under way here.
    await shop.pay()
    await expect(shop.sheet('success')).toBeVisible()
  })
}

test('a price that couldn’t be had stands there on the next visit', async ({ page }) => {
  const shop = await MembershipPage.open(page, 'furnished', '/legal')
  // Breaks or repairs both requests for a price together. The change is spread into each trouble,
  // so { status: 500 } starts the two failures and { value: 'off' } ends them.
  const fail = (change: object) =>
    Promise.all(
      ['upgrade-quote', 'offer-preview'].map(path => shop.account.trouble({ name: 'fail', path, ...change })),
    )
  await fail({ status: 500 })
  await page.goto('/checkout?productType=subscription_pro')
  await expect(shop.sheet('notice')).toBeVisible()
  // The repair happens while the user is away and no button is tapped afterwards, so it is the
  // return itself that has to ask for the price again.
  await shop.phone.leave(() => fail({ value: 'off' }))
  await expect(shop.sheet('notice')).toHaveCount(0)
  await expect(shop.sheet('pay')).toBeEnabled()
})

test('who looks elsewhere while the price is asked for is sent to the mini-program on their return', async ({
  page,
}) => {
  const shop = await MembershipPage.open(page, 'plain', '/legal')
  await shop.account.trouble({ name: 'handoffRequired' })
  await shop.account.trouble({ name: 'slow', path: 'offer-preview', ms: 2000 })
  const asked = page.waitForRequest(/offer-preview/)
  await page.goto('/checkout?productType=subscription_plus')
  const request = await asked
  // The answer arrives while the page is left, and nobody may be sent on from there. The departure
  // has to wait for the return, where it is expected exactly once.
  await shop.phone.leave(async () => {
    await request.response()
    await page.waitForTimeout(1000)
    await shop.phone.expectSentOn(0)
  })
  await shop.phone.expectSentOn(1)
})

/** A payment that was begun in the app and comes here by its link. */
async function handOver(shop: MembershipPage, orgSkuId = 'sku-plus-1') {
  // The handoff is made with the account of the given shop and belongs to that user. For someone
  // else the link ends in actor_mismatch, as the last test shows.
  const { handoffId } = await shop.account.call('/v1/me/billing/payment-handoffs', {
    method: 'POST',
    body: JSON.stringify({
      intent: { intentType: 'subscription_start', orgSkuId, purchaseMode: 'one_time' },
    }),
  })
  return `/pages/payment-handoff/index?t=${handoffId}`
}

test('a payment that was handed over is made once, also when its answer gets lost', async ({ page }) => {
  const shop = await MembershipPage.open(page, 'plain', '/legal')
  const address = await handOver(shop)
  await page.goto(address)
  await expect(shop.sheet('offer')).toContainText('Plus')
  // The checkout goes out but its answer is lost, once. The page can't tell from that whether a
  // payment exists, and still has to reach confirming without making a second one.
  await shop.account.trouble({ name: 'loseAnswer', path: '/checkout', times: 1 })
  await shop.account.trouble({ name: 'payment', value: 'staysPending' })
  await shop.pay()
  await expect(shop.sheet('confirming')).toBeVisible()

  // The link is opened again while the first payment is pending. Paying takes that one up, which
  // is why the list below has a single entry.
  await page.goto(address)
  await shop.pay()
  await shop.account.trouble({ name: 'payment', value: 'off' })
  await expect(shop.sheet('success')).toContainText('权益已到账')
  expect(await shop.payments()).toEqual(['subscription_plus succeeded 1990'])

  // Once it is paid, the link shows the success without another tap on pay.
  await page.goto(address)
  await expect(shop.sheet('success')).toBeVisible()
  expect(await shop.payments()).toHaveLength(1)
})

// In each row the report of the cancel is late or refused when the user changes their mind. The
// row with the reload has the longer delay, 6000 against 4000 ms, as the page has to start anew
// before it can pay.
for (const { title, trouble, goOn } of [
  { title: 'slow', trouble: { name: 'slow', ms: 4000 }, goOn: 'tap' },
  { title: 'sent again', trouble: { name: 'fail', status: 500 }, goOn: 'tap' },
  { title: 'overtaken by a restart of the app', trouble: { name: 'slow', ms: 6000 }, goOn: 'reload' },
]) {
  test(`who cancels and pays after all has it, though the report of the cancel is ${title}`, async ({
    page,
  }) => {
    const shop = await MembershipPage.open(page, 'plain', '/legal')
    await shop.phone.payingWill('cancelled')
    await page.goto(await handOver(shop))
    await shop.account.trouble({ ...trouble, path: 'explicit-cancel', times: 1 })
    await shop.account.trouble({ name: 'payment', value: 'staysPending' })
    const report = page.waitForRequest(/explicit-cancel/)
    await shop.pay()
    // The user goes on only once the report is out, so that it and the second payment really
    // overlap.
    await report
    if (goOn === 'tap') await shop.sheet('action.继续支付').tap()
    else await page.reload()
    await shop.phone.payingWill('done')
    await shop.pay()
    await expect(shop.sheet('confirming')).toBeVisible()
    const reports = async () => (await shop.account.saves()).filter(({ path }) => path.includes('cancel'))
    // Two reports are expected in each of the three rows, not just where the first is refused. The
    // payment is settled only after both are counted, so a late cancel that closed the wrong
    // payment would show in the list.
    await expect.poll(async () => (await reports()).length).toBe(2)
    await shop.account.trouble({ name: 'payment', value: 'off' })
    await expect(shop.sheet('success')).toBeVisible()
    expect(await shop.payments()).toEqual([
      'subscription_plus succeeded 1990',
      'subscription_plus closed 1990',
    ])
  })
}

for (const isHandedOver of [false, true]) {
  test(`a new price is agreed to${isHandedOver ? ', and is no payment in progress' : ''}, also where it comes only with the second try`, async ({
    page,
  }) => {
    const shop = await MembershipPage.open(page, 'plain', '/legal')
    await page.goto(isHandedOver ? await handOver(shop) : '/checkout?productType=subscription_plus')
    await expect(shop.sheet('amount')).toHaveText('¥19.90')
    // The price goes up only after ¥19.90 has been shown, so what the user sees and what the
    // server asks differ at the moment of paying.
    await shop.account.trouble({ name: 'priceDrift' })
    // The first request for the new price fails as well. The tap on pay therefore ends at 重试, and
    // ¥20.90 comes with the second try.
    await shop.account.trouble({ name: 'fail', path: 'offer-preview', status: 500, times: 1 })
    await shop.pay()
    await shop.text('重试').tap()
    await expect(shop.sheet('price-change-notice')).toContainText('¥20.90')
    // Nothing may be paid before this second consent, so the list holds one entry, at 2090 cents
    // and not at 1990.
    await shop.pay()
    await expect(shop.sheet('success')).toBeVisible()
    expect(await shop.payments()).toEqual(['subscription_plus succeeded 2090'])
  })
}

test('a payment that is open at an older price is told as one, and found though its product isn’t sold any more', async ({
  page,
}) => {
  const shop = await MembershipPage.open(page, 'plain', '/legal')
  const address = await handOver(shop)
  await page.goto(address)
  // The phone gives no word on how the payment ended, which leaves it open when the link is
  // visited again.
  await shop.phone.payingWill('silent')
  await shop.account.trouble({ name: 'payment', value: 'staysPending' })
  await shop.pay()
  // Once the phone has been called, the payment exists at 1990 cents. Changing the price any
  // sooner could let it begin at the new one.
  await expect.poll(async () => (await shop.phone.callsOf('TavikWechat.appPay')).length).toBe(1)
  await shop.account.trouble({ name: 'priceDrift' })
  // Asks for Basic while the payment for Plus is open. The list at the end has no entry for it,
  // and the link must still lead to the payment for Plus.
  await shop.account.call('/v1/me/billing/offer-checkout', {
    method: 'POST',
    body: JSON.stringify({ intent: { intentType: 'subscription_start', orgSkuId: 'sku-basic-1' } }),
  })

  await page.goto(address)
  // The page shows the present price, but paying takes up the payment that is open: 1990 cents go
  // through in the end, not 2090.
  await expect(shop.sheet('amount')).toHaveText('¥20.90')
  await shop.pay()
  await expect(shop.sheet('confirming')).toBeVisible()
  await shop.account.trouble({ name: 'payment', value: 'off' })
  // From here on there is no offer for the product, so the link has to find the finished payment
  // without one.
  await shop.account.trouble({ name: 'offerUnavailable' })
  await page.goto(address)
  await expect(shop.sheet('success')).toBeVisible()
  expect(await shop.payments()).toEqual(['subscription_plus succeeded 1990'])
})

test('nobody pays for someone else', async ({ page }) => {
  const shop = await MembershipPage.open(page, 'plain', '/legal')
  const other = await MembershipPage.open(await page.context().newPage(), 'plain', '/legal')
  // The link is made by the second account and opened where the first one is signed in, which is
  // the mismatch that must be refused.
  await page.goto(await handOver(other))
  // In a window behind another one everything is slow.
  await page.bringToFront()
  await expect(shop.part('payment-handoff.state.actor_mismatch')).toContainText('Plus × 1')
  await shop.text('换账号登录').tap()
  // Signing in as the owner leads back to the same payment, without the link being opened again.
  await new LoginPage(page).signInWithPassword(other.account.phone)
  await expect(shop.sheet('offer')).toContainText('Plus')
  // Even a link that leads to no payment leaves a way out, to the home page.
  await page.goto('/pages/payment-handoff/index?t=too-short')
  await shop.text('返回首页').tap()
  await expect(page).toHaveURL(/\/home/)
})
