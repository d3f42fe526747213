/*
 * Follows the words of a user from the field into the conversation, and back when sending fails. A
 * text that didn't get through waits in the field or, if that has been filled anew, in the bar
 * above it. The tests disturb this path with failures from the account, a lost network, reloads
 * and logouts, then check that nothing is lost or said twice. Trouble is set before the message is
 * written, and requests are listened for before the step that causes them.
 */
import { expect, test } from '@playwright/test'
import { ChatComposer } from './pages/ChatComposer.ts'
import { Finger } from './pages/Finger.ts'
import { LoginPage } from './pages/LoginPage.ts'
import { tapLogout } from './pages/tapLogout.ts'

test('the keyboard stays for the next message, whether a key or the button sends', async ({ page }) => {
  const composer = await ChatComposer.open(page)
  const { field, messages } = composer
  // The DevTools protocol can compose text the way an input method does, which filling the field
  // can't imitate. Playwright offers such a session in Chromium only.
  const ime = await page.context().newCDPSession(page)

  await field.tap()
  // The letters and the apostrophe make seven characters, so a selection from 7 to 7 is a caret
  // behind the last one.
  await ime.send('Input.imeSetComposition', { text: "lao'shi", selectionStart: 7, selectionEnd: 7 })
  await ime.send('Input.insertText', { text: '老师' })
  // Enter comes 80 ms after the composing has ended, and has to count as sending rather than as
  // the last key of the input method.
  await page.waitForTimeout(80)
  await page.keyboard.press('Enter')
  await expect(messages.last()).toContainText('老师')
  await expect(field).toHaveValue('')
  await expect(field).toBeFocused()

  await composer.write('在吗')
  // The second tap of a hurried finger meets a button that has nothing to send.
  await composer.part('send-button').tap({ force: true })
  await expect(messages.last()).toContainText('在吗')
  // The phone's keyboard stays up only as long as the field has the focus, so this is checked
  // after the button as it was after the key.
  await expect(field).toBeFocused()
})

test('the tools wait under a finger on the text field, and make room when it is lifted', async ({ page }) => {
  const { field, toolsToggle, part } = await ChatComposer.open(page)
  const finger = await Finger.on(page)
  const isOpen = () => toolsToggle.getAttribute('aria-expanded')

  await toolsToggle.tap()
  await expect(part('tool-action.image')).toBeVisible()
  // The finger may only come down once the field has risen to its place.
  await field.tap({ trial: true })
  await finger.press(field)
  // Tools that closed on the touch itself would be gone within this time. They may go only once
  // the finger is lifted.
  await page.waitForTimeout(200)
  expect(await isOpen()).toBe('true')
  await finger.lift()
  await expect.poll(isOpen).toBe('false')
  await expect(field).toBeFocused()

  await toolsToggle.tap()
  await expect.poll(isOpen).toBe('true')
  // Moving the conversation is a second way to close the tools, without a touch on the field.
  await finger.drag(part('message-scroll'), { y: 60 })
  await expect.poll(isOpen).toBe('false')
})

test('of eleven pictures nine are sent, and the user is told; one that is too large is refused and leaves the text', async ({
  page,
}) => {
  const composer = await ChatComposer.open(page)
  // At 100 bytes each, these are far from the limit on size, so only their number counts.
  const pictures = Array.from({ length: 11 }, (_, index) => ({ name: `${index}.png`, bytes: 100 }))
  await composer.pickPictures(...pictures)
  await expect(page.getByText('一次最多 9 张')).toBeVisible()
  // Nothing was typed, so the pictures go out with a sentence that the app supplies.
  await expect(composer.messages.last()).toContainText('请看看我刚上传的图片。')
  // No browser can draw these.
  await expect(composer.messages.last().getByText('无法预览')).toHaveCount(9)
  await expect(composer.toolsToggle).toHaveAttribute('aria-expanded', 'false')

  await composer.field.fill('这张呢')
  // 5 MB are 5 × 1024 × 1024 = 5,242,880 bytes, so this picture is too large by a single one.
  await composer.pickPictures({ name: 'large.png', bytes: 5_242_881 })
  await expect(page.getByText('图片不能超过 5MB')).toBeVisible()
  await expect(composer.field).toHaveValue('这张呢')
})

test('a message that fails returns to the composer, or waits above it while the next one is written', async ({
  page,
}) => {
  const composer = await ChatComposer.open(page)
  await composer.failToSend()
  await composer.write('第一句')
  await expect(composer.field).toHaveValue('第一句')

  await composer.failToSend(500)
  await composer.part('send-button').tap()
  // The field is filled again while the message is still on its way. When that fails, its words
  // can't go back without overwriting these, so they wait in the bar.
  await composer.field.fill('第二句')
  await composer.part('send-retry-bar.retry').tap()
  await expect(composer.messages.last()).toContainText('第一句')
  await expect(composer.field).toHaveValue('第二句')
  await expect(composer.part('send-retry-bar')).toHaveCount(0)
})

