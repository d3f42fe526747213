/*
 * Measures whether labels stay readable when the text is enlarged to 130%. signIn prepares an
 * account and makes later page loads use the larger text; unreadableTexts then runs inside the
 * page and returns the texts at fault, so an empty list is a pass. A page has to show its expected
 * content before it is measured, since one that is still empty has no faults to find.
 */
import { expect, type Page, test } from '@playwright/test'
import { Onboarding } from './pages/Onboarding.ts'
import { SampleAccount } from './pages/SampleAccount.ts'

/** Signs in on a phone that is set to larger text. */
async function signIn(page: Page, seed: 'new' | 'furnished') {
  const account = new SampleAccount(`136${String(Math.random()).slice(2, 10)}`)
  await account.reset(seed)
  await account.signIn(page)
  // Applies to documents loaded from now on, not to the one already open, so a test has to go to a
  // page after signing in.
  await page.addInitScript(() =>
    addEventListener('DOMContentLoaded', () =>
      document.documentElement.style.setProperty('text-size-adjust', '130%'),
    ),
  )
  return account
}

/** The texts that leave their card or the screen, are cut off there, or lie on another. */
const unreadableTexts = (page: Page) =>
  page.evaluate(() => {
    // Several pages may be kept in the document; the last one is measured, or the whole body if
    // none is marked.
    const root = [...document.querySelectorAll('[data-page-key]')].at(-1) ?? document.body
    const texts = document.createTreeWalker(root, NodeFilter.SHOW_TEXT)
    const lines: { text: string; box: DOMRect }[] = []
    const faults = new Set<string>()
    const isOutside = (box: DOMRect, frame: DOMRect) =>
      box.left < frame.left || box.right > frame.right || box.top < frame.top || box.bottom > frame.bottom
    const meet = (one: DOMRect, other: DOMRect) =>
      one.left < other.right && other.left < one.right && one.top < other.bottom && other.top < one.bottom

    while (texts.nextNode()) {
      const text = texts.currentNode.textContent?.trim()
      const parents: Element[] = []
      // Collects the ancestors from the inside out, so the first match in a later search is the
      // nearest one.
      for (let box = texts.currentNode.parentElement; box && box !== root; box = box.parentElement)
        parents.push(box)
      const styles = parents.map(box => getComputedStyle(box))
      // Anything in a fixed layer lies over the page on purpose and would be reported as an
      // overlap.
      const floats = styles.some(({ position }) => position === 'fixed')
      // The next slides wait beside the screen.
      if (!text || floats || parents.some(box => box.ariaHidden === 'true')) continue

      // The frame is the nearest ancestor that clips its content or draws a top border. Without
      // one the index is -1, the lookups below give undefined, and just the screen's right edge
      // and the overlaps are checked.
      const framed = styles.findIndex(
        ({ display, overflow, borderTopWidth }) =>
          display !== 'inline' && (overflow !== 'visible' || borderTopWidth !== '0px'),
      )
      // Text in a scrolling box may lie outside it and still be reached, so such a box sets no
      // bounds.
      const scrolls = /auto|scroll/.test(styles[framed]?.overflow ?? '')
      const frame = scrolls ? undefined : parents[framed]?.getBoundingClientRect()
      const range = document.createRange()
      range.selectNodeContents(texts.currentNode)
      for (const { left, top, width, height } of range.getClientRects()) {
        // Without the air around the characters.
        const box = new DOMRect(left + 1, top + height / 5, width - 2, height * 0.6)
        if (box.right > innerWidth || (frame && isOutside(box, frame))) faults.add(text)
        // Compared with the lines gathered so far and added afterwards, so each pair is met once
        // and no line is held against itself.
        for (const line of lines) if (meet(line.box, box)) faults.add(`${line.text} | ${text}`)
        lines.push({ text, box })
      }
    }
    return [...faults]
  })

test('with larger text every label is whole, and none lies on another', async ({ page }) => {
  const account = await signIn(page, 'furnished')
  const reports = await account.reports()
  // Takes the unlocked report of a kind, as a locked one wouldn't show the text that is waited
  // for.
  const idOf = (skill: string) =>
    reports.find(({ skillName, locked }) => skillName === `skill.${skill}` && !locked)?.artifactId
  const pages = {
    '/home': '沈知微',
    '/pages/report-cards/buy/index?shell=100': '解锁一份完整名字报告',
    '/profile/reports': '合盘报告',
    [`/ceming?artifactId=${idOf('ceming')}`]: '同本命',
    [`/guashu?artifactId=${idOf('liuyao')}`]: '六亲宫',
  }
  for (const [path, text] of Object.entries(pages)) {
    await page.goto(path)
    await expect(page.getByText(text, { exact: true }).first()).toBeVisible()
    // A soft check lets the remaining pages be measured after a failure, and the path tells which
    // page it was.
    expect.soft(await unreadableTexts(page), path).toEqual([])
  }
})

test('with larger text the first words to a new user are whole', async ({ page }) => {
  await signIn(page, 'new')
  await page.goto('/pages/onboarding/index')
  await new Onboarding(page).goTo('intro1')
  expect(await unreadableTexts(page)).toEqual([])
})
