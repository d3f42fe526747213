/*
 * Holds, slides and releases the voice button, by finger and by mouse, and checks what becomes of
 * the recording and of the spoken answer. ChatComposer opens a chat and hands out its parts, and
 * Finger keeps a touch down across several steps, which a plain tap can't do. The tests also cover
 * interruptions: another app in front, code that can't be loaded, and a voice that takes long to
 * arrive. Expected words such as 最近总是睡不好 come from the surroundings of the test, not from real
 * speech.
 */
import { expect, test } from '@playwright/test'
import { ChatComposer } from './pages/ChatComposer.ts'
import { Finger } from './pages/Finger.ts'
import { setAppInFront } from './pages/setAppInFront.ts'

test.use({ permissions: ['microphone'] })

test('what is said while the button is held becomes a message, and the answer is heard', async ({ page }) => {
  const { messages, part } = await ChatComposer.open(page)
  const finger = await Finger.on(page)
  // Matches by the beginning of the test id, since the rest differs between messages.
  const speakingBadge = page.locator('[data-testid^="chat.speaking-badge."]')
  await part('topbar.voice').tap()
  await expect(part('ai-notice')).toHaveText('内容和语音由 AI 生成')
  await part('input-mode-toggle').tap()
  await finger.press(part('voice-hold-button'))
  await expect(part('voice-recorder-status')).toHaveText('正在听你说...')
  // Long enough to count as speech; a mere tap is refused as too short in the next test.
  await page.waitForTimeout(1000)
  await finger.lift()
  await expect(part('voice-recorder-overlay')).toHaveCount(0)
  await expect(messages.last()).toContainText('最近总是睡不好')

  await expect(speakingBadge).toBeVisible()
  // The master falls silent when the user has something to say.
  await finger.press(part('voice-hold-button'))
  await expect(speakingBadge).toHaveCount(0)
  await finger.lift()

  // The next visit begins where this one ended.
  await page.reload()
  await expect(part('voice-hold-button')).toHaveText('按住 说话')
  await expect(part('topbar.voice')).toHaveAttribute('data-voice-on', '1')
})

test('a quick tap is too short; sliding up cancels, and so does another app', async ({ page }) => {
  const { messages, part } = await ChatComposer.open(page)
  const finger = await Finger.on(page)
  const before = await messages.count()
  await part('input-mode-toggle').tap()
  await part('voice-hold-button').tap()
  await expect(page.getByText('说话时间太短')).toBeVisible()

  await finger.press(part('voice-hold-button'))
  await expect(part('voice-recorder-status')).toBeVisible()
  // Page coordinates grow downwards, so a negative y slides up. The finger is still down here: the
  // hint changes first, and the cancel comes with the release.
  await finger.move({ y: -100 })
  await expect(part('voice-recorder-status')).toHaveText('松手取消发送')
  await finger.lift()
  await expect(page.getByText('已取消发送')).toBeVisible()

  await finger.press(part('voice-hold-button'))
  await expect(part('voice-recorder-status')).toBeVisible()
  // The recording has to end when the app goes to the background, though the finger never left the
  // button. The late release afterwards must not send anything either.
  await setAppInFront(page, false)
  await expect(part('voice-recorder-status')).toHaveCount(0)
  await setAppInFront(page, true)
  await finger.lift()
  // Covers the three attempts together: the tap, the slide and the interruption have added no
  // message.
  expect(await messages.count()).toBe(before)
})

test('speaking and hearing come back with a fresh start, once a new release took their code away', async ({
  page,
}) => {
  const { part } = await ChatComposer.open(page)
  const finger = await Finger.on(page)
  // Stands for the release that removed the files: requests for the speaking and reading code get
  // a 404 as long as this is true.
  let isGone = true
  await page.route(/create(Speaking|Reading)/, route =>
    isGone ? route.fulfill({ status: 404 }) : route.continue(),
  )
  // Registered after the chat has opened, so that first load doesn't count. The next navigation is
  // the app's own reload, and from then on the files can be had again.
  page.on('framenavigated', () => {
    isGone = false
  })
  await part('input-mode-toggle').tap()
  await part('topbar.voice').tap()
  await expect(page.getByText(/再试一次会重新载入/)).toBeVisible()
  await page.waitForTimeout(1100)
  // The second try sets off the reload that the notice promised; the flag turning false shows that
  // it took place.
  await part('voice-hold-button').tap()
  await expect.poll(() => isGone).toBe(false)
  // The voice was switched on before the reload and must still be on after it.
  await expect(part('topbar.voice')).toHaveAttribute('data-voice-on', '1')
  await finger.press(part('voice-hold-button'))
  await expect(part('voice-recorder-status')).toBeVisible()
  await finger.lift()
})

test('a mouse speaks too, wherever it is released', async ({ page }) => {
  const { messages, part } = await ChatComposer.open(page)
  // Uses click and hover instead of tap, so the page gets mouse events and no touches.
  await part('input-mode-toggle').click()
  await part('voice-hold-button').hover()
  await page.mouse.down()
  await expect(part('voice-recorder-status')).toBeVisible()
  await page.waitForTimeout(1000)
  // Lets go at a fixed point of the page, wherever the button is; the recording must end and be
  // sent all the same.
  await page.mouse.move(200, 740)
  await page.mouse.up()
  await expect(messages.last()).toContainText('最近总是睡不好')
})

test('any message of the master is read aloud from its menu, however long his voice takes', async ({
  page,
}) => {
  // Replaces Audio before the app's scripts run. The subclass behaves like the original, but once
  // sound really plays it writes the source to data-heard on the html element, where the test can
  // read it without touching the player.
  await page.addInitScript(() => {
    const Original = Audio
    window.Audio = class extends Original {
      constructor(src?: string) {
        super(src)
        this.addEventListener('playing', () => {
          document.documentElement.dataset.heard = this.currentSrc
        })
      }
    }
  })
  const { account, answers, part } = await ChatComposer.open(page)
  // Longer than a browser remembers a tap.
  await account.trouble({ name: 'slow', path: '/tts', ms: 7000 })
  const finger = await Finger.on(page)
  const answer = answers.last().locator('[data-testid^="chat.message-bubble."]')
  // What comes last moves the messages up.
  await expect(part('topic-reco')).toBeVisible()
  // A moving bubble could slip from under the finger. Only an element handle can wait for
  // stillness, hence the detour from the locator.
  await (await answer.elementHandle())?.waitForElementState('stable')
  await finger.press(answer)
  await expect(part('bubble-menu.voice')).toBeVisible()
  await finger.lift()
  // Listens before the tap, so that the answer can't slip by; it is awaited only after the badge
  // and the notice have been checked.
  const speech = page.waitForResponse(/\/tts$/)
  await part('bubble-menu.voice').tap()
  await expect(answers.last().locator('[data-testid^="chat.speaking-badge."]')).toBeVisible()
  await expect(part('ai-notice')).toHaveText('内容和语音由 AI 生成')
  // A look at the page would count as another tap.
  await speech
  await page.waitForTimeout(1000)
  // The address must contain /files/: what played is a file that was served, not just any sound.
  await expect(page.locator('html')).toHaveAttribute('data-heard', /\/files\//)
})
