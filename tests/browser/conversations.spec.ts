/*
 * Drives the conversation panel of the chat: starting, choosing, renaming and deleting
 * conversations. Tests begin with ConversationPanel.open, then use the panel for the list and
 * panel.chat for messages and the text field. Once a conversation has been begun or chosen,
 * panel.show has to come before the next row is used.
 */
import { expect, test } from '@playwright/test'
import { ConversationPanel } from './pages/ConversationPanel.ts'

test('a new conversation takes its name from its first message; the old one is a tap away', async ({
  page,
}) => {
  const panel = await ConversationPanel.open(page)
  const { messages } = panel.chat
  const oldWords = await messages.last().textContent()

  await page.getByTestId('chat.convpanel.new').tap()
  await expect(messages).toHaveCount(0)
  await panel.chat.write('梦见下雪')
  await expect(messages).toHaveCount(1)

  await panel.show()
  await expect(panel.row('梦见下雪')).toHaveAttribute('aria-current', 'true')
  await page.getByTestId('chat.convpanel.main').tap()
  await expect(messages.last()).toHaveText(oldWords ?? '')
})

test('half a sentence waits in its conversation for whoever goes home and comes back', async ({ page }) => {
  const panel = await ConversationPanel.open(page)
  const { field, part } = panel.chat
  await panel.row('家里的事').tap()
  // Typing waits until no dialog is left, so that the words go to the chosen conversation.
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await field.fill('妈妈说')
  await part('topbar.back').tap()
  await page.getByRole('button', { name: '明途' }).tap()
  await expect(panel.chat.messages.last()).toBeVisible()
  // An empty field here shows that the draft belongs to its own conversation and isn't shared.
  await expect(field).toHaveValue('')

  await panel.show()
  await panel.row('家里的事').tap()
  await expect(field).toHaveValue('妈妈说')
})

test('a long press or the menu key opens the menu of a conversation and goes nowhere', async ({ page }) => {
  const panel = await ConversationPanel.open(page)
  const { title } = panel
  const before = await title.textContent()
  await panel.hold('家里的事')
  // The title check would pass at once on the old title; the wait gives a wrong change of
  // conversation time to show.
  await page.waitForTimeout(400)
  await expect(title).toHaveText(before ?? '')

  await panel.menuItem('rename').tap()
  const name = page.getByTestId('chat.convrename.input')
  await name.fill('   ')
  await expect(panel.button('保存')).toBeDisabled()
  // These are 21 characters, the first taking two UTF-16 units. Twenty are kept, up to 九; a cut at
  // 20 units would keep only 19.
  await name.fill('𠮷一二三四五六七八九十一二三四五六七八九十')
  await expect(name).toHaveValue('𠮷一二三四五六七八九十一二三四五六七八九')
  await name.fill('妈妈的腰')
  await panel.button('保存').tap()
  await panel.row('妈妈的腰').focus()
  await page.keyboard.press('ContextMenu')
  await expect(panel.menuItem('delete')).toBeVisible()
})

test('deleting the conversation on the page returns to the one with the master', async ({ page }) => {
  const panel = await ConversationPanel.open(page)
  // Read before another conversation is chosen, as the title to which deleting must return.
  const masterTitle = (await panel.title.textContent()) ?? ''
  await panel.row('家里的事').tap()
  await expect(panel.title).toHaveText('家里的事')

  await panel.show()
  await panel.hold('家里的事')
  await panel.menuItem('delete').tap()
  await expect(page.getByText('「家里的事」删除后不可恢复，将回到与老师的对话。')).toBeVisible()
  await panel.button('删除').tap()
  await expect(panel.title).toHaveText(masterTitle)
  await panel.show()
  await expect(panel.row('家里的事')).toHaveCount(0)
})
