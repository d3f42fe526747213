/*
 * Checks which addresses count as share links and what query the shared report gets from them.
 */
import { expect, test } from 'vitest'
import { sharePathToSharedReportUrl } from './routes.ts'

// `prophet` isn't taken for `pro`, and a lone `%` must come out encoded.
test.each([
  ['/share/AbC%20d?view=lite', '?t=AbC%20d&view=lite'],
  ['share/abc?from=x&view=pro', '?t=abc&view=pro'],
  ['/share/abc?view=prophet', '?t=abc'],
  ['/share/abc#part', '?t=abc'],
  ['/share/50%', '?t=50%25'],
])('%s opens the shared report with %s', (path, query) => {
  expect(sharePathToSharedReportUrl(path)).toBe(`/pages/shared-report/index${query}`)
})

test.each(['', '/', '/share/', '/abc', '/x/share/abc'])('"%s" is no share link', path => {
  expect(sharePathToSharedReportUrl(path)).toBeNull()
})
