/*
 * Covers messages under the finger and on the move: long presses, menus, pictures, links, an
 * answer that streams in, and the scroll position while others arrive. Some tests use playground
 * pages, where `messages.told` shows what a message reported; the rest talk in a conversation
 * opened by `ChatComposer`. Where single frames or node changes count, the measuring runs inside
 * the page, and the test judges the numbers it returns.
 */
import { expect, test } from '@playwright/test'
import { ChatComposer } from './pages/ChatComposer.ts'
import { Finger } from './pages/Finger.ts'
import { setAppInFront } from './pages/setAppInFront.ts'

/**
 * Meant to outlast the time after which a press counts as long. Tests also wait this long to show
 * that nothing happens.
 */
const LONG_PRESS_MS = 700

test('a long press opens the menu of a message, and none of its pictures', async ({ page }) => {
  await page.goto('/playground/index.html#Messages')
  const told = page.getByTestId('messages.told')
  const finger = await Finger.on(page)

  const bubble = page.getByTestId('chat.message-bubble.user.pictures')
  await bubble.scrollIntoViewIfNeeded()
  await finger.press(bubble)
  // The finger is still down here: the menu has to open during the press, not when it ends.
  await expect(told).toHaveText('menu of pictures')
  await finger.lift()

  const picture = page.getByTestId('chat.message-images.pictures').getByRole('img').first()
  // A plain tap first sets the text to `picture`, so that the menu text below can't be left over
  // from the press on the bubble.
  await picture.tap()
  await expect(told).toHaveText('picture')
  await finger.press(picture)
  await expect(told).toHaveText('menu of pictures')
  await page.waitForTimeout(LONG_PRESS_MS)
  // Lifting the finger must not count as a tap on the picture as well, which would turn the text
  // back into `picture`.
  await finger.lift()
  await picture.hover()
  await page.mouse.down()
  await page.waitForTimeout(LONG_PRESS_MS)
  await page.mouse.up()
  await expect(told).toHaveText('menu of pictures')
  // Whatever holds back the click after a long press must not swallow the next real tap.
  await picture.tap()
  await expect(told).toHaveText('picture')
})

test('the menu of a message that fills the screen opens over it, and waits for a tap of its own', async ({
  page,
}) => {
  const chat = await ChatComposer.open(page)
  const { answers, messages, part } = chat
  // Counted before writing, so that the arrival of the answer can be told from the answers already
  // there.
  const { length } = await answers.all()
  // Five characters 300 times make 1500, enough for a message taller than the screen.
  await chat.write('说来话长。'.repeat(300))
  // Nothing moves the conversation any more.
  await expect(answers).not.toHaveCount(length)
  await expect(part('inline-actions.copy')).toBeVisible()
  // Centring the message puts it under the finger, which presses the scroll area and not a
  // particular bubble.
  const toMiddle = (message: Element) => message.scrollIntoView({ block: 'center' })
  await messages.last().evaluate(toMiddle)

  const finger = await Finger.on(page)
  await finger.press(part('message-scroll'), Number.POSITIVE_INFINITY)
  // A ratio of 1 asks for the whole menu to be inside the viewport. It has to stay open when the
  // finger lifts, even though it may lie right under it.
  await expect(part('bubble-menu')).toBeInViewport({ ratio: 1 })
  await finger.lift()
  await part('bubble-menu.quote').tap()
  await expect(part('quote-bar')).toContainText('说来话长')
})

test('a finger that scrolls is no long press', async ({ page }) => {
  await page.goto('/playground/index.html#Messages')
  const finger = await Finger.on(page)
  await finger.press(page.getByTestId('chat.message-bubble.user.pictures'))
  // The movement comes before the press has become a long one. The wait after it gives a wrongly
  // running timer the chance to fire.
  await finger.move({ y: -40 })
  await page.waitForTimeout(LONG_PRESS_MS)
  await finger.lift()
  await expect(page.getByTestId('messages.told')).toHaveText('')
})

test('a link in a message is copied, not opened', async ({ page, context }) => {
  // The test reads the clipboard itself, which needs a permission of its own besides the one for
  // writing.
  await context.grantPermissions(['clipboard-read', 'clipboard-write'])
  await page.goto('/playground/index.html#Messages')
  await page.getByText('《周易·渐卦》').tap()
  await expect
    .poll(() => page.evaluate(() => navigator.clipboard.readText()))
    .toBe('https://example.org/jian')
  // An opened link would show up as a second page of the context.
  expect(context.pages()).toHaveLength(1)
})

test('while a long answer arrives, only its last block changes', async ({ page }) => {
  await page.goto('/playground/index.html#MessageStream')
  await page.getByTestId('stream.messages').tap()
  const answer = page.getByTestId('chat.message-bubble.avatar.load-answer').locator('.tv-markdown > *')
  // With more than three blocks there are at least three finished ones to watch.
  await expect.poll(() => answer.count()).toBeGreaterThan(3)

  const changed = await page.evaluate(async () => {
    const bubble = document.querySelector(
      '[data-testid="chat.message-bubble.avatar.load-answer"] .tv-markdown',
    )
    const conversation = bubble?.closest('.flex-col-reverse')
    if (!bubble || !conversation) throw new Error('no answer')
    // The last block is still being written. Of four blocks the first three are in the set, and it
    // isn't extended while the observer runs.
    const finished = new Set([...bubble.children].slice(0, -1))
    const nodes: Node[] = []
    const observer = new MutationObserver(records => nodes.push(...records.map(({ target }) => target)))
    observer.observe(conversation, { subtree: true, childList: true, characterData: true, attributes: true })
    await new Promise(resolve => setTimeout(resolve, 2000))
    observer.disconnect()
    // A change counts as outside if it lies beyond the answer, or in a block that was finished at
    // the start. Nodes that have since left the document are passed over.
    const isOutside = (node: Node) =>
      node.isConnected && (!bubble.contains(node) || [...finished].some(block => block.contains(node)))
    return {
      all: nodes.length,
      outside: nodes.filter(isOutside).map(node => node.parentElement?.dataset.testid),
    }
  })
  // Without this, a stream that had already ended would pass, as it changes nothing at all.
  expect(changed.all).toBeGreaterThan(20)
  expect(new Set(changed.outside)).toEqual(new Set(['stream.length']))
})

