/*
 * Checks how the playground page draws a picture and hands it over, by share sheet or by download.
 * The browser's share functions are replaced by init scripts, which take effect on the next load
 * and so have to be added before open. The tests then read the outcome from the status text.
 */
import { expect, type Page, test } from '@playwright/test'

type ShareOutcome = 'accepted' | 'closed' | 'failed'

/** A phone whose share sheet takes files; Chromium on a desktop has none. */
async function offerShareSheet(page: Page, outcome: ShareOutcome) {
  await page.addInitScript(result => {
    // Exactly one file is accepted; a call without files compares undefined with 1 and is refused.
    navigator.canShare = data => data?.files?.length === 1
    navigator.share = async () => {
      // AbortError is how a browser reports a sheet that the user closed. The page has to tell it
      // from other errors: closing means cancelled, while a failure falls back to the download.
      if (result === 'closed') throw new DOMException('closed', 'AbortError')
      if (result === 'failed') throw new DOMException('not now', 'NotAllowedError')
    }
  }, outcome)
}

const open = (page: Page) => page.goto('/playground/index.html#PlatformPictures')
const status = (page: Page) => page.getByTestId('pictures.status')

test('a picture is drawn from foreign images, also when its logo is missing', async ({ page }) => {
  await open(page)
  await page.getByTestId('pictures.render').click()
  const preview = page.getByTestId('pictures.preview')
  await expect(preview).toHaveJSProperty('naturalWidth', 500)
  await expect(preview).toHaveAttribute('src', /^data:image\/png/)
  await page.getByTestId('pictures.broken').click()
  await expect(status(page)).toHaveText('error')
})

test('without a share sheet the picture is downloaded', async ({ page }) => {
  await page.addInitScript(() => {
    navigator.canShare = () => false
  })
  await open(page)
  // Waiting starts before the click, or a quick download could be missed.
  const download = page.waitForEvent('download')
  await page.getByTestId('pictures.save').click()
  expect((await download).suggestedFilename()).toBe('分享图.png')
  await expect(status(page)).toHaveText('saved')
})

for (const { outcome, result } of [
  { outcome: 'accepted', result: 'shared' },
  { outcome: 'closed', result: 'cancelled' },
  { outcome: 'failed', result: 'saved' },
] as const) {
  test(`a share sheet that is ${outcome} leaves the picture ${result}`, async ({ page }) => {
    await offerShareSheet(page, outcome)
    await open(page)
    await page.getByTestId('pictures.save').click()
    await expect(status(page)).toHaveText(result)
  })
}
