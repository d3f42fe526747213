import { expect, test } from '@playwright/test'
import { Finger } from './pages/Finger.ts'

const LONG_PRESS_MS = 700

test('a long press opens the menu of a message, and none of its pictures', async ({ page }) => {
  await page.goto('/playground/index.html#Messages')
  const told = page.getByTestId('messages.told')
  const finger = await Finger.on(page)

  const bubble = page.getByTestId('chat.message-bubble.user.pictures')
  await bubble.scrollIntoViewIfNeeded()
  await finger.press(bubble)
  await expect(told).toHaveText('menu of pictures')
  await finger.lift()

  const picture = page.getByTestId('chat.message-images.pictures').getByRole('img').first()
  await picture.tap()
  await expect(told).toHaveText('picture')
  await finger.press(picture)
  await expect(told).toHaveText('menu of pictures')
  await page.waitForTimeout(LONG_PRESS_MS)
  await finger.lift()
  await picture.hover()
  await page.mouse.down()
  await page.waitForTimeout(LONG_PRESS_MS)
  await page.mouse.up()
  await expect(told).toHaveText('menu of pictures')
  await picture.tap()
  await expect(told).toHaveText('picture')
})

test('a finger that scrolls is no long press', async ({ page }) => {
  await page.goto('/playground/index.html#Messages')
  const finger = await Finger.on(page)
  await finger.press(page.getByTestId('chat.message-bubble.user.pictures'))
  await finger.move({ y: -40 })
  await page.waitForTimeout(LONG_PRESS_MS)
  await finger.lift()
  await expect(page.getByTestId('messages.told')).toHaveText('')
})

test('a link in a message is copied, not opened', async ({ page, context }) => {
  await context.grantPermissions(['clipboard-read', 'clipboard-write'])
  await page.goto('/playground/index.html#Messages')
  await page.getByText('《周易·渐卦》').tap()
  await expect
    .poll(() => page.evaluate(() => navigator.clipboard.readText()))
    .toBe('https://example.org/jian')
  expect(context.pages()).toHaveLength(1)
})

test('while a long answer arrives, only its last block changes', async ({ page }) => {
  await page.goto('/playground/index.html#MessageStream')
  await page.getByTestId('stream.messages').tap()
  const answer = page.getByTestId('chat.message-bubble.avatar.load-answer').locator('.tv-markdown > *')
  await expect.poll(() => answer.count()).toBeGreaterThan(3)

  const changed = await page.evaluate(async () => {
    const bubble = document.querySelector(
      '[data-testid="chat.message-bubble.avatar.load-answer"] .tv-markdown',
    )
    const conversation = bubble?.closest('.flex-col-reverse')
    if (!bubble || !conversation) throw new Error('no answer')
    const finished = new Set([...bubble.children].slice(0, -1))
    const nodes: Node[] = []
    const observer = new MutationObserver(records => nodes.push(...records.map(({ target }) => target)))
    observer.observe(conversation, { subtree: true, childList: true, characterData: true, attributes: true })
    await new Promise(resolve => setTimeout(resolve, 2000))
    observer.disconnect()
    const isOutside = (node: Node) =>
      node.isConnected && (!bubble.contains(node) || [...finished].some(block => block.contains(node)))
    return {
      all: nodes.length,
      outside: nodes.filter(isOutside).map(node => node.parentElement?.dataset.testid),
    }
  })
  expect(changed.all).toBeGreaterThan(20)
  expect(new Set(changed.outside)).toEqual(new Set(['stream.length']))
})
