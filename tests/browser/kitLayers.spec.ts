/*
 * Drives the layers of the playground page with a simulated finger, a mouse and the keyboard, and
 * measures where they end up. openLayer opens one by name and returns its panel once its
 * animations are over; the tests then compare positions from topOf with the one at rest. That
 * order matters, because a position read during the opening animation would be useless as a
 * reference.
 */
import { expect, type Locator, type Page, test } from '@playwright/test'
import { Finger } from './pages/Finger.ts'

const layer = (page: Page) => page.getByRole('dialog').filter({ visible: true })

async function openLayer(page: Page, name: string): Promise<Locator> {
  await page.goto('/playground/index.html#Layers')
  await page.getByTestId(`layers.${name}`).tap()
  const panel = layer(page)
  // The finger may only come down once the panel stands still.
  await panel.evaluate(element => Promise.all(element.getAnimations().map(animation => animation.finished)))
  return panel
}

/**
 * A panel without a box counts as 0, so a vanished sheet is proved by its count and not by its
 * position.
 */
const topOf = async (panel: Locator) => (await panel.boundingBox())?.y ?? 0

test('a sheet follows the finger, springs back after a short drag and leaves after a long one', async ({
  page,
}) => {
  const sheet = await openLayer(page, 'sheet')
  const finger = await Finger.on(page)
  const restTop = await topOf(sheet)

  await finger.press(sheet)
  await finger.move({ y: 60 })
  // With 0 digits the two may differ by less than half a pixel.
  expect(await topOf(sheet)).toBeCloseTo(restTop + 60, 0)
  // The finger rests before it lifts, so the release follows a pause and not a quick movement.
  await page.waitForTimeout(200)
  await finger.lift()
  await expect.poll(() => topOf(sheet)).toBe(restTop)

  // Mostly sideways: 80 across against 30 down must not be taken for a pull on the sheet.
  await finger.drag(sheet, { x: 80, y: 30 })
  expect(await topOf(sheet)).toBe(restTop)

  // 60 down sprang back and 120 closes, so the limit lies between the two.
  await finger.drag(sheet, { y: 120 })
  await expect(sheet).toHaveCount(0)
})

test('in a scrolled list a downward drag scrolls back; only at its top it moves the sheet', async ({
  page,
}) => {
  const sheet = await openLayer(page, 'long-sheet')
  const list = page.getByTestId('layers.list')
  const finger = await Finger.on(page)
  const restTop = await topOf(sheet)
  const scrollTop = () => list.evaluate(element => element.scrollTop)

  // A finger moving up scrolls the list down, which takes it away from its top.
  await finger.drag(list, { y: -150 })
  await expect.poll(scrollTop).toBeGreaterThan(100)
  const scrolled = await scrollTop()

  await finger.press(list)
  await finger.move({ y: 60 })
  expect(await topOf(sheet)).toBe(restTop)
  await finger.lift()
  await expect.poll(scrollTop).toBeLessThan(scrolled - 30)

  // A list that still glides keeps the next touch for itself.
  const isAtRest = async () => {
    const before = await scrollTop()
    await page.waitForTimeout(100)
    return (await scrollTop()) === before
  }
  await expect.poll(isAtRest).toBe(true)
  // Back at the top, the same kind of downward drag now belongs to the sheet.
  await list.evaluate(element => element.scrollTo(0, 0))
  await finger.drag(list, { y: 130 })
  await expect(sheet).toHaveCount(0)
})

test('the page behind a sheet stands still', async ({ page }) => {
  const sheet = await openLayer(page, 'sheet')
  const finger = await Finger.on(page)
  const opener = page.getByTestId('layers.sheet')
  // It is still springing back from the press, or about to.
  await page.waitForTimeout(300)
  const before = await topOf(opener)

  await finger.drag(sheet, { y: -120 })
  // The wheel acts where the mouse is, so it is first moved off the sheet. The click at the same
  // point below closes it, as a tap on the backdrop does.
  await page.mouse.move(100, 100)
  await page.mouse.wheel(0, 300)
  await page.waitForTimeout(150)
  expect(await topOf(opener)).toBe(before)

  await page.mouse.click(100, 100)
  await expect(sheet).toHaveCount(0)
})

test('the keyboard closes the layer on top and stays inside it', async ({ page }) => {
  const dialog = await openLayer(page, 'rename')
  const input = page.getByTestId('layers.rename.input')
  await expect(input).toBeFocused()
  // Three presses go round inside the dialog and end where they began. Without the trap the focus
  // would wander into the page behind.
  for (let tab = 0; tab < 3; tab++) await page.keyboard.press('Tab')
  await expect(input).toBeFocused()

  // A lone space counts as no name, so it can't be saved.
  await input.fill(' ')
  await expect(dialog.getByRole('button', { name: '保存' })).toBeDisabled()
  await input.fill('去留')
  await dialog.getByRole('button', { name: '保存' }).tap()
  await expect(page.getByTestId('layers.confirmed')).toHaveText('1')

  await page.getByTestId('layers.notice').tap()
  await page.keyboard.press('Escape')
  await expect(layer(page)).toHaveCount(0)
})
