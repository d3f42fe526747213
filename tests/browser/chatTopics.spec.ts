/*
 * Tests of what the chat suggests to its user: capsules whose question is asked about a chosen
 * person, and topics that are offered while nothing is typed. They tap suggestions through
 * ChatComposer and compare what was shown with what reaches the conversation or the server.
 */
import { expect, test } from '@playwright/test'
import { ChatComposer } from './pages/ChatComposer.ts'

test('a suggested question is asked about whom the user picks, and makes room for others', async ({
  page,
}) => {
  const chat = await ChatComposer.open(page)
  const capsules = page.locator('.tv-scn-capsule')
  await expect(capsules).toHaveCount(6)
  const titles = await capsules.allTextContents()
  await chat.part('scenario.caiyun').tap()
  await chat.part('scenario.subject.妈妈').tap()
  await expect(chat.part('scenario.preview')).toHaveText(/^妈妈今年的财运/)
  await chat.part('scenario.confirm').tap()
  await expect(chat.messages.last()).toContainText('妈妈今年的财运如何')
  await expect(chat.part('header.title')).toHaveText('正在输入...')
  // Gathers the titles batch by batch, with the first six included, until there are at least 14.
  while (titles.length < 14) {
    await chat.part('scenario-swap').tap()
    // The capsules have to change before they are read, or the old batch would be gathered twice.
    await expect(capsules.last()).not.toHaveText(titles.at(-1) ?? '')
    titles.push(...(await capsules.allTextContents()))
  }
  // A set drops repeats: 14 titles of which one came twice would give 13.
  expect(new Set(titles).size).toBe(14)

  await page.reload()
  await expect(capsules).toHaveCount(6)
  await expect(chat.part('scenario.caiyun')).toHaveCount(0)
})

test('a question about oneself tells the master who that is, on a slow line, too', async ({ page }) => {
  const chat = await ChatComposer.signIn(page, 'furnished')
  // The profile takes three seconds, so the question can be confirmed before it has arrived. The
  // request must carry the subject's id all the same.
  await chat.account.trouble({ name: 'slow', path: '/profile/overview', ms: 3000 })
  await page.goto('/chat')
  await chat.part('scenario.caiyun').tap()
  const question = page.waitForRequest(/\/chat\/completions$/)
  await chat.part('scenario.confirm').tap()
  expect((await question).postDataJSON().metadata).toHaveProperty('subjectRef.subjectId')
})

test('other topics are offered to whoever rests, and make way for the first letter typed', async ({
  page,
}) => {
  const chat = await ChatComposer.open(page)
  await expect(chat.part('topic-reco').getByRole('button')).toHaveCount(3)
  await chat.field.fill('我')
  // Emptying the field doesn't bring the topics back; one letter was enough to end them.
  await chat.field.fill('')
  await expect(chat.part('topic-reco')).toHaveCount(0)

  await chat.part('header.title').tap()
  await chat.part('convpanel.new').tap()
  const topic = chat.part('new-topic-guide').getByRole('button').first()
  const text = (await topic.textContent()) ?? ''
  await topic.tap()
  // The array asks for exactly one message, whose whole text is that of the topic.
  await expect(chat.messages).toHaveText([text])
})
