/*
 * Follows a reader from an article into the chat, a guest through articles and shop, and a
 * question from the wheel into its ritual. The first and last start from the home page, while the
 * guest goes straight to the addresses. The ritual test depends on its order: person, node and
 * scene are chosen before the question is sent, and going back must find them again.
 */
import { expect, test } from '@playwright/test'
import { HomePage } from './pages/HomePage.ts'

test('an article is talked about with the master', async ({ page }) => {
  const home = await HomePage.open(page, 'furnished')
  await home.part('growth.item').nth(1).tap()
  await expect(page.getByTestId('daily-growth.article')).toContainText('「给情绪起个名字」')
  await page.getByTestId('daily-growth.chat-cta').tap()
  await expect(page).toHaveURL(/\/chat/)
  await expect(home.text('给情绪起个名字')).toBeVisible()
})

test('a guest reads the app’s own articles, and finds what the shop sells', async ({ page, context }) => {
  await page.goto('/pages/daily-growth/index?id=growth-zhizu')
  await expect(page.getByTestId('daily-growth.article')).toContainText('知足不辱')

  await page.goto('/goods')
  await page.getByTestId('chat.goods.view.chuan').tap()
  await page.getByTestId('chat.goods.go').tap()
  await expect(page.getByText('敬请期待')).toBeVisible()
  await page.getByTestId('chat.goods.view.fu').tap()
  // Listening starts before the tap, since the new page could otherwise open unnoticed.
  const store = context.waitForEvent('page')
  await page.getByTestId('chat.goods.go').tap()
  await expect((await store).getByText('平安符在这里出售')).toBeVisible()
  await expect(page.getByTestId('chat.goods.confirm')).toHaveCount(0)
})

test('a question goes from the wheel to its ritual, about the person that it is for', async ({ page }) => {
  const home = await HomePage.open(page, 'furnished')
  await home.text('问事').tap()
  // Looks only at visible matches, so a hidden element with the same id does not get in the way.
  const part = (id: string) => page.getByTestId(`ask.${id}`).filter({ visible: true })
  await expect(part('wheel.hint')).toBeVisible()
  await part('subject.single').tap()
  await part('picker.row').filter({ hasText: '周砚' }).tap()
  await part('wheel.node.2').tap()
  await expect(part('wheel.hint')).toHaveCount(0)
  await expect(part('subject.single')).toHaveText('朋友周砚')
  await part('scene').tap()
  await expect(part('input')).toHaveValue('TA 的名字说明什么？')
  // Two quick clicks must open one ritual: the check on the dialog below fails if it matches two.
  await part('submit').dblclick()
  // The wheel is lit now, and its nodes have faded: a finger there chooses nothing.
  await page.getByTestId('ask.wheel.node.0').evaluate((node: HTMLElement) => {
    const { x, y, width, height } = node.getBoundingClientRect()
    // `click()` would reach the node even where a finger could not, so it is called only if the
    // node is what lies at its own centre.
    if (node.contains(document.elementFromPoint(x + width / 2, y + height / 2))) node.click()
  })
  const ritual = page.getByRole('dialog').filter({ visible: true })
  await expect(ritual).toContainText('周砚')

  // The same way leads back to it; once it is left, no other begins.
  await page.goBack()
  await expect(part('wheel.node.2')).toHaveAttribute('aria-pressed', 'true')
  await part('submit').tap()
  await expect(ritual).toContainText('周砚')
  const chat = (id: string) => page.getByTestId(id).filter({ visible: true })
  await chat('ceming.exit').tap()
  await chat('chat.liuyao.exit-go').tap()
  await expect(ritual).toHaveCount(0)
  // A second ritual that begins late gives no event to wait for, and a count of 0 passes at the
  // first look. Hence the fixed wait before the question is counted.
  await page.waitForTimeout(3000)
  await expect(page.getByText('TA 的名字说明什么？').filter({ visible: true })).toHaveCount(1)
})
