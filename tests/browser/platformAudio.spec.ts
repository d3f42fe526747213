/*
 * Checks recording, cancelling and playback on the playground's audio page. openRecorder wraps
 * getUserMedia before the page loads, so that window.microphones collects the tracks in the order
 * they were opened, and it can hold the stream back as an unanswered permission prompt would. The
 * tests read the outcome from the events written on the page and from the readyState of the
 * tracks, which is live until a microphone is stopped.
 */
import { expect, type Page, test } from '@playwright/test'

declare global {
  interface Window {
    microphones: MediaStreamTrack[]
    answerPermission(): void
  }
}

/** The recorder on the developers' page, with an eye on every microphone that was opened. */
async function openRecorder(page: Page, { asksFirst = false } = {}) {
  // The function is serialized and run in the browser, so it can't see asksFirst and gets it as
  // its argument.
  await page.addInitScript(waits => {
    window.microphones = []
    // One promise serves all requests, so a single answerPermission releases every stream that is
    // waiting.
    const answered = new Promise<void>(resolve => {
      window.answerPermission = resolve
    })
    // Called without its MediaDevices object, getUserMedia would throw, hence the bind.
    const open = navigator.mediaDevices.getUserMedia.bind(navigator.mediaDevices)
    navigator.mediaDevices.getUserMedia = async constraints => {
      const stream = await open(constraints)
      // Tracks are noted before the wait, so a test can count the open microphones while the page
      // still has no stream.
      window.microphones.push(...stream.getTracks())
      if (waits) await answered
      return stream
    }
  }, asksFirst)
  await page.goto('/playground/index.html#PlatformAudio')
  return {
    tap: (name: string) => page.getByTestId(`audio.${name}`).click(),
    events: page.getByTestId('audio.events'),
    recording: page.getByTestId('audio.recording'),
    answerPermission: () => page.evaluate(() => window.answerPermission()),
    microphones: () => page.evaluate(() => window.microphones.map(track => track.readyState)),
  }
}

test('a voice is recorded and can be heard; the microphone is open only meanwhile', async ({ page }) => {
  const audio = await openRecorder(page)
  await audio.tap('start')
  await expect(audio.events).toHaveText('recording')
  await audio.tap('start')
  // A second start reports recording again but opens no second microphone, as the single track
  // shows.
  await expect(audio.events).toHaveText('recording · recording')
  expect(await audio.microphones()).toEqual(['live'])

  await page.waitForTimeout(600)
  await audio.tap('stop')
  await expect(audio.recording).toHaveText(/^audio\/webm;codecs=opus, \d{3,4} ms$/)
  expect(await audio.microphones()).toEqual(['ended'])
  await audio.tap('play')
  await expect(audio.events).toHaveText(/playing · played$/)
})

test('a cancelled recording leaves nothing behind', async ({ page }) => {
  const audio = await openRecorder(page)
  await audio.tap('cancel')
  await audio.tap('start')
  await expect(audio.events).toHaveText('cancelled · recording')
  await audio.tap('cancel')
  await audio.tap('stop')
  await expect(audio.events).toHaveText(/ · cancelled · \[audio-recorder\/h5\] 未在录音$/)
  expect(await audio.microphones()).toEqual(['ended'])
})

test('letting go while the microphone is still being asked for never leaves it on', async ({ page }) => {
  const audio = await openRecorder(page, { asksFirst: true })
  await audio.tap('start')
  await audio.tap('stop')
  await expect(audio.events).toHaveText('[audio-recorder/h5] 未在录音')
  await audio.tap('start')
  await audio.tap('cancel')
  await audio.tap('start')
  await expect.poll(audio.microphones).toHaveLength(3)
  await audio.answerPermission()
  await expect(audio.events).toHaveText(/(recording.*){3}/)
  // The order is that of the three starts: the first was stopped and the second cancelled before
  // the answer came, so only the third may stay live.
  expect(await audio.microphones()).toEqual(['ended', 'ended', 'live'])
  await audio.tap('stop')
  await expect(audio.recording).toBeVisible()
  expect(await audio.microphones()).toEqual(['ended', 'ended', 'ended'])
})

test('two quick chat sounds both play to their end', async ({ page }) => {
  await page.addInitScript(() => {
    const ended: number[] = []
    const Original = Audio
    window.Audio = class extends Original {
      constructor(src?: string) {
        super(src)
        // Durations are kept in hundredths of a second: a sound of 0.15 s is noted as 15, and only
        // once it has played to its end.
        this.addEventListener('ended', () => ended.push(Math.round(this.duration * 100)))
      }
    }
    Object.assign(window, { endedSounds: ended })
  })
  await page.goto('/playground/index.html#PlatformAudio')
  await page.getByTestId('audio.message-receive').click()
  await page.getByTestId('audio.message-receive').click()
  await page.getByTestId('audio.voice-send').click()
  const ended = () => page.evaluate(() => Reflect.get(window, 'endedSounds') as number[])
  await expect.poll(async () => (await ended()).sort()).toEqual([13, 15, 15])
})
