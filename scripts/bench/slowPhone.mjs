const CPU_SLOWDOWN = 4

/** A page as on a phone, in a browser that has cached nothing. With a session, its owner is signed in. */
export async function openPhonePage(browser, storedSession) {
  const context = await browser.newContext({ viewport: { width: 375, height: 812 }, deviceScaleFactor: 2 })
  const page = await context.newPage()
  if (storedSession) {
    const stored = JSON.stringify({ state: storedSession, version: 1 })
    await page.addInitScript(text => localStorage.setItem('tavik.session', text), stored)
  }
  return page
}

/** From now on the page is as slow as on a phone. Answers with a way to ask how long it has been busy. */
export async function slowDown(page) {
  const devtools = await page.context().newCDPSession(page)
  // Other programs on this machine may interrupt the page, but not count as its work.
  await devtools.send('Performance.enable', { timeDomain: 'threadTicks' })
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: CPU_SLOWDOWN })
  return async function busySeconds() {
    const { metrics } = await devtools.send('Performance.getMetrics')
    return metrics.find(({ name }) => name === 'TaskDuration').value
  }
}
