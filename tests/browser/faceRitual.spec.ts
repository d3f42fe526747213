/*
 * Takes photos for face and palm readings, from the chat or from a report card, and follows them
 * to the report or the refusal. PhotoReading begins a reading, fills its slots and moves on with
 * next, which serves each stage in turn; tests therefore wait for the text of a stage before
 * tapping again. SampleAccount causes the failures and shows what was stored.
 */
import { readFileSync } from 'node:fs'
import { expect, test } from '@playwright/test'
import { ChatComposer } from './pages/ChatComposer.ts'
import { PhotoReading } from './pages/PhotoReading.ts'
import { SampleAccount } from './pages/SampleAccount.ts'

test('in the chat a photo that didn’t arrive is taken again, and the report comes', async ({ page }) => {
  const { account, answers, part, toolsToggle } = await ChatComposer.open(page)
  const reading = new PhotoReading(page)
  await toolsToggle.tap()
  await part('tool-action.guanxiang').tap()
  await reading.begin('face')

  // In place before the photo is taken, so that this upload fails; the same slot is then filled
  // again.
  await account.trouble({ name: 'photos', value: 'notUploaded' })
  await reading.take('face_front', 'face')
  await expect(reading.part('slot.face_front')).toContainText('失败·重拍')
  await account.trouble({ name: 'photos', value: '' })
  await reading.take('face_front', 'face')
  await expect(page.getByText('已就绪 1 / 3')).toBeVisible()
  // Two quick clicks must stop at the check of the photos. Had the second one counted, the reading
  // would begin unchecked. One photo of three is enough to get here.
  await reading.next.dblclick()
  await expect(page.getByText('核对无误即可生成')).toBeVisible()
  await reading.next.tap()
  await expect(reading.part('fullscreen')).toHaveCount(0)
  await expect(answers.last()).toContainText('报告写好了')
  expect((await account.reports())[0]).toMatchObject({ skillName: 'skill.guanxiang' })
})

test('palms that were taken the other way round are read on their own sides', async ({ page }) => {
  const chat = await ChatComposer.open(page)
  const reading = new PhotoReading(page)
  await chat.write('#photoPalm')
  await reading.begin('palm')
  // Two different pictures go into the two slots, so that it can be told later which one ended up
  // on which side.
  await reading.take('left', 'face')
  await reading.take('right', 'palm')
  await expect(page.getByText('已就绪 2 / 2')).toBeVisible()
  await reading.next.tap()
  await expect(page.getByText('核对无误即可生成')).toBeVisible()
  await reading.next.tap()
  await reading.part('swap-hands').tap()
  // The failure comes after the swap, so the second try must still send the hands on their swapped
  // sides.
  await chat.account.trouble({ name: 'fail', path: '/staging', status: 500, times: 1 })
  await reading.next.tap()
  await expect(page.getByText('网络不稳，请重试')).toBeVisible()
  await reading.next.tap()
  await expect(page).toHaveURL(/artifactId/, { timeout: 20_000 })

  const artifactId = new URL(page.url()).searchParams.get('artifactId')
  const { photos } = await chat.account.call(`/v1/me/reports/${artifactId}/photos`)
  const { url } = photos.find(({ side }: { side: string }) => side === 'right')
  const shown = await (await page.request.get(url)).body()
  // The face picture went into the left slot, so after the swap it must be the right one.
  // Comparing bytes leaves no doubt about which file it is.
  expect(shown.equals(readFileSync(PhotoReading.file('face')))).toBe(true)
})

test('a card opens the page; photos that are refused can be taken anew', async ({ page }) => {
  const account = new SampleAccount('13900000190')
  await account.reset('furnished')
  await account.signIn(page)
  await account.trouble({ name: 'photos', value: 'contentRejected' })
  await page.goto('/pages/report-cards/detail/index?reportType=guanxiang')
  await page.getByTestId('report-cards.detail.use').tap()
  const reading = new PhotoReading(page)
  await reading.begin('face')
  await reading.take('face_front', 'face')
  await expect(page.getByText('已就绪 1 / 3')).toBeVisible()
  await reading.next.tap()
  await expect(page.getByText('核对无误即可生成')).toBeVisible()
  // The answer gets lost, and the photos are in.
  await account.trouble({ name: 'fail', path: '/submit', status: 500, times: 1 })
  await reading.next.tap()
  // There is no second tap on next: the page has to get past the failed answer by itself and
  // arrive at the refusal.
  await expect(reading.part('ending')).toContainText('这张照片不太适合用来观相', { timeout: 20_000 })
  await reading.part('restart').tap()
  await reading.begin('face')
  // Starting anew empties the slots; the count goes from 1 back to 0.
  await expect(page.getByText('已就绪 0 / 3')).toBeVisible()
})
