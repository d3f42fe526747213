/*
 * Checks where `Phrases` splits a text, by comparing the text of its spans, and that nothing of
 * the text is lost.
 */
import { render } from '@testing-library/react'
import { expect, test } from 'vitest'
import { Phrases } from './Phrases.tsx'

// A comma before a digit splits nothing, so `1,000` stays whole, while the one after `积分` ends a
// phrase.
test.each([
  { text: '已受理，勿念。', phrases: ['已受理，', '勿念。'] },
  {
    text: '改了性别，原「报告」作废。（改名不受影响。）',
    phrases: ['改了性别，', '原「报告」作废。', '（改名不受影响。）'],
  },
  { text: '好！！再见', phrases: ['好！！', '再见'] },
  { text: '满 1,000 积分,可以兑换', phrases: ['满 1,000 积分,', '可以兑换'] },
  { text: '没有标点', phrases: ['没有标点'] },
  { text: '首月 ¥9.9 · 次月起 ¥39.9/月', phrases: ['首月 ¥9.9 ·', '次月起 ¥39.9/月'] },
])('$text keeps its phrases whole', ({ text, phrases }) => {
  const { container } = render(<Phrases>{text}</Phrases>)
  expect([...container.children].map(phrase => phrase.textContent)).toEqual(phrases)
  // The space after `·` stands between the spans, so only the whole container's text shows that it
  // is kept.
  expect(container.textContent).toBe(text)
})

test('a line break stays one', () => {
  const { container } = render(<Phrases>{'愿你安\n愿你宁。\n\n岑'}</Phrases>)
  expect(container.innerHTML.replaceAll(/<span[^>]*>|<\/span>/g, '')).toBe('愿你安<br>愿你宁。<br><br>岑')
})
