/*
 * Checks the cover texts, first with neither name nor pattern, then with both.
 */
import { expect, test } from 'vitest'
import { sampleMingshuReport as sample } from '../sample/sampleMingshuReport.ts'
import { mingshuCoverModel } from './mingshuCoverModel.ts'

test('a cover names the person, the day master and the pattern, as far as there are any', () => {
  expect(mingshuCoverModel(sample)).toEqual({
    kind: 'mingshu',
    title: '栖岩生辰报告',
    dayMaster: '丙火 · 身强',
  })
  const report = { ...sample.report, pattern: { name: ' 正官格 ' } }
  // The suffix counts towards the limit: 9 characters of name, 3 of separator and 4 of 乾造(… make
  // 16.
  expect(mingshuCoverModel({ ...sample, report, subjectLabel: '一二三四五六七八九' }, '别名')).toMatchObject({
    name: '一二三四五六七八九 · 乾造(…',
    pattern: '正官格',
  })
})
