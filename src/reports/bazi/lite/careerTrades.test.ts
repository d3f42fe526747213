/*
 * Checks how trades are read out of free sentences, and when listed ones are used instead. Each
 * group found is written as one string, elements before the colon and words after it, so cuts,
 * dropped repeats and the limit of five can be read off directly.
 */
import { expect, test } from 'vitest'
import { parseCareerTrades, tradePairings } from './careerTrades.ts'

test.each([
  {
    name: 'groups follow one another, in brackets of either width',
    text: '事业宜近金水（金融、科技/数据）、土(地产)，忌火（餐饮）。',
    trades: ['金水: 金融 科技 数据', '土: 地产'],
  },
  {
    name: 'a long word is cut, a repeated one dropped, and the sixth is too many',
    text: '近火之业(传媒，教育培训机构,传媒, 餐饮/影视／照明、烘焙)',
    trades: ['火: 传媒 教育培训 餐饮 影视 照明'],
  },
  { name: 'a group without words gives nothing', text: '近木（、）与近木的事', trades: [] },
  {
    name: 'the same advice twice stays twice',
    text: '近木（木器）。近木（木器）',
    trades: ['木: 木器', '木: 木器'],
  },
])('$name', ({ text, trades }) => {
  // The first paragraph holds no advice and must add nothing.
  const found = parseCareerTrades(['先看大势。', text])
  expect(found.map(({ elements, words }) => `${elements.join('')}: ${words.join(' ')}`)).toEqual(trades)
})

test('trades that the reading lists come before those of its sentences', () => {
  const paras = ['宜近土（地产）']
  const listed = { elements: [' 金 ', ''], words: [' 金融'] }
  const wordless = { elements: ['金'], words: [' '] }
  expect(tradePairings({ paras, yiye: [listed, wordless] })).toEqual([{ elements: ['金'], words: ['金融'] }])
  // A list whose only entry has blank words counts as no list, so the sentence is read.
  expect(tradePairings({ paras, yiye: [wordless] })).toEqual([{ elements: ['土'], words: ['地产'] }])
})
