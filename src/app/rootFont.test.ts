/*
 * Takes the inline script out of index.html, runs it against a fake `document` and
 * `addEventListener`, and reads the root font size it has set. The path is relative, so the tests
 * must run from the folder that holds index.html.
 */
import { readFileSync } from 'node:fs'
import { expect, test } from 'vitest'

const script = /<script>([\s\S]+?)<\/script>/.exec(readFileSync('index.html', 'utf8'))?.[1] ?? ''

// The first row is 360 × 16 / 375 = 15.36; at 180 that would be 7.68, but 12 is expected.
test.each([
  { clientWidth: 360, clientHeight: 640, fontSize: '15.36px' },
  { clientWidth: 1024, clientHeight: 768, fontSize: '18px' },
  { clientWidth: 300, clientHeight: 500, fontSize: '12.8px' },
  { clientWidth: 180, clientHeight: 320, fontSize: '12px' },
  { clientWidth: 375, clientHeight: 0, fontSize: '16px' },
  { clientWidth: 0, clientHeight: 0, fontSize: '18px' },
])('a window of $clientWidth × $clientHeight has a root font of $fontSize', ({ fontSize, ...size }) => {
  const root = { ...size, style: { fontSize: '' } }
  new Function('document', 'addEventListener', script)({ documentElement: root }, () => {})
  expect(root.style.fontSize).toBe(fontSize)
})

test('a keyboard that lowers a small window leaves the text as it is; a turned phone does not', () => {
  const root = { clientWidth: 360, clientHeight: 640, style: { fontSize: '' } }
  let resize = () => {}
  const page = { documentElement: root, activeElement: { tagName: 'TEXTAREA' } }
  new Function('document', 'addEventListener', script)(page, (_: string, listener: () => void) => {
    resize = listener
  })
  // With 300 as the shorter side, 12.8px is due only once the width changes as well.
  root.clientHeight = 300
  resize()
  expect(root.style.fontSize).toBe('15.36px')
  root.clientWidth = 640
  resize()
  expect(root.style.fontSize).toBe('12.8px')
})
