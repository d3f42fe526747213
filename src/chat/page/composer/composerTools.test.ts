/*
 * Pins down the order and filtering of the panel's items and the arithmetic of its pages, with
 * plain values and no rendering.
 */
import { expect, test } from 'vitest'
import { composerSkillItems } from './composerItems.ts'
import { chunkPages, clampPageIndex } from './toolPages.ts'

test('the panel offers the enabled skills in its own order', () => {
  const ids = (enabled: string[] | null, allowImage: boolean) =>
    composerSkillItems(enabled, allowImage).map(item => item.id)
  expect(ids(['skill.hepan', 'skill.bazi'], false)).toEqual(['bazi', 'hepan'])
  // An empty list enables no skill, unlike the null below, which stands for no restriction.
  expect(ids([], true)).toEqual(['image'])
  expect(ids(null, true)).toEqual(['image', 'bazi', 'liuyao', 'ceming', 'hepan', 'zeshi'])
})

test('the tools are spread over pages', () => {
  expect(chunkPages([1, 2, 3], 2)).toEqual([[1, 2], [3]])
  // In turn: a fraction is cut off, an index past the end falls to the last page, no pages give 0,
  // and a negative index rises to 0.
  expect([clampPageIndex(2.7, 5), clampPageIndex(9, 3), clampPageIndex(0, 0), clampPageIndex(-1, 3)]).toEqual(
    [2, 2, 0, 0],
  )
})
