/*
 * Pins down how message text is cleaned for display and copying, and how long texts take to
 * appear. Block marks, inline marks and invisible characters each have their own table or test,
 * because they are handled by separate functions. The pacing test picks lengths on both sides of
 * the limits.
 */
import { expect, test } from 'vitest'
import { markdownToPlainText, stripInlineMarkdown } from './markdownToPlainText.ts'
import { cannedTypingMs, revealPauseMs } from './readingPace.ts'
import { normalizeVisibleText } from './visibleText.ts'

test.each([
  { name: 'code stays as written, without its fences', text: '```ts\n- **a**  \n\n```', plain: '- **a**' },
  { name: 'a table row is its cells', text: '| a | **b** | |\n|---|:---:|---|', plain: 'a  b' },
  { name: 'a line with one bar is no table', text: 'a |', plain: 'a |' },
  { name: 'a quoted bullet loses both marks', text: '> - 先静心', plain: '先静心' },
  { name: 'a heading with a numbered step', text: '### 1. 起卦', plain: '起卦' },
  { name: 'a dash right before text is text', text: '-a', plain: '-a' },
  { name: 'a task mark needs a bullet', text: '1. [x] 摇卦', plain: '[x] 摇卦' },
  { name: 'empty lines shrink to one', text: '\na\r\n\r\n\r\n\r\nb\n---\n', plain: 'a\n\nb' },
])('markdownToPlainText: $name', ({ text, plain }) => {
  expect(markdownToPlainText(text)).toBe(plain)
})

// The inputs mix what must go with what must stay: a lone < or > between numbers survives while
// tags vanish, and an escaped bracket doesn't end the link's address.
test.each([
  ['![卦象](a.png) 与 [解读](https://a.b/c\\)d)', '卦象 与 解读'],
  ['**粗** __粗__ ~~删~~ *斜* _斜_ `码`', '粗 粗 删 斜 斜 码'],
  ['<https://a.b> <b>好</b> 3 < 5 > 2', 'https://a.b 好 3 < 5 > 2'],
  ['2\\*3   =\t\t6', '2*3 = 6'],
])('stripInlineMarkdown: %s', (text, plain) => {
  expect(stripInlineMarkdown(text)).toBe(plain)
})

test('a text of ruled lines and zero-width characters shows nothing', () => {
  expect(normalizeVisibleText('\u200B\n ---- \n\uFEFF')).toBe('')
  // The ruled line goes together with its line break, so no empty line is left between the two
  // words.
  expect(normalizeVisibleText('甲\n---\n乙\u200D')).toBe('甲\n乙')
})

test('pauses follow the length of the text within limits', () => {
  // 5 × 85 = 425 is raised to 700, 20 × 85 = 1700 stands, and 100 × 85 = 8500 is cut to 4200. Zero
  // skips the lower limit.
  expect([0, 5, 20, 100].map(revealPauseMs)).toEqual([0, 700, 1700, 4200])
  // 3 × 90 = 270 is raised to 1000, 50 × 90 = 4500 stands, and 90,000 is cut to 20,000.
  expect([3, 50, 1000].map(cannedTypingMs)).toEqual([1000, 4500, 20_000])
})
