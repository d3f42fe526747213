import { expect, test } from '@playwright/test'
import { ChatComposer } from './pages/ChatComposer.ts'

test('a suggested question is asked about whom the user picks, and then leaves the first place', async ({
  page,
}) => {
  const chat = await ChatComposer.open(page)
  const capsules = page.locator('.tv-scn-capsule')
  const [almanac, first = ''] = await capsules.allTextContents()
  expect([almanac, first]).toEqual([expect.stringMatching(/日宜忌$/), '今年运势'])
  await capsules.filter({ hasText: first }).tap()
  await chat.part('scenario.subject.妈妈').tap()
  await expect(chat.part('scenario.preview')).toHaveText(/^帮妈妈看看/)
  await chat.part('scenario.confirm').tap()
  await expect(chat.messages.last()).toContainText('帮妈妈看看今年的整体运势')
  await expect(chat.part('header.title')).toHaveText('正在输入...')

  await page.reload()
  await expect(capsules.nth(1)).toHaveText('财运节奏')
})
