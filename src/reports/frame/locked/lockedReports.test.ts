/*
 * Pins down how loosely typed report data is read: what counts as locked, how a skill becomes a
 * title, when the access fields are accepted and how a date is written. The artifacts are bare
 * objects behind a cast, so that values the type would refuse can be passed too.
 */
import { expect, test } from 'vitest'
import type { ReportArtifact } from '@/api/reportEndpoints.ts'
import { formatReportDate } from './formatReportDate.ts'
import { lockedReportInfo } from './lockedReportInfo.ts'

const artifact = (fields: object) => fields as ReportArtifact

test.each(['true', 1, false, undefined])('a report with `locked` %j can be read', locked => {
  expect(lockedReportInfo(artifact({ artifactId: 'a', locked }))).toBeNull()
})

test.each([
  { skillName: 'skill.guanxiang', title: '观相报告' },
  { skillName: 'skill.bazi', title: '生辰报告' },
  { skillName: 'skill.new', title: '术书' },
  { title: '术书' },
])('a locked report of $skillName is titled $title', ({ skillName, title }) => {
  expect(lockedReportInfo(artifact({ locked: true, skillName }))).toEqual({
    artifactId: '',
    skillName: skillName ?? '',
    title,
  })
})

test('the access of a locked report counts only when it is exactly right', () => {
  // The empty `generatedAt` is there on purpose: the expected result has no such key.
  const report = {
    locked: true,
    artifactId: 'a',
    skillName: 'skill.bazi',
    subjectLabel: '我',
    generatedAt: '',
  }
  const reportAccess = { reportType: 'bazi', status: 'unlocking' }
  const info = { artifactId: 'a', skillName: 'skill.bazi', title: '生辰报告', subjectLabel: '我' }
  expect(lockedReportInfo(artifact({ ...report, reportAccess }))).toEqual({
    ...info,
    reportType: 'bazi',
    accessStatus: 'unlocking',
  })
  // One extra field discards the whole access, while the other facts stay.
  expect(lockedReportInfo(artifact({ ...report, reportAccess: { ...reportAccess, more: 1 } }))).toEqual(info)
})

test('a report is dated by the calendar of the device', () => {
  // Month 5 is June. The time is local but handed over in UTC: five hours behind UTC it reads 6
  // June, 04:30, and must still give the 5th.
  const lateEvening = new Date(2026, 5, 5, 23, 30)
  expect(formatReportDate(lateEvening.toISOString())).toBe('2026.6.5')
  expect([formatReportDate('soon'), formatReportDate()]).toEqual(['', ''])
})
