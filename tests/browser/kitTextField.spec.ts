/*
 * Types into the playground's text fields both directly and through a simulated input method, and
 * checks what the field, the page's text and the sent list then hold. openComposer focuses the
 * composer before it attaches InputMethod; compose leaves a text unfinished and choose settles it.
 * The rules under test are that a running composition is left alone, and that sending, limits and
 * filters apply once it is over.
 */
import { expect, type Page, test } from '@playwright/test'
import { InputMethod } from './pages/InputMethod.ts'

async function openComposer(page: Page) {
  await page.goto('/playground/index.html#TextFields')
  const composer = page.getByTestId('fields.composer')
  await composer.focus()
  return { composer, ime: await InputMethod.on(page) }
}

test('Enter belongs to the input method until it is done, then it sends', async ({ page }) => {
  const { composer, ime } = await openComposer(page)
  const sent = page.getByTestId('fields.sent').getByRole('listitem')

  await ime.compose('ni hao')
  // This Enter still belongs to the composition, so nothing may be sent.
  await page.keyboard.press('Enter')
  await expect(sent).toHaveCount(0)
  await composer.fill('')

  await ime.compose('ni hao')
  await ime.choose('你好')
  // A pause between the choice and the next key, so that the key isn't counted as part of the
  // composition that has just ended.
  await page.waitForTimeout(80)
  // With Shift, Enter breaks the line, hence the \n in the message; the plain Enter below sends it
  // and empties the field.
  await page.keyboard.press('Shift+Enter')
  await page.keyboard.insertText('老师')
  await page.keyboard.press('Enter')
  await expect(sent).toHaveText(['你好\n老师'])
  await expect(composer).toHaveValue('')

  await page.keyboard.insertText('再问一句')
  await page.keyboard.press('Enter')
  await expect(sent).toHaveText(['你好\n老师', '再问一句'])
})

test('a text cleared while the input method composes stays cleared', async ({ page }) => {
  const { composer, ime } = await openComposer(page)
  const clear = page.getByTestId('fields.clear')
  const text = page.getByTestId('fields.text')

  await ime.compose('zai jian')
  await expect(text).toHaveText('zai jian')
  // A programmatic click leaves the focus, and with it the composition, in the field.
  await clear.dispatchEvent('click')
  await expect(composer).toHaveValue('')
  await expect(text).toHaveText('')

  // A new composition must begin from nothing: if the cleared one were still held anywhere, its
  // letters would come back before 新.
  await ime.compose('x')
  await ime.choose('新')
  await expect(text).toHaveText('新')
  await page.waitForTimeout(80)
  await page.keyboard.press('Enter')
  await expect(page.getByTestId('fields.sent')).toHaveText('新')
})

test('the limit counts an emoji once and leaves a running composition alone', async ({ page }) => {
  const { composer, ime } = await openComposer(page)
  // Each of these emoji is two units long in a JavaScript string, so 19 of them have a length of
  // 38 but count as 19.
  await page.keyboard.insertText('🀄'.repeat(19))
  await ime.compose('hong zhong')
  // 19 and the ten characters being composed make 29, and they may stand until a choice is made.
  // Then the limit of 20 leaves room for 中 and drops 发.
  await expect(composer).toHaveValue(`${'🀄'.repeat(19)}hong zhong`)
  await ime.choose('中发')
  await expect(composer).toHaveValue(`${'🀄'.repeat(19)}中`)
})

test('the field grows with its text up to its limit, also with a text from the page', async ({ page }) => {
  const { composer } = await openComposer(page)
  const height = async () => (await composer.boundingBox())?.height ?? 0
  const oneLine = await height()
  for (const line of ['一', '二', '三']) {
    await page.keyboard.insertText(line)
    await page.keyboard.press('Shift+Enter')
  }
  // Three texts with a break after each make four lines, the last one empty.
  expect(await height()).toBeCloseTo(oneLine * 4, 0)
  for (let line = 0; line < 5; line++) await page.keyboard.press('Shift+Enter')
  // Nine lines by now, but the height stops at 120.
  expect(await height()).toBe(120)

  await page.getByTestId('fields.prefill').tap()
  await expect(composer).toHaveValue('引用的一句话')
  // The page has replaced the text without a key being pressed, and the field must shrink again
  // all the same.
  expect(await height()).toBe(oneLine)
})

test('a single line takes Chinese names and keeps what its page refuses out', async ({ page }) => {
  const { ime } = await openComposer(page)
  const digits = page.getByTestId('fields.digits')
  await digits.focus()
  await page.keyboard.type('13a8')
  await expect(digits).toHaveValue('138')
  // Puts the caret between 3 and 8. The refused x must not move it, so the 0 lands there and gives
  // 1308, not 1380.
  await digits.press('ArrowLeft')
  await page.keyboard.type('x0')
  await expect(digits).toHaveValue('1308')

  await page.getByTestId('fields.name').focus()
  await ime.compose('qu liu')
  await ime.choose('去留')
  await expect(page.getByTestId('fields.name')).toHaveValue('去留')
})
