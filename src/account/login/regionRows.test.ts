/*
 * Checks the region search and the split into popular and other regions against the full list.
 */
import { expect, test } from 'vitest'
import {
  allRegionBindings,
  regionRowsFromBindings,
  searchRegions,
  splitPopularRegions,
} from './regionRows.ts'

const rows = regionRowsFromBindings(allRegionBindings)

// "+85" matches calling codes by their beginning, "gb" a region code in either case; spaces around
// a name don't count.
test.each([
  ['+85', ['朝鲜', '柬埔寨', '老挝', '中国澳门特别行政区', '中国香港特别行政区']],
  ['86', ['中国']],
  [' 中国 ', ['中国', '中国澳门特别行政区', '中国香港特别行政区']],
  ['gb', ['英国']],
])('a search for %j finds %j', (query, names) => {
  expect(searchRegions(rows, query).map(({ nameZh }) => nameZh)).toEqual(names)
})

test('popular regions come first, once, and no others are lost', () => {
  const { popular, rest } = splitPopularRegions(rows, ['HK', 'XX', 'CN', 'HK'])
  expect(popular.map(({ iso }) => iso)).toEqual(['HK', 'CN'])
  expect(rest).toHaveLength(rows.length - 2)
})
