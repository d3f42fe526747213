/*
 * Opens a face report from the list, checks that tapping a point changes the reading, and measures
 * whether the line to that point stays on it when the screen changes shape.
 */
import { expect, test } from '@playwright/test'
import { SampleAccount } from './pages/SampleAccount.ts'

test('a face report speaks of the points on the photo; its lines still meet them when the phone is turned', async ({
  page,
}) => {
  const account = new SampleAccount('13900000160')
  await account.reset('furnished')
  await account.signIn(page)
  await page.goto('/profile/reports')
  await page.getByTestId('report-list.row-open').filter({ hasText: '面相报告' }).last().tap()

  const reading = page.getByTestId('guanxiang.report.canvas.reading')
  await expect(reading).toContainText('心气通达，近来有事在心里打转。')
  await page.getByRole('button', { name: '口角' }).tap()
  await expect(reading).toContainText('人缘好，一开口就近了。')
  for (const heading of ['面部比例', '五官定格', '五个维度', '核心画像', '综合建议'])
    await expect(page.getByRole('heading', { name: heading })).toBeVisible()

  /** Where the line begins, in fractions of the photo. */
  const lineStart = () =>
    page.getByTestId('guanxiang.report.canvas.line').evaluate((line: SVGLineElement) => {
      const photo = line.closest('[data-testid="guanxiang.report.canvas"]')?.getBoundingClientRect()
      const { right, top } = line.getBoundingClientRect()
      return photo && [(right - photo.left) / photo.width, (top - photo.top) / photo.height]
    })
  // Two digits allow a difference below 0.005, so 0.563 would pass for 0.56 and 0.566 would not.
  const mouthCorner = [expect.closeTo(0.56, 2), expect.closeTo(0.51, 2)]
  expect(await lineStart()).toEqual(mouthCorner)
  await page.setViewportSize({ width: 812, height: 375 })
  // The photo's size in pixels may change with the turn, but the fractions must not.
  expect(await lineStart()).toEqual(mouthCorner)
})
