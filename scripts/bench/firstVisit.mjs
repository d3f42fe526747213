import { setTimeout as wait } from 'node:timers/promises'
import { gzipSync } from 'node:zlib'
import { openPhonePage, slowDown } from './slowPhone.mjs'

/** What a page does after its last part has come: pictures, fonts, code for later. */
const COMES_TO_REST_MS = 3000

/**
 * Opens an address with an empty cache and waits until the page has come to rest. `lastPart` is the element that
 * comes last: on a busy machine the network pauses long before.
 * Watching costs every page the same time, also the empty one: compare only figures that were taken like this.
 */
export async function measureFirstVisit(browser, url, lastPart, storedSession) {
  const page = await openPhonePage(browser, storedSession)
  const busySeconds = await slowDown(page)

  const bodies = { script: [], stylesheet: [] }
  page.on('response', response => {
    bodies[response.request().resourceType()]?.push(response.body().catch(() => Buffer.alloc(0)))
  })
  await page.goto(url)
  const firstDrawing = await page.waitForFunction(
    () => performance.getEntriesByName('first-contentful-paint')[0]?.startTime,
  )
  await page.locator(lastPart).first().waitFor()
  await wait(COMES_TO_REST_MS)

  const busyMs = (await busySeconds()) * 1000
  const size = async kind =>
    (await Promise.all(bodies[kind])).reduce((sum, body) => sum + gzipSync(body).length, 0)
  const visit = {
    script: await size('script'),
    style: await size('stylesheet'),
    drawnMs: await firstDrawing.jsonValue(),
    busyMs,
  }
  await page.context().close()
  return visit
}
