/*
 * Covers the titles of reports by skill and text, and the strict reading of a report's access
 * state.
 */
import { expect, test } from 'vitest'
import { guanxiangReportTitle, parseReportAccess, reportTitleForSkillId } from './reportTypes.ts'

// 'toString' exists on every plain object by inheritance, so its row proves that the title lookup
// takes own keys only.
test.each([
  ['skill.ziwei', undefined, '紫微命书'],
  ['skill.bazi', 'narrative.guanxiang.face', '生辰报告'],
  ['skill.guanxiang', 'narrative.guanxiang.face', '面相报告'],
  ['skill.guanxiang', 'narrative.guanxiang.palm', '手相报告'],
  ['skill.guanxiang', 'narrative.other', '观相报告'],
  ['skill.guanxiang', undefined, '观相报告'],
  ['bazi', undefined, undefined],
  ['toString', undefined, undefined],
])('a report of %s with the text %s is titled %s', (skillId, narrativeId, title) => {
  // The order matters: the table also has a title for skill.guanxiang, which would hide the face
  // and palm titles.
  expect(guanxiangReportTitle(skillId, narrativeId) ?? reportTitleForSkillId(skillId)).toBe(title)
})

test('the access state is read only when it is exactly right', () => {
  const access = { reportType: 'bazi', status: 'unlocking' }
  expect(parseReportAccess({ artifactId: 'a', reportAccess: access })).toEqual(access)
  // One departure from the valid state each: 'ziwei' has a title but is no report type.
  for (const broken of [
    { ...access, extra: 1 },
    { ...access, status: 'pending' },
    { ...access, reportType: 'ziwei' },
    { ...access, reportType: 'Bazi' },
    null,
  ]) {
    expect(parseReportAccess({ reportAccess: broken })).toBeUndefined()
  }
  expect(parseReportAccess([{ reportAccess: access }])).toBeUndefined()
})
