/*
 * Checks the way of a message from its raw text to the words on screen: splitting into blocks,
 * reading a text that grows, tidying its unfinished end, and cutting words into styled pieces. The
 * tests of growing text feed every prefix in turn, because a line can change its meaning with a
 * single character. Small builders keep the expected blocks short.
 */
import { expect, test } from 'vitest'
import type { MarkdownBlock } from './MarkdownBlock.ts'
import { parseInlineMarkdown } from './parseInlineMarkdown.ts'
import { createMarkdownReader, parseMarkdownBlocks } from './parseMarkdownBlocks.ts'
import { tidyGrowingEnd } from './tidyGrowingEnd.ts'

const paragraph = (text: string): MarkdownBlock => ({ type: 'paragraph', text })
const bullets = (...items: string[]): MarkdownBlock => ({ type: 'list', ordered: false, items })
/**
 * Leaves `start` out when there is none to expect, as for a list that begins with 0.
 */
const numbers = (start: number | undefined, ...items: string[]): MarkdownBlock => ({
  type: 'list',
  ordered: true,
  items,
  ...(start && { start }),
})

// Each case gives the lines of a text and the blocks they must become. Several hold lines that
// look like the beginning of another block but have to stay text.
test.each<{ name: string; lines: string[]; blocks: MarkdownBlock[] }>([
  { name: 'nothing', lines: [''], blocks: [paragraph('')] },
  { name: 'blank lines', lines: [' ', ''], blocks: [paragraph(' \n')] },
  { name: 'open code', lines: ['```', 'x', '- y'], blocks: [{ type: 'code', text: 'x\n- y' }] },
  {
    name: 'code with its language, then text',
    lines: ['```note', ' x = 1', '```', 'a'],
    blocks: [{ type: 'code', lang: 'note', text: ' x = 1' }, paragraph('a')],
  },
  { name: 'backticks with more behind them', lines: ['``` a b', 'c'], blocks: [paragraph('``` a b\nc')] },
  {
    name: 'headings and what only looks like one',
    lines: ['## 题 ##', '#题', '####### x'],
    blocks: [{ type: 'heading', level: 2, text: '题 ##' }, paragraph('#题\n####### x')],
  },
  { name: 'hyphens right below text', lines: ['a', '---'], blocks: [paragraph('a\n---')] },
  { name: 'a rule', lines: ['a', '', '---'], blocks: [paragraph('a'), { type: 'rule' }] },
  {
    name: 'lists of both kinds',
    lines: ['3. a', '4) b', '- top', '  - nested'],
    blocks: [numbers(3, 'a', 'b'), bullets('top', 'nested')],
  },
  { name: 'a list from 0', lines: ['0. x'], blocks: [numbers(undefined, 'x')] },
  { name: 'a quote in a quote', lines: ['> a', '> > b'], blocks: [{ type: 'quote', text: 'a\n> b' }] },
  {
    name: 'a table right below text',
    lines: ['前', '| a | b |', '|---|:---:|', '| 1 | 2 | 3 |', '后'],
    blocks: [
      paragraph('前'),
      { type: 'table', headers: ['a', 'b'], rows: [['1', '2', '3']] },
      paragraph('后'),
    ],
  },
  {
    name: 'bars without a proper line below',
    lines: ['a | b', '| --- | :-: |'],
    blocks: [paragraph('a | b\n| --- | :-: |')],
  },
])('blocks: $name', ({ lines, blocks }) => {
  expect(parseMarkdownBlocks(lines.join('\n'))).toEqual(blocks)
  // Only the number of blocks is compared here: a text of blank lines comes back as it stands,
  // with its `\r\n`, and so wouldn't equal the expected `\n`.
  expect(parseMarkdownBlocks(lines.join('\r\n'))).toHaveLength(blocks.length)
})

/**
 * Full of lines that are read differently as they grow. The last item, for one, belongs to the
 * paragraph above while only its `-` is there, and begins a list once the space follows. The `\r`
 * before a line break makes one prefix end between the two halves of `\r\n`.
 */
