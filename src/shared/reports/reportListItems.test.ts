/*
 * Checks sorting, removal of repeats and the choice of skills on a single list of four entries.
 */
import { expect, test } from 'vitest'
import { buildReportListItems } from './reportListItems.ts'

test('lists each report once, the newest first, and only those with a page', () => {
  const entry = (artifactId: string, generatedAt: string, skillName = 'skill.guanxiang') => ({
    artifactId,
    generatedAt,
    skillName,
    title: generatedAt,
    status: artifactId === 'b' ? 'superseded' : 'active',
    locked: false,
  })
  // 10:00+08:00 is 02:00Z, seven hours before b. The second a is older and drops out; c is the
  // newest, but its skill has no report type.
  const rows = buildReportListItems([
    entry('a', '2026-01-01T10:00:00+08:00'),
    // The later moment, although its text sorts first.
    entry('b', '2026-01-01T09:00:00Z'),
    entry('a', '2025-01-01T10:00:00Z'),
    entry('c', '2026-02-01T10:00:00Z', 'skill.ziwei'),
  ])
  expect(rows).toMatchObject([
    { artifactId: 'b', isDiscarded: true, reportType: 'guanxiang', locked: false },
    { artifactId: 'a', title: '2026-01-01T10:00:00+08:00', isDiscarded: false },
  ])
})
