/*
 * Feeds typed texts to filterTopicText and compares the cleaned text together with the verdict.
 */
import { expect, test } from 'vitest'
import { filterTopicText } from './filterTopicText.ts'

// Seven digits in a row make a number too long, so the six after 房号 pass. Cutting out a link keeps
// the spaces on both its sides, hence the two in 看看  再说.
test.each([
  ['我和张三谈过了', '我和张三谈过了', false],
  ['明天约王总吃饭', '明天约王总吃饭', false],
  ['我们和好了吗', '我们和好了吗', true],
  ['张老师怎么看', '张老师怎么看', true],
  [' 138 0013 8000 ', '138 0013 8000', false],
  ['打一三八—零零零零-零零零零', '打一三八—零零零零-零零零零', false],
  ['房号123456', '房号123456', true],
  ['１３８００１３８０', '１３８００１３８０', true],
  ['看看 https://a.example/x?y=1 再说 @小林_2', '看看  再说', true],
  ['HTTP://a.example', '', false],
  ['  ', '', false],
])('"%s" reads "%s", to be shown: %s', (typed, text, safe) => {
  expect(filterTopicText(typed)).toEqual({ text, safe })
})
