/*
 * Pins how messages, pictures, articles and report cards become quotes, and how a quote fares in
 * the wire format and the preview line. A builder answers null when nothing quotable is left, so
 * several tests pair a good input with one that must yield null. The two tables at the end feed
 * hand-written quotes straight to the parser and the preview.
 */
import { expect, test } from 'vitest'
import { articleQuote, imageQuote, messageQuote, reportQuote, reportQuoteFromCard } from './buildQuote.ts'
import { quotePreview } from './quotePreview.ts'
import { asUlid, normalizeQuote, parseMessageQuote } from './quoteWire.ts'

test('a message is quoted in plain words, cut between characters', () => {
  const quote = (text: string) => messageQuote({ id: 'm', role: 'avatar', text })
  expect(quote('**先看**\n\n- 卦象')?.text).toBe('先看 卦象')
  // A zero-width space and a horizontal rule leave no words once the markup is gone.
  expect(quote('\u200B\n---')).toBeNull()
  // Each moon takes two UTF-16 units, so the limit of 4000 counts whole characters; a cut at 4000
  // units would keep only 2000 moons.
  expect(quote('🌙'.repeat(5000))?.text).toBe('🌙'.repeat(4000))
  expect(messageQuote({ id: 'm', role: 'system', text: '已打断' })).toBeNull()
})

test('pictures are quoted by what the server knows of them', () => {
  const images = [{ localPath: 'a' }, { fileId: 'f1', mimeType: 'image/png' }, { fileId: 'f2' }]
  const quote = imageQuote({ sourceMessageId: 'm', role: 'user', images })
  // The picture with only a local path adds no id, and the type comes from the one entry that has
  // it.
  expect(quote?.image).toEqual({ fileIds: ['f1', 'f2'], mimeType: 'image/png' })
  expect(imageQuote({ sourceMessageId: 'm', role: 'user', images: images.slice(0, 1) })).toBeNull()
})

test('an article is quoted in one line, and only whole', () => {
  const article = { id: ' a ', title: ' 静 ', body: '第一段\n\n  第二段 ' }
  expect(articleQuote(article)).toMatchObject({ text: '第一段 第二段', article: { id: 'a', title: '静' } })
  expect(articleQuote({ ...article, body: '\n' })).toBeNull()
})

test('a birth report known by its own id gets the artifact id of the server', () => {
  const card = { id: 'c', kind: 'bazi', payload: { reportOpenKey: { reportId: 'r1', locked: true } } }
  const quote = reportQuoteFromCard(card, 'm')
  expect(quote).toMatchObject({ report: { type: 'skill.bazi', name: '生辰报告' }, reportLocked: true })
  // Twenty-six characters of lowercase base 32, which leaves out i, l, o and u.
  expect(quote?.report?.id).toMatch(/^[0-9a-hjkmnp-tv-z]{26}$/)
  // An id handed in directly stays 'r1'; only the card's own report id is converted here.
  expect(
    reportQuote({ sourceMessageId: 'm', skillId: 'skill.bazi', reportId: 'r1', name: '报告' })?.report?.id,
  ).toBe('r1')
})

test('a quote comes back from the history as it was sent', () => {
  const quote = messageQuote({ id: 'm', role: 'user', text: '旧话' })
  expect(parseMessageQuote({ quote: quote && normalizeQuote(quote) })).toEqual({
    kind: 'message',
    authorRole: 'user',
    text: '旧话',
  })
  expect(asUlid('01hv3c5s8m0000000000000000')).toBeDefined()
  expect(asUlid('run-1:0')).toBeUndefined()
})

test.each([
  { kind: 'message', text: ' ' },
  { kind: 'report', report: { type: 'skill.bazi', id: '', name: '报告' } },
  { kind: 'image', image: { fileIds: ['', 7] } },
  { kind: 'article', text: '正文', article: { id: 'a' } },
  { kind: 'voice', text: '话' },
])('a broken quote is no quote: %j', quote => {
  // The role is filled in for each row, so its absence can't be the reason for the null.
  expect(parseMessageQuote({ quote: { authorRole: 'user', ...quote } })).toBeNull()
})

test.each([
  [
    {
      kind: 'report',
      authorRole: 'assistant',
      report: { type: 't', id: 'r', name: '生辰报告' },
      reportLocked: true,
    },
    '老师：生辰报告（未解锁）',
  ],
  [{ kind: 'image', authorRole: 'user', image: { fileIds: ['a', 'b'] } }, '我：[图片 ×2]'],
  [
    { kind: 'article', authorRole: 'assistant', text: '…', article: { id: 'a', title: '静' } },
    '每日成长：静',
  ],
] as const)('%j reads %s', (quote, line) => {
  // The speaker part brings its own separator, as the two strings are joined with nothing between.
  const { who, body } = quotePreview(quote)
  expect(who + body).toBe(line)
})
