/*
 * Pins how a name is cleaned: forbidden runs become one underscore, leading dots go, an empty rest
 * becomes report.pdf.
 */
import { expect, test } from 'vitest'
import { safePdfFileName } from './reportPdfDownloader.ts'

test.each([
  ['  a/b:c  ', 'a_b_c'],
  ['我的  命书.pdf', '我的 命书.pdf'],
  ['..\\..\\x\u0000y.pdf', '_.._x_y.pdf'],
  ['...', 'report.pdf'],
  ['?*<>|', '_'],
  ['', 'report.pdf'],
  [undefined, 'report.pdf'],
])('%j is saved as %s', (name, saved) => {
  expect(safePdfFileName(name)).toBe(saved)
})
