/*
 * Drives the app's page stack in a browser through `StackPages`: a test opens one page, moves
 * through others and looks at what is left. Calls on that object are mixed with the browser's own
 * Back, reload and history, so both ways of moving are held to the same result. A retrying
 * `expect` waits out a change; a value read once, such as a scroll offset, is right only after the
 * change is complete.
 */
import { expect, test } from '@playwright/test'
import { StackPages } from './pages/StackPages.ts'

test('a covered page keeps its state and its scroll offsets', async ({ page }) => {
  const pages = new StackPages(page)
  await pages.open('/note?name=甲')
  await pages.part('draft').fill('写到一半')
  // The list and the page get different offsets, 200 and 300, so that one can't pass for the other
  // later.
  await pages.part('list').evaluate(list => list.scrollTo(0, 200))
  await pages.scrollTo(300)

  await pages.push('/note?name=乙')
  await expect(pages.part('name')).toHaveText('乙')
  // Same path, other query: an empty draft shows that the second page has state of its own.
  await expect(pages.part('draft')).toHaveValue('')
  await page.goBack()

  await expect(pages.part('name')).toHaveText('甲')
  await expect(pages.part('draft')).toHaveValue('写到一半')
  expect(await pages.part('list').evaluate(list => list.scrollTop)).toBe(200)
  expect(await pages.scrollTop()).toBe(300)
})

test('a page hears when it is covered, shown again or scrolled to its end', async ({ page }) => {
  const pages = new StackPages(page)
  await pages.open('/note')
  await expect(pages.part('events')).toHaveText('open')
  await pages.push('/note')
  await pages.back()
  await expect(pages.part('events')).toHaveText('open hide show')
  await pages.setAppInFront(false)
  await pages.setAppInFront(true)
  await expect(pages.part('events')).toHaveText('open hide show hide show')
  // The browser clamps an offset that is too large, so this reaches the end whatever the page's
  // height.
  await pages.scrollTo(99_999)
  await expect(pages.part('events')).toHaveText('open hide show hide show bottom')
})

test('Back, Forward, jumps and reload lead to the pages that belong there', async ({ page }) => {
  const pages = new StackPages(page)
  await pages.open('/note?name=甲')
  await pages.push('/pages/letter/index?name=乙')
  await pages.push('/pages/note/index?name=丙 丁')
  await expect(page).toHaveTitle('笔记')
  // The long path comes out as the short one. `decodeURIComponent` leaves a `+` alone, so a space
  // encoded that way would fail here.
  expect(decodeURIComponent(await pages.address())).toBe('/note?name=丙 丁')

  await page.reload()
  await expect(pages.part('name')).toHaveText('丙 丁')
  // Hidden elements count too: 1 means that the covered pages aren't in the document at all,
  // though history still leads to them.
  await expect(page.getByTestId('name'), 'covered pages wait until they are needed').toHaveCount(1)
  await page.goBack()
  await expect(pages.part('name')).toHaveText('乙')
  await expect(page).toHaveTitle('书信')
  await pages.jump(1)
  await expect(pages.part('name')).toHaveText('丙 丁')
  // With 甲, 乙 and 丙 丁 at positions 0, 1 and 2, this goes from 2 to 0, past 乙.
  await pages.jump(-2)
  await expect(pages.part('name')).toHaveText('甲')
  await pages.jump(2)
  await expect(pages.part('name')).toHaveText('丙 丁')
  await pages.back(2)
  await expect(pages.part('name')).toHaveText('甲')
})

test('the second of two quick taps on Back hits nothing on the page below', async ({ page }) => {
  await page.clock.install()
  const pages = new StackPages(page)
  await pages.open('/note?name=甲')
  await pages.push('/note?name=乙')
  expect(await pages.isInReach()).toBe(true)

  // `pauseAt` only goes forward, hence the hour ahead. Pausing before Back keeps real time out of
  // the count that follows.
  await page.clock.pauseAt(Date.now() + 3_600_000)
  await page.goBack()
  await expect(pages.part('name')).toHaveText('甲')
  // Brackets the limit: no taps at 299 ms, taps again at 300.
  await page.clock.runFor(299)
  expect(await pages.isInReach()).toBe(false)
  await page.clock.runFor(1)
  expect(await pages.isInReach()).toBe(true)
})

