/*
 * Runs the font loader against a fake `document.fonts` and checks the result for each font, the
 * loading at most once, and how stylesheets are told from font files.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { isStylesheetSource, loadAllFonts, loadedFontSources, loadFontOnce } from './brandFonts.ts'

const loadFace = vi.fn<(font: string) => Promise<object[]>>()

beforeEach(() => {
  // The set lives as long as the module; left filled, it would make the next test skip its loads.
  loadedFontSources.clear()
  document.head.replaceChildren()
  // The test document fetches no stylesheets; this lets them count as loaded.
  Reflect.get(window, 'happyDOM').settings.handleDisabledFileLoadingAsSuccess = true
  Object.defineProperty(document, 'fonts', { configurable: true, value: { load: loadFace } })
})
afterEach(() => Reflect.deleteProperty(document, 'fonts'))

test('each font reports its own outcome, in the order of the list', async () => {
  const offline = new Error('offline')
  loadFace.mockImplementation(async font => {
    if (font.includes('Long Cang')) throw offline
    // An empty list means that no face matched; the loader turns it into the `font not loaded`
    // error.
    return font.includes('Fangsong') ? [] : [{}]
  })
  expect(await loadAllFonts(loadFontOnce)).toEqual([
    { family: 'Ma Shan Zheng', ok: true },
    { family: 'Long Cang', ok: false, error: offline },
    { family: 'LXGW WenKai', ok: true },
    { family: 'Tavik Fangsong', ok: false, error: new Error('font not loaded: Tavik Fangsong') },
  ])
})

test('a second run loads nothing again, not even what failed', async () => {
  loadFace.mockRejectedValue(new Error('offline'))
  await loadAllFonts(loadFontOnce)
  const elements = document.head.childElementCount
  expect(elements).toBe(4)
  // Here `ok` says only that nothing was thrown: the sources are already in the set, so the loader
  // returns before it tries.
  expect((await loadAllFonts(loadFontOnce)).every(result => result.ok)).toBe(true)
  expect(document.head.childElementCount).toBe(elements)
})

test.each([
  ['/fonts/style.css?v=2', true],
  ['/fonts/STYLE.CSS', true],
  ['/fonts/style.css#a', true],
  ['/fonts/style.css.woff2', false],
])('%s is a stylesheet: %s', (url, expected) => {
  expect(isStylesheetSource(url)).toBe(expected)
})
