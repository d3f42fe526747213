/*
 * Plants the record of a cancelled payment in the browser's storage and checks that the app
 * delivers it to the server when it starts. The first delivery is made to fail, so the app has to
 * keep the record and try again. Once the server has given a final answer, the record must be gone
 * from storage.
 */
import { expect, test } from '@playwright/test'
import { SampleAccount } from './pages/SampleAccount.ts'

const payment = '01J00000000000000000000001'

/** What an earlier visit left behind: the user closed WeChat, and then the app closed. */
const unreportedCancel = {
  version: 1,
  observationType: 'explicit_cancel',
  rootIdempotencyKey: 'a1'.repeat(32),
  rootPaymentTransactionId: payment,
  scope: 'recharge:CNY:100:fp',
  rootCreatedAtMs: 1,
  observedAtMs: 2,
}

test('a cancel that the server missed is reported at the next start, until it is understood', async ({
  page,
}) => {
  const account = new SampleAccount(`133${String(Math.random()).slice(2, 10)}`)
  await account.reset('furnished')
  // Fails one request only; the retry gets through to the backend's own answer, hence 500 and then
  // 404 below.
  await account.trouble({ name: 'fail', path: 'explicit-cancel', status: 500, times: 1 })
  await account.signIn(page)
  const key = `tavik:payment-attempt-explicit-cancel-observation:v1:${payment}`
  // Runs before the page's own scripts, so the record is already there when the app first looks.
  await page.addInitScript(
    ([name = '', text = '']) => localStorage.setItem(name, text),
    [key, JSON.stringify(unreportedCancel)],
  )

  await page.goto('/')
  const reports = async () => (await account.saves()).filter(({ path }) => path.includes(payment))
  // The backend doesn't know this payment, which settles the matter too.
  await expect.poll(async () => (await reports()).map(({ status }) => status)).toEqual([500, 404])
  const stored = () =>
    page.evaluate(id => Object.keys(localStorage).filter(name => name.includes(id)), payment)
  await expect.poll(stored).toEqual([])
})
