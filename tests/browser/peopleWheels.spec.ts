/*
 * Drives the solar and lunar wheel examples of the playground page by touch. openWheels loads the
 * page and hands each test the wheels, the element that holds the resulting value, a finger, and a
 * way to set a value from outside. The tests then compare the row a wheel shows with the value
 * that is written out.
 */
import { expect, type Page, test } from '@playwright/test'
import { BirthWheels } from './pages/BirthWheels.ts'
import { Finger } from './pages/Finger.ts'

async function openWheels(page: Page, name: 'solar' | 'lunar') {
  await page.goto('/playground/index.html#Wheels')
  const example = page.getByTestId(`wheels.${name}`)
  await example.scrollIntoViewIfNeeded()
  return {
    wheels: new BirthWheels(example),
    value: page.getByTestId(`wheels.${name}.value`),
    // A click from within the DOM sends no touch or pointer events, so a value can be set while
    // the finger still holds a wheel.
    setFromOutside: () => example.getByText('2025-08-12').evaluate((text: HTMLElement) => text.click()),
    finger: await Finger.on(page),
  }
}

test('a swipe turns the wheel to the next row, which takes the place of 请选择', async ({ page }) => {
  const { wheels, value, finger } = await openWheels(page, 'solar')
  expect(await wheels.picked('year')).toBe('请选择')

  await finger.press(wheels.column('year'))
  await finger.move({ y: -50 })
  // Resting before it lifts, the finger leaves no momentum.
  await page.waitForTimeout(150)
  await finger.lift()
  await expect(value).toContainText('2000年')
  await expect.poll(() => wheels.picked('year')).toBe('2000')
  await expect(wheels.row('year', '请选择')).toHaveCount(0)

  await wheels.row('hour', '01').tap()
  await expect(value).toContainText('01时')
  expect(await wheels.picked('month')).toBe('请选择')
})

test('a value from outside waits for the finger and never contradicts what the wheel shows', async ({
  page,
}) => {
  const { wheels, value, setFromOutside, finger } = await openWheels(page, 'solar')
  await finger.press(wheels.column('year'))
  await finger.move({ y: -50 })
  await setFromOutside()
  await expect.poll(() => wheels.picked('month')).toBe('8')
  // The month, which nobody holds, moves at once, but the year must not jump away under the
  // finger.
  expect(await wheels.picked('year')).not.toBe('2025')
  await finger.lift()
  // Without a rest before the lift, momentum may carry the wheel past 2000, so up to two more rows
  // are accepted.
  await expect.poll(() => wheels.picked('year')).toMatch(/^200[0-2]$/)
  await expect(value).toContainText(`${await wheels.picked('year')}年8月`)
})

test('a lunar month stays under the band when the new year has no leap month before it', async ({ page }) => {
  const { wheels, value } = await openWheels(page, 'lunar')
  await wheels.turnTo({ month: '八月', year: '2024' })
  await expect(value).toHaveText('阴历 2024年8月12日 08:30')
  expect(await wheels.picked('month')).toBe('八月')

  // 2025 has a 闰六月 and 2026 has not, so the chosen row vanishes and the wheel must fall back to
  // 请选择 instead of a neighbouring month.
  await wheels.turnTo({ year: '2025', month: '闰六月' })
  await wheels.turnTo({ year: '2026' })
  await expect.poll(() => wheels.picked('month')).toBe('请选择')
})
