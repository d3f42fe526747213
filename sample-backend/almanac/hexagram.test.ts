// @vitest-environment node
import { expect, test } from 'vitest'
import { hexagram, type LineValue } from './hexagram.ts'
import { HEXAGRAM_TEXTS } from './hexagramTexts.ts'

test('every cast of six lines has a name of its own', () => {
  const names = Array.from({ length: 64 }, (_, cast) => {
    // Reads the number's bits from the lowest up, bottom line first: cast 5 becomes 1, 0, 1, 0, 0,
    // 0. Counting to 63 thus covers every combination once.
    const lines = Array.from({ length: 6 }, (_, place) => ((cast >> place) & 1) as LineValue)
    return hexagram(lines, 1, 1).name
  })
  expect(new Set(names).size).toBe(64)
  expect(names).not.toContain('')
  expect(Object.keys(HEXAGRAM_TEXTS)).toHaveLength(64)
})

test('风山渐 belongs to the mountain palace', () => {
  const { name, yao, shi, ying, dong } = hexagram([0, 0, 1, 0, 1, 1], 3, 2)
  expect(name).toBe('风山渐')
  expect(yao.map(line => line.qin).join(' ')).toBe('兄弟 父母 子孙 兄弟 父母 官鬼')
  expect([shi, ying, dong]).toEqual([3, 6, 1])
})
