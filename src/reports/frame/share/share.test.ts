/*
 * Checks the helpers behind sharing: the link cache, the PDF download, the lite mark on links and
 * the shortening of cover texts. Mocks stand in for the server, the downloader and the notifier,
 * so that calls can be counted and failures set off at will.
 */
import { expect, test, vi } from 'vitest'
import { capCoverText } from '@/reports/kit/capCoverText.ts'
import { createShareLinks, type ReportShareLink } from './createShareLinks.ts'
import { downloadReportPdf } from './downloadReportPdf.ts'
import { withLiteView } from './reportShareMessage.ts'

const linkTo = (id: string): ReportShareLink => ({ token: id, shareUrl: `https://x/${id}` })

test('each report has one link of its own, however often and early it is asked for', async () => {
  const create = vi.fn(async (id: string) => linkTo(id))
  const links = createShareLinks(create)
  // The second `get` comes before the first has settled, so it must join the pending request
  // instead of starting its own.
  expect(await Promise.all([links.get('a'), links.get('a')])).toEqual([linkTo('a'), linkTo('a')])
  expect(create).toHaveBeenCalledOnce()
  expect([links.held('a'), links.held('b')]).toEqual([linkTo('a'), null])
  // The empty id gives null without a request.
  expect([await links.get('b'), await links.get('')]).toEqual([linkTo('b'), null])
})

test('a link that could not be made is asked for again', async () => {
  // The first call rejects and the second yields a link without `shareUrl`, which counts as a
  // failure too. Only the third reaches the plain implementation.
  const create = vi.fn(async (id: string) => linkTo(id)).mockRejectedValueOnce(new Error('offline'))
  create.mockResolvedValueOnce({ token: 'a' } as ReportShareLink)
  const links = createShareLinks(create)
  expect([await links.get('a'), await links.get('a'), await links.get('a')]).toEqual([
    null,
    null,
    linkTo('a'),
  ])
})

test('a failed PDF is told once, gives its place back and ends the sign of work', async () => {
  const failure = new Error('offline')
  const notifier = { toast: vi.fn(), loading: vi.fn(), hideLoading: vi.fn() }
  const downloader = { open: vi.fn(), reserve: () => 'slot', cancel: vi.fn() }
  const api = { getSkillArtifactPdfDownload: () => Promise.reject(failure) }
  // The very same error must come out, not a wrapped one.
  await expect(downloadReportPdf('a', { api, downloader, notifier })).rejects.toBe(failure)
  expect(notifier.toast).toHaveBeenCalledExactlyOnceWith('PDF下载失败,请稍后再试')
  expect(downloader.cancel).toHaveBeenCalledWith('slot')
  expect(notifier.hideLoading).toHaveBeenCalledOnce()
})

test.each([
  ['https://x/a', 'lite', 'https://x/a?view=lite'],
  ['https://x/a?b=1', 'lite', 'https://x/a?b=1&view=lite'],
  ['https://x/a', 'pro', 'https://x/a'],
  ['', 'lite', ''],
] as const)('%j in the %s view is shared as %j', (url, view, shared) => {
  expect(withLiteView(url, view)).toBe(shared)
})

// The first sign takes two UTF-16 units but counts as one character, so the first text is exactly
// 16 long and stays whole. With 17 characters, 15 remain and the ellipsis is the sixteenth. A
// limit of 1 still keeps one character before the ellipsis.
test.each([
  ['𠮷二三四五六七八九十一二三四五六', 16, '𠮷二三四五六七八九十一二三四五六'],
  ['𠮷二三四五六七八九十一二三四五六七', 16, '𠮷二三四五六七八九十一二三四五…'],
  [' 天火同人 ', 1, '天…'],
  ['天火同人', 0, ''],
  [undefined, 8, ''],
])('%j within %i characters reads %j', (text, limit, capped) => {
  expect(capCoverText(text, limit)).toBe(capped)
})