test('two quick taps on the bar send what stood there, and not the next message as well', async ({
  page,
}) => {
  const composer = await ChatComposer.open(page)
  // Leaves two failed messages behind, one after the other. Each is seen in the conversation
  // first, then other words take the field, and the message has to vanish from the conversation
  // again when it fails.
  for (const text of ['第一句', '第二句']) {
    await composer.failToSend(500)
    await composer.write(text)
    await expect(composer.messages.last()).toContainText(text)
    await composer.field.fill('还没写完')
    await expect(composer.messages.last()).not.toContainText(text)
    await expect(composer.part('send-retry-bar')).toBeVisible()
  }
  const retry = composer.part('send-retry-bar.retry')
  // Both clicks are made inside the page, so the 100 ms between them don't depend on how long
  // Playwright takes for a tap. The second one looks the button up again, since the bar may have
  // been drawn anew for the next message.
  await retry.evaluate((button: HTMLElement) => {
    button.click()
    setTimeout(
      () => document.querySelector<HTMLElement>('[data-testid="chat.send-retry-bar.retry"]')?.click(),
      100,
    )
  })
  await expect(composer.messages.last()).toContainText('第一句')
  // Until a tap counts again.
  await page.waitForTimeout(700)
  // The bar is still there for the second message, which the quick second click must not have
  // sent.
  await expect(retry).toBeVisible()
  await expect(composer.messages.last()).toContainText('第一句')
  await retry.tap()
  await expect(composer.messages.last()).toContainText('第二句')
})

test('what was sent without a network is there after a restart, and goes out with one tap', async ({
  page,
  context,
}) => {
  const composer = await ChatComposer.open(page)
  await context.setOffline(true)
  await composer.write('电梯里写的')
  await expect(composer.field).toHaveValue('电梯里写的')
  // The reload needs the network itself, so it is back before the page starts again. The words
  // still have to come from the phone, as they never reached the server.
  await context.setOffline(false)
  await page.reload()
  await expect(composer.field).toHaveValue('电梯里写的')
  await composer.part('send-button').tap()
  await expect(composer.messages.last()).toContainText('电梯里写的')
  await expect(composer.field).toHaveValue('')
})

test('a question that arrived unheard is answered after a reload; the same words later are a new one', async ({
  page,
}) => {
  const chat = await ChatComposer.open(page)
  const { account, field, messages } = chat
  // Kept in a variable so that the same trouble can be ended later. As long as the history can't
  // be read, the page has no way to learn that its message arrived, and gives the words back to
  // the field.
  const history = { name: 'fail', path: '/messages', method: 'GET' }
  // The title reads 正在输入... while an answer is being made, so its change marks the end.
  const isAnswered = () => expect(chat.part('header.title')).not.toHaveText('正在输入...')
  await account.trouble({ name: 'loseAnswer', path: '/messages', method: 'POST', times: 1 })
  await account.trouble(history)
  await chat.write('在吗')
  await expect(field).toHaveValue('在吗')
  await account.trouble({ ...history, value: 'off' })
  // The page asks for the answer by itself while it loads, with no tap, so listening has to start
  // before the reload.
  const answer = page.waitForRequest(/chat\/completions/)
  await page.reload()
  expect((await answer).postDataJSON()).toMatchObject({ text: '在吗' })
  // The history shows now that the words arrived, so they leave the field and aren't offered for
  // sending again.
  await expect(field).toHaveValue('')
  await isAnswered()

  const said = messages.filter({ hasText: '在吗' })
  await expect(said).toHaveCount(1)
  await chat.write('在吗')
  await isAnswered()
  await page.reload()
  // The same words said on purpose are a second message. What keeps a lost answer from doubling
  // the first must not swallow this one.
  await expect(said).toHaveCount(2)
})

test('words sent again after a reload, while the first try is still on its way, are there once', async ({
  page,
}) => {
  const chat = await ChatComposer.open(page)
  const { account, field, messages } = chat
  // Five seconds leave room for the reload and the second try while the first is still on its way.
  await account.trouble({ name: 'slow', path: '/messages', method: 'POST', times: 1, ms: 5000 })
  // The history is read under /messages, too, hence the check of the method.
  const sent = page.waitForRequest(
    request => request.method() === 'POST' && request.url().endsWith('/messages'),
  )
  await chat.write('慢慢来')
  // A reload before the request is out would leave no first try that could be doubled.
  await sent
  await page.reload()
  await expect(field).toHaveValue('慢慢来')
  const answer = page.waitForRequest(/chat\/completions/)
  await chat.part('send-button').tap()
  await expect(messages.last()).toContainText('慢慢来')
  await answer
  // Shows the conversation as the server holds it, where both tries must have become one message.
  await page.reload()
  await expect(messages.last()).toContainText('慢慢来')
  await expect(messages.filter({ hasText: '慢慢来' })).toHaveCount(1)
})

