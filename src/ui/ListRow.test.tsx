/*
 * Checks which text a row shows on its right side, and in which tone. The table covers a value, a
 * blank one, an emphasised row and a value toned apart from its row.
 */
import { cleanup, render, screen } from '@testing-library/react'
import { afterEach, expect, test } from 'vitest'
import { ListRow } from './ListRow.tsx'

// Takes the rendered row out of the document, so that `getByText` finds only the current test's.
afterEach(cleanup)

// In the second case the placeholder stays faint although the row is emphasised.
test.each([
  { name: 'a value', props: { value: '阿岑' }, shown: '阿岑', color: 'text-ink-faint' },
  {
    name: 'a blank value',
    props: { value: '  ', emphasis: 'cinnabar' },
    shown: '未填写',
    color: 'text-ink-faint',
  },
  {
    name: 'an emphasised row',
    props: { value: '阿岑', emphasis: 'cinnabar' },
    shown: '阿岑',
    color: 'text-cinnabar',
  },
  {
    name: 'a quiet value in an emphasised row',
    props: { value: '阿岑', emphasis: 'cinnabar', valueTone: 'default' },
    shown: '阿岑',
    color: 'text-ink-faint',
  },
] as const)('$name reads $shown in $color', ({ props, shown, color }) => {
  render(<ListRow label="称呼" placeholder="未填写" {...props} />)
  expect(screen.getByText(shown).className).toContain(color)
})

test('a trailing element takes the place of the value', () => {
  render(<ListRow label="订阅" value="有效" trailing={<b>pro</b>} />)
  expect(screen.queryByText('有效')).toBeNull()
  expect(screen.getByText('pro')).toBeTruthy()
})