test('a relaunch leaves nothing to go back to', async ({ page }) => {
  const pages = new StackPages(page)
  await pages.open('/note?name=甲')
  const entry = () => page.evaluate(() => window.navigation.currentEntry?.index)
  const first = await entry()
  await pages.push('/note?name=乙')
  await pages.push('/note?name=丙')
  await pages.reLaunch('/note?name=新')
  await pages.push('/note?name=续')
  await expect(pages.part('name')).toHaveText('续')
  await pages.back()
  await expect(pages.part('name')).toHaveText('新')
  // If 甲 stood at n, the two pushes reached n + 2. The relaunch has to return to n, so that 续 sits
  // at n + 1 and one step back gives n again.
  expect(await entry()).toBe(first)
})

test('a page whose code fails to load can be tried again or left', async ({ page }) => {
  const pages = new StackPages(page)
  await pages.open('/note?name=甲')
  // Stays in force for both visits: the first is left, the second tried again once the route is
  // lifted.
  await page.route('**/*LatePage*', route => route.abort())
  await pages.push('/pages/late/index')
  await page.getByRole('button', { name: '返回' }).click()
  await expect(pages.part('name')).toHaveText('甲')

  await pages.push('/pages/late/index')
  await expect(page.getByRole('alert')).toBeVisible()
  await page.unroute('**/*LatePage*')
  await page.getByRole('button', { name: '重试' }).click()
  await expect(page.getByText('终于到了')).toBeVisible()
})

test('the loading sign keeps taps away; a toast lets them through', async ({ page }) => {
  const pages = new StackPages(page)
  await pages.open('/note')
  await page.evaluate(() => window.stack.showLoading('保存中'))
  await expect(page.getByText('保存中')).toBeVisible()
  expect(await pages.isInReach()).toBe(false)
  await page.evaluate(() => {
    window.stack.hideLoading()
    window.stack.showToast({ title: '已保存', icon: 'success' })
  })
  await expect(page.getByText('已保存')).toBeVisible()
  // Read while the toast is still up, as it goes away without a further call.
  expect(await pages.isInReach()).toBe(true)
  await expect(page.getByText('已保存')).toBeHidden()
})

test.describe('with motion', () => {
  test.use({ contextOptions: { reducedMotion: 'no-preference' } })

  test('a page slides in over the one below and out again; one that replaces another just stands there', async ({
    page,
  }) => {
    const pages = new StackPages(page)
    await pages.open('/note?name=甲')
    // Gathered inside the page, because polling from the test could miss a short animation. The
    // event bubbles up to the document, and the prefix drops animations of other things.
    await page.evaluate(() => {
      const seen: string[] = []
      document.addEventListener('animationend', ({ animationName }) => seen.push(animationName))
      Object.assign(window, { slides: () => seen.filter(name => name.startsWith('tv-page')) })
    })
    const slides = () => page.evaluate(() => (window as unknown as { slides(): string[] }).slides())

    await pages.push('/note?name=乙')
    await expect.poll(slides).toEqual(['tv-page-in'])
    await pages.back()
    await expect.poll(slides).toEqual(['tv-page-in', 'tv-page-out'])
    await expect(page.getByTestId('name')).toHaveCount(1)

    await page.evaluate(() => window.stack.pageStack.replace('/note?name=丙'))
    await expect(page.getByTestId('name')).toHaveText('丙')
    // A slide that must not happen can't be awaited, so this gives one the time to end and be
    // recorded.
    await page.waitForTimeout(300)
    expect(await slides()).toHaveLength(2)
  })
})