test('half a sentence is still there after the fresh start that a page needs once a new release took its code away', async ({
  page,
}) => {
  const { answers, field } = await ChatComposer.open(page)
  // The code of the next page is missing as long as this holds. It changes only with a fresh
  // document, so trying again within the running page keeps failing.
  let isGone = true
  await page.route('**/MasterIntroPage*', route =>
    isGone ? route.fulfill({ status: 404 }) : route.continue(),
  )
  await field.fill('说到一半')
  await page.getByRole('button', { name: '岑老师' }).last().tap()
  const retry = page.getByRole('alert').getByText('重试')
  await retry.tap()
  await expect(retry).toBeVisible()
  // This event comes with a new document and not with a change of route inside the app. The second
  // 重试 can therefore only succeed by loading the page anew, which is what puts the draft at risk.
  page.on('domcontentloaded', () => {
    isGone = false
  })
  await retry.tap()
  await expect(page.getByRole('alert')).toHaveCount(0)
  await page.goBack()
  await expect(answers.last()).toBeVisible()
  await expect(field).toHaveValue('说到一半')
})

test('half a sentence is still there once the phone has loaded a new release, and gone once its author has signed out', async ({
  page,
}) => {
  const { account, answers, field } = await ChatComposer.open(page)
  await field.fill('说到一半')
  await page.reload()
  await expect(field).toHaveValue('说到一半')

  // The chat isn't opened again before they sign out.
  await page.goto('/profile/settings')
  await tapLogout(page)
  await page.getByRole('button', { name: '退出', exact: true }).tap()
  await expect(page).toHaveTitle('登录')
  // The redirect is the encoded form of /pages/chat/index, so the login leads straight back to the
  // chat.
  await page.goto('/login?redirect=%2Fpages%2Fchat%2Findex')
  const login = new LoginPage(page)
  // The same user signs in again. An empty field then means that the draft was dropped at the
  // logout, and not merely kept from someone else.
  await login.requestCode(account.phone)
  await login.enter()
  await expect(answers.last()).toBeVisible()
  await expect(field).toHaveValue('')
})

test('what the master wants to know stands above the field until it is answered', async ({ page }) => {
  const composer = await ChatComposer.open(page)
  const title = composer.part('header.title')
  await composer.write('#askHexagramQuestion')
  await expect(composer.part('ask-input-hint')).toContainText('写下你要问的那件事')
  await expect(title).toHaveText('等待用户输入...')

  // Written while the master waits, these words are taken as the answer to the question and come
  // back in quotes to be confirmed.
  await composer.write('今年换工作好不好')
  await expect(composer.part('liuyao.question-confirm')).toContainText('「今年换工作好不好」')
  await page.reload()
  await expect(composer.part('liuyao.question-confirm')).toContainText('「今年换工作好不好」')
  await page.getByText('就此一事 · 起卦').tap()
  // The hint goes only with the confirmation, and the title changes from waiting for the user to
  // an answer in the making.
  await expect(composer.part('ask-input-hint')).toHaveCount(0)
  await expect(title).toHaveText('正在输入...')
})

test('words outlive a login that ends as they are sent', async ({ page }) => {
  // The second page of the history is asked for while the chat opens, so listening has to start
  // before that.
  const olderMessages = page.waitForResponse(/\/messages\?.*page=2\b/)
  const chat = await ChatComposer.open(page)
  const { account } = chat
  // What the page asks for by itself would end the login before the words do.
  await olderMessages
  await page.waitForLoadState('networkidle')
  // The refusal is in place before the token expires. The other way round, a request in between
  // could renew the token and the login wouldn't end.
  await account.trouble({ name: 'refreshRejected' })
  await account.trouble({ name: 'tokenExpired' })
  await chat.write('最近睡得不好')
  await expect(page).toHaveTitle('登录')
  // The refusal is lifted before the new login, so that the fresh session doesn't fall under it.
  await account.trouble({ name: 'refreshRejected', value: 'off' })
  const login = new LoginPage(page)
  await login.requestCode(account.phone)
  await login.enter()
  await expect(chat.field).toHaveValue('最近睡得不好')
})
