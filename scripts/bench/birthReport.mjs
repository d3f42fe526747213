import { setTimeout as wait } from 'node:timers/promises'
import { openPhonePage, slowDown } from './slowPhone.mjs'

const RUNS = 5

/** The least that a page can do with a report: its words in paragraphs. */
export const PARAGRAPHS_PAGE = `
  import { createElement } from 'react'
  import { createRoot } from 'react-dom/client'

  const root = createRoot(document.getElementById('app'))
  document.documentElement.lang = 'zh-CN'
  document.body.style.font = '15px/1.85 serif'
  window.showParagraphs = texts => root.render(texts.map((text, index) => createElement('p', { key: index }, text)))`

/**
 * What it costs a phone to draw each view of a birth-chart report for the first time, beside the same text in
 * plain paragraphs. Every drawing has a browser context of its own: a second one finds its letters in the cache.
 */
export async function measureBirthReport({ browser, appUrl, paragraphsUrl, apiUrl, storedSession }) {
  const headers = { authorization: `Bearer ${storedSession.token}` }
  const reports = await (await fetch(`${apiUrl}/v1/me/reports`, { headers })).json()
  const { artifactId } = reports.items.find(({ skillName, locked }) => skillName === 'skill.bazi' && !locked)

  const views = { 精简版: [], 专业版: [] }
  const paragraphs = { 精简版: [], 专业版: [] }
  for (let run = 0; run < RUNS; run += 1) {
    const { page, busyMs } = await openSlowly(browser, storedSession)
    let answer
    await page.route(`**/v1/me/reports/${artifactId}`, route => {
      answer = () => route.continue()
    })
    await page.goto(new URL(`/mingshu?artifactId=${artifactId}`, appUrl).href)
    const textsOf = {}
    for (const [name, show] of [
      ['精简版', () => answer()],
      ['专业版', () => page.getByTestId('mingshu-view-pro').evaluate(tab => tab.click())],
    ]) {
      views[name].push(await busyMs(show))
      textsOf[name] = await page.locator('.tv-report-selectable').evaluate(textsIn)
    }
    await page.context().close()

    for (const [name, texts] of Object.entries(textsOf)) {
      const plain = await openSlowly(browser)
      await plain.page.goto(paragraphsUrl)
      const show = () => plain.page.evaluate(all => window.showParagraphs(all), texts)
      paragraphs[name].push(await plain.busyMs(show))
      await plain.page.context().close()
    }
  }
  return Object.keys(views).map(name => ({
    name,
    viewMs: median(views[name]),
    paragraphsMs: median(paragraphs[name]),
  }))
}

/** Also of the parts that aren't drawn yet. */
function textsIn(element) {
  const texts = []
  const walker = document.createTreeWalker(element, NodeFilter.SHOW_TEXT)
  while (walker.nextNode()) texts.push(walker.currentNode.data)
  return texts
}

async function openSlowly(browser, storedSession) {
  const page = await openPhonePage(browser, storedSession)
  const busySeconds = await slowDown(page)
  return {
    page,
    async busyMs(act) {
      await wait(2000)
      const before = await busySeconds()
      await act()
      await wait(2000)
      return ((await busySeconds()) - before) * 1000
    },
  }
}

const median = values => values.sort((one, other) => one - other)[Math.floor(values.length / 2)]
