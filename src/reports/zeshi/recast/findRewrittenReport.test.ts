/*
 * Drives the search for a rewritten report under fake timers, with both API calls spied on. Each
 * test sets what the list call returns, starts the search without awaiting it, moves the clock by
 * hand and then compares the result and the recorded calls.
 */
import { beforeEach, expect, type MockInstance, test, vi } from 'vitest'
import { quietApiClient } from '@/api/apiClient.ts'
import type { ReportArtifact } from '@/api/reportEndpoints.ts'
import type { ReportListItem } from '@/shared/reports/parseReportPage.ts'
import { findRewrittenReport } from './findRewrittenReport.ts'

let list: MockInstance<typeof quietApiClient.listSubjectArtifacts>
let open: MockInstance<typeof quietApiClient.getSkillArtifact>
/**
 * Read afresh at each isAwaited call, so a test can have the reader leave in the middle of a
 * search.
 */
let isLeft: boolean

beforeEach(() => {
  vi.useFakeTimers()
  isLeft = false
  list = vi.spyOn(quietApiClient, 'listSubjectArtifacts')
  open = vi.spyOn(quietApiClient, 'getSkillArtifact').mockImplementation(async artifactId => {
    // "new-2" was written from the cast "new".
    const sourceArtifactId = artifactId.split('-')[0]
    return { artifactId, locked: true, result: { sourceArtifactId } } as unknown as ReportArtifact
  })
  // Vitest runs a function returned from beforeEach as cleanup after the test, which brings the
  // real timers back.
  return () => vi.useRealTimers()
})

const report = (artifactId: string, generatedAt: string, more: Partial<ReportListItem> = {}) =>
  ({ artifactId, generatedAt, skillName: 'skill.zeshi', status: 'active', ...more }) as ReportListItem
const listed = (...items: ReportListItem[]) => ({ items, total: items.length })
const opened = () => open.mock.calls.map(([artifactId]) => artifactId)

const search = () => findRewrittenReport({ subjectId: 's', castArtifactId: 'new', isAwaited: () => !isLeft })

// The first look opens old-2, then old-1, and remembers both; the two new-0 rows drop out by
// status and by skill. The second look fails. The third skips the remembered ones, opens new-2 as
// the newest and stops before new-1.
test('the newest report of the cast is found; those of other casts are opened once', async () => {
  const others = [
    report('old-1', '2026-01-01'),
    report('old-2', '2026-01-02'),
    report('new-0', '2026-01-03', { status: 'superseded' }),
    report('new-0', '2026-01-03', { skillName: 'skill.hepan' }),
  ]
  list.mockResolvedValueOnce(listed(...others))
  list.mockRejectedValueOnce(new Error('offline'))
  list.mockResolvedValueOnce(listed(report('new-1', '2026-01-04'), ...others, report('new-2', '2026-01-05')))
  const found = search()
  // Looks fall at 0, 2000 and 4000 ms, so at 3999 the third is still to come.
  await vi.advanceTimersByTimeAsync(3999)
  expect(opened()).toEqual(['old-2', 'old-1'])
  await vi.advanceTimersByTimeAsync(1)
  expect(await found).toMatchObject({ artifactId: 'new-2', state: { kind: 'locked' } })
  expect(opened()).toEqual(['old-2', 'old-1', 'new-2'])
})

test('after 45 looks the words are given up', async () => {
  list.mockResolvedValue(listed())
  const found = search()
  // The first look has no pause before it: 45 looks need 44 pauses, 88000 ms.
  await vi.advanceTimersByTimeAsync(44 * 2000)
  expect(await found).toBeNull()
  expect(list).toHaveBeenCalledTimes(45)
})

test('nobody looks for a reader who has left', async () => {
  list.mockResolvedValue(listed())
  const found = search()
  await vi.advanceTimersByTimeAsync(2000)
  // The looks at 0 and 2000 ms have run. The one due at 4000 finds the flag set and returns null
  // before it lists anything, hence two calls.
  isLeft = true
  await vi.advanceTimersByTimeAsync(2000)
  expect(await found).toBeNull()
  expect(list).toHaveBeenCalledTimes(2)
})