const GROWING_TEXT = [
  '先看**卦象**。',
  'a | b',
  '---|---',
  '1 | 2',
  '不是表',
  'a | b',
  '---|---吗',
  '1. 收尾',
  '2. 吃饭\r',
  '',
  '3. 定日子',
  '> 鸿渐于干',
  '',
  '```note',
  '',
  'x | y',
  '```',
  '#',
  '# 题',
  '',
  '',
  '-',
  '- 最后',
  '---',
].join('\n')

test('a text that arrives letter by letter reads like the whole one', () => {
  const read = createMarkdownReader()
  for (let length = 0; length <= GROWING_TEXT.length; length++) {
    const text = GROWING_TEXT.slice(0, length)
    // A fresh reader that sees only this prefix is the measure for the one that has kept blocks
    // from earlier prefixes.
    expect(read(text)).toEqual(parseMarkdownBlocks(text))
  }
  // This text doesn't begin with the last one, so nothing kept from before may show up.
  expect(read('别的')).toEqual([paragraph('别的')])
})

test('finished blocks stay the same objects while the text grows', () => {
  const read = createMarkdownReader()
  const [first, second] = read('一\n\n- 二\n- 三\n\n四')
  const grown = read('一\n\n- 二\n- 三\n\n四五\n\n六')
  expect(grown[0]).toBe(first)
  expect(grown[1]).toEqual(second)
  const again = read('一\n\n- 二\n- 三\n\n四五\n\n六七')
  expect(again[1]).toBe(grown[1])
})

test('marks are never seen while the text is typed', () => {
  const text = [
    '## 先看',
    '可以动，**别急**，*慢*`慢`~~来~~。',
    '1. 读[《渐》](https://a.b/c)',
    '- **收尾**',
    '',
    '| 宜 | 忌 |',
    '|---|---|',
    '| 问 | 争 |',
    '> 无咎',
    '---',
  ].join('\n')
  // Starts with the empty text and stops at every character, as a reader would see it arrive.
  for (let length = 0; length <= text.length; length++) {
    const words = tidyGrowingEnd(parseMarkdownBlocks(text.slice(0, length))).flatMap(block => {
      if (block.type === 'table') return [...block.headers, ...block.rows.flat()]
      if (block.type === 'list') return block.items
      return 'text' in block ? block.text : []
    })
    // Takes the words of the tokens, not the addresses of links, since only the words are shown.
    const shown = words.flatMap(parseInlineMarkdown).map(token => token.text)
    // Digits are refused as well: the only one in the text is the number of a list item, which
    // must not appear as words before the list is recognised.
    expect(shown.join(' ')).not.toMatch(/[#*`~|>-]|\]\(|\d/)
  }
  // The open `**` is closed for now, so that the word is bold from its first character.
  expect(tidyGrowingEnd([paragraph('可以动，**别')])).toEqual([paragraph('可以动，**别**')])
  // A bar at the beginning is held back only while the next line could still be the one below
  // table headers. These words rule that out.
  const noTable = [paragraph('|x| 是绝对值\n不论正负')]
  expect(tidyGrowingEnd(noTable)).toEqual(noTable)
})

// Tokens are written as type and words, with the address behind a link. In `***a***` the bold pair
// begins at the second star, which leaves one plain star on either side.
test.each([
  { text: '**a** 与 *b*', tokens: ['strong a', 'text  与 ', 'em b'] },
  { text: '***a***', tokens: ['text *', 'strong a', 'text *'] },
  { text: 'snake_case_name', tokens: ['text snake', 'em case', 'text name'] },
  { text: '`**x**` ~~y~~ __z__', tokens: ['code **x**', 'text  ', 'delete y', 'text  ', 'strong z'] },
  { text: '**a\nb** <b>', tokens: ['text **a\nb** <b>'] },
  { text: '看[**书**](u "名")', tokens: ['text 看', 'link **书** → u'] },
  { text: '[](u)![图](v)', tokens: ['link u → u', 'link 图 → v'] },
  { text: '[x]((u))', tokens: ['link x → (u', 'text )'] },
])('inline: $text', ({ text, tokens }) => {
  const shown = parseInlineMarkdown(text).map(token =>
    token.type === 'link' ? `link ${token.text} → ${token.href}` : `${token.type} ${token.text}`,
  )
  expect(shown).toEqual(tokens)
})