test('the conversation only moves up while the master writes; his sources wait for the last word', async ({
  page,
}) => {
  const chat = await ChatComposer.open(page)
  const { messages, part } = chat
  await chat.write('今年该不该换工作？')
  await expect(messages.last()).toContainText('换工作')
  // Not awaited yet: the loop runs in the page while the answer is written, and its result is
  // collected further down.
  const movedBack = page.evaluate(async () => {
    let below = 0
    let back = 0
    while (!document.querySelector('[data-testid^="chat.citations."]')) {
      // Once the server has the question, another row takes the place of its first one.
      const question = [...document.querySelectorAll('[data-testid^="chat.message.user."]')].at(-1)
      const row = question?.parentElement
      const rows = row?.parentElement
      if (!row || !rows) throw new Error('no row')
      // The distance from the top of the question to the end of the list. It grows with the
      // answer; a fall from 300 to 280 would give a `back` of 20, and the largest fall is kept.
      const now = rows.offsetTop + rows.offsetHeight - row.offsetTop
      back = Math.max(back, below - now)
      below = now
      await new Promise(requestAnimationFrame)
    }
    // Read in the same step that first sees the sources, so the indicator must be gone by the time
    // they appear.
    return { px: back, isWriting: document.querySelector('[data-testid="chat.typing-indicator"]') !== null }
  })
  expect(await movedBack).toEqual({ px: 0, isWriting: false })
  await expect(part('header.title')).not.toHaveText('正在输入...')
})

test('whoever reads older messages stays there, and is told of new ones', async ({ page }) => {
  const chat = await ChatComposer.open(page)
  const { messages, part } = chat
  await chat.write('今年该不该换工作？')
  await expect(messages.last()).toContainText('换工作')
  const finger = await Finger.on(page)
  await finger.press(part('message-scroll'))
  await finger.move({ y: 400 })
  // A finger that rests before it leaves gives the list no swing.
  await page.waitForTimeout(200)
  await finger.lift()
  await expect(part('new-unread-pill')).toHaveText('1 条新消息')

  // The place of one message on the screen is compared before and after the second arrival, with
  // less than two pixels allowed for rounding.
  const top = () => messages.nth(-4).evaluate(message => message.getBoundingClientRect().top)
  const before = await top()
  await expect(part('new-unread-pill')).toHaveText('2 条新消息')
  expect(Math.abs((await top()) - before)).toBeLessThan(2)

  await part('new-unread-pill').tap()
  await expect(part('new-unread-pill')).toHaveCount(0)
  await expect(page.getByTestId(/^chat.message.avatar/).last()).toBeInViewport()
})

test('after a day on another phone the chat ends with the newest, and scrolls to the first', async ({
  page,
}) => {
  // The 120 messages are sent one after another, which needs more than the usual time limit.
  test.slow()
  // The wait has to begin before the chat is opened, because the request goes out during the
  // opening.
  const history = page.waitForRequest(/\/conversations\/[^/]+\/messages/)
  const { account, messages, part } = await ChatComposer.open(page)
  const [path = ''] = /\/v1\/.*\/messages/.exec((await history).url()) ?? []
  const { total } = await account.call(`${path}?sort=desc`)
  // Sorted newest first with one message a page, the page numbered `total` holds the oldest: with
  // 37 messages it is page 37.
  const { data } = await account.call(`${path}?sort=desc&limit=1&page=${total}`)
  await setAppInFront(page, false)
  for (let number = 1; number <= 120; number += 1) {
    const content = [{ type: 'text', text: `第${number}句` }]
    // Awaiting one call before the next keeps the order, so that 第120句 is surely the newest.
    await account.call(path, { method: 'POST', body: JSON.stringify({ content }) })
  }
  await setAppInFront(page, true)
  await expect(messages.last()).toHaveText('第120句')
  await expect(messages.last()).toBeInViewport()

  await expect(async () => {
    // The list counts its scroll position backwards from the newest message, hence the negative
    // value. One jump reaches the end of what is loaded, so the block is repeated until the oldest
    // message comes into view.
    await part('message-scroll').evaluate(list => list.scrollTo(0, -list.scrollHeight))
    await expect(part(`message.user.${data[0].id}`)).toBeInViewport({ timeout: 1000 })
  }).toPass()
})

test('a picture opens large; a tap in the dark beside it closes it', async ({ page }) => {
  const { part } = await ChatComposer.open(page)
  await page
    .getByTestId(/^chat.message-image\./)
    .first()
    .tap()
  await part('image-overlay-img').tap()
  await expect(part('image-overlay')).toBeVisible()
  // The position is counted from the corner of the image element, so the dark strip tapped here
  // still belongs to that element.
  await part('image-overlay-img').tap({ position: { x: 170, y: 4 } })
  await expect(part('image-overlay')).toHaveCount(0)
})
