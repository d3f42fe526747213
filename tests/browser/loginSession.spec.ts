/*
 * Checks how long a login holds: over a reload, between two tabs, after the renewal is refused,
 * and in the middle of saving a form. The tests sign in with an account of their own, bring about
 * failures with `account.trouble`, and look at what the page shows next. Where something is saved,
 * `account.saves()` tells what reached the backend.
 */
import { expect, test } from '@playwright/test'
import { HomePage } from './pages/HomePage.ts'
import { LoginPage } from './pages/LoginPage.ts'
import { SampleAccount } from './pages/SampleAccount.ts'

/**
 * `String(Math.random())` begins with `0.`, so the slice takes the decimals after it: 0.1234567891
 * gives 13512345678. A number of its own keeps one test's data and troubles away from another's.
 */
const newAccount = () => new SampleAccount(`135${String(Math.random()).slice(2, 10)}`)

test('a person stays signed in over a reload and an expired token, until they sign out', async ({ page }) => {
  const account = newAccount()
  await account.reset('furnished')
  await account.signIn(page)
  await page.goto('/')
  await expect(page).toHaveURL('/home')
  const home = new HomePage(page, account)
  await expect(home.part('identity')).toContainText('林见山')

  // The renewal itself is left working here, so the expired token must go unnoticed by the user.
  await account.trouble({ name: 'tokenExpired' })
  await page.reload()
  await expect(home.part('identity')).toContainText('林见山')

  await home.signOut()
  await expect(page).toHaveURL('/login')
  // Asking for the address directly shows that the session has ended, and that the page hasn't
  // merely moved to the login.
  await page.goto('/home')
  await expect(page).toHaveTitle('登录')
})

test('the tabs of a browser share one session', async ({ page, context }) => {
  const account = newAccount()
  await account.reset('furnished')
  await account.signIn(page)
  await page.goto('/home')
  // A page of the same context shares cookies and storage with the first one, as two tabs of a
  // browser do.
  const other = await context.newPage()
  await other.goto('/profile/contacts')
  await expect(other).toHaveTitle('亲朋好友')

  await new HomePage(page, account).signOut()
  // Nothing is done in `other` before this, so the sign-out has to reach it from the first tab.
  // The login below has to travel the opposite way.
  await expect(other).toHaveTitle('登录')
  const login = new LoginPage(other)
  await login.requestCode(account.phone)
  await login.enter()
  await expect(other).toHaveTitle('亲朋好友')
  await expect(page).toHaveURL('/home')
})

test('a session that can’t be renewed leads to the login, and from there back', async ({ page }) => {
  const account = newAccount()
  await account.reset('furnished')
  await account.signIn(page)
  await page.goto('/legal')
  await account.trouble({ name: 'refreshRejected' })
  // It takes both troubles: the expired token makes a renewal necessary, and the rejected refresh
  // makes it fail.
  await account.trouble({ name: 'tokenExpired' })
  await page.goto('/profile/contacts')
  await expect(page.getByText('登录状态已失效，请重新登录')).toBeVisible()

  await account.trouble({ name: 'refreshRejected', value: 'off' })
  const login = new LoginPage(page)
  await login.requestCode(account.phone)
  await login.enter()
  await expect(page).toHaveTitle('亲朋好友')

  await account.trouble({ name: 'refreshRejected' })
  await account.trouble({ name: 'tokenExpired' })
  await page.reload()
  // The address that was interrupted belongs to the first account. Another person who signs in
  // here must land on 首页, not on the contacts page.
  const someoneElse = newAccount()
  await someoneElse.reset('furnished')
  await login.requestCode(someoneElse.phone)
  await login.enter()
  await expect(page).toHaveTitle('首页')
})

test('switching the use of one’s data off asks first', async ({ page }) => {
  const account = newAccount()
  await account.reset('furnished')
  await account.signIn(page)
  await page.goto('/legal')
  const consent = page.getByRole('switch', { name: '用于改进服务' })
  await expect(consent).toBeChecked()
  await consent.tap()
  await page.getByRole('button', { name: '再想想' }).tap()
  await expect(consent).toBeChecked()
  // The first tap merely opened the question, so nothing may have been sent yet.
  expect(await account.saves()).toEqual([])

  await consent.tap()
  await page.getByRole('button', { name: '确定' }).tap()
  await expect(consent).not.toBeChecked()
  await expect.poll(() => account.saves()).toMatchObject([{ body: { granted: false } }])

  // Switching the consent on again asks nothing, but its save fails, and the switch has to fall
  // back to off.
  await account.trouble({ name: 'fail', path: '/training-consent', status: 500 })
  await consent.tap()
  await expect(page.getByText('设置失败,请重试')).toBeVisible()
  await expect(consent).not.toBeChecked()
})

for (const { address, name, submit } of [
  { address: '/profile/edit', name: 'subject-form.label', submit: 'subject-form.submit' },
  { address: '/profile/name', name: 'profile-name.input', submit: 'profile-name.submit' },
]) {
  test(`${address} keeps what was entered while one login after another ends on saving it`, async ({
    page,
  }) => {
    const account = newAccount()
    await account.reset('furnished')
    await account.signIn(page)
    await page.goto(address)
    await page.getByTestId(name).fill('林见川')
    // The second round shows that the entered name also survives a login that ends right after it
    // was restored.
    for (const _ of ['first', 'second']) {
      await account.trouble({ name: 'refreshRejected' })
      await account.trouble({ name: 'tokenExpired' })
      await page.getByTestId(submit).tap()
      await expect(page).toHaveTitle('登录')

      await account.trouble({ name: 'refreshRejected', value: 'off' })
      const login = new LoginPage(page)
      await login.requestCode(account.phone)
      await login.enter()
      // The field isn't filled again after the login, so the value must have been kept by the app.
      await expect(page.getByTestId(name)).toHaveValue('林见川')
    }
    await page.getByTestId(submit).tap()
    await expect
      .poll(async () => (await account.saves()).at(-1))
      .toMatchObject({ body: { displayName: '林见川' } })
  })
}
