import { gzipSync } from 'node:zlib'

const CPU_SLOWDOWN = 4

/**
 * Opens an address with an empty cache and waits until the page has come to rest.
 * Watching costs every page the same time, also the empty one: compare only figures that were taken like this.
 */
export async function measureFirstVisit(browser, url, storedSession) {
  const context = await browser.newContext({ viewport: { width: 375, height: 812 }, deviceScaleFactor: 2 })
  const page = await context.newPage()
  const devtools = await context.newCDPSession(page)
  // Other programs on this machine may interrupt the page, but not count as its work.
  await devtools.send('Performance.enable', { timeDomain: 'threadTicks' })
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: CPU_SLOWDOWN })
  if (storedSession) {
    const stored = JSON.stringify({ state: storedSession, version: 1 })
    await page.addInitScript(text => localStorage.setItem('tavik.session', text), stored)
  }

  const bodies = { script: [], stylesheet: [] }
  page.on('response', response => {
    bodies[response.request().resourceType()]?.push(response.body().catch(() => Buffer.alloc(0)))
  })
  await page.goto(url)
  const firstDrawing = await page.waitForFunction(
    () => performance.getEntriesByName('first-contentful-paint')[0]?.startTime,
  )
  await page.waitForLoadState('networkidle')

  const { metrics } = await devtools.send('Performance.getMetrics')
  const busySeconds = metrics.find(({ name }) => name === 'TaskDuration')?.value ?? 0
  const size = async kind =>
    (await Promise.all(bodies[kind])).reduce((sum, body) => sum + gzipSync(body).length, 0)
  const visit = {
    script: await size('script'),
    style: await size('stylesheet'),
    drawnMs: await firstDrawing.jsonValue(),
    busyMs: busySeconds * 1000,
  }
  await context.close()
  return visit
}
