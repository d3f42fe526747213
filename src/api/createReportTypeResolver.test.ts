/*
 * Runs the resolver against a scripted `fetchArtifact` to show which answers are kept and which
 * are asked for again.
 */
import { expect, test, vi } from 'vitest'
import { createReportTypeResolver } from './createReportTypeResolver.ts'

test('a report type is asked for until it is known, then remembered', async () => {
  const fetchArtifact = vi
    .fn<(id: string) => Promise<unknown>>()
    .mockRejectedValueOnce(new Error('offline'))
    .mockResolvedValueOnce({ reportAccess: { reportType: 'tarot', status: 'locked' } })
    .mockResolvedValue({ reportAccess: { reportType: 'hepan', status: 'locked' } })
  const resolve = createReportTypeResolver(fetchArtifact)
  const answers = []
  // The first call fails, the second brings a type that isn't accepted, the third brings 'hepan',
  // and the fourth is served from memory.
  for (let i = 0; i < 4; i++) answers.push(await resolve('a'))
  expect(answers).toEqual([null, null, 'hepan', 'hepan'])
  expect(await resolve('')).toBeNull()
  expect(fetchArtifact).toHaveBeenCalledTimes(3)
})
