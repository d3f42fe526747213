/**
 * npm run bench: what each page costs at its first visit, and how busy a long answer keeps the chat, on a phone
 * a quarter as fast as this machine.
 */
import { ensurePackages } from './ensurePackages.mjs'

// Has to come before the imports below, which are dynamic for this reason: static ones would be
// resolved before any package could be installed.
ensurePackages()
const { mkdtempSync, rmSync } = await import('node:fs')
const { tmpdir } = await import('node:os')
const { join } = await import('node:path')
const { chromium } = await import('@playwright/test')
const { build, preview } = await import('vite')
const { ensureChineseFont, findChromium } = await import('./findChromium.mjs')
const { startLocalBackend } = await import('./localServers.mjs')
const { buildEmptyPage } = await import('./bench/emptyPage.mjs')
const { measureBirthReport, PARAGRAPHS_PAGE } = await import('./bench/birthReport.mjs')
const { measureFirstVisit } = await import('./bench/firstVisit.mjs')
const { measureStreaming, PLAIN_TEXT_PAGE } = await import('./bench/streaming.mjs')

/**
 * An odd number, so that `medians` finds a true middle value: index 3 of 7.
 */
const RUNS = 7
const part = id => `[data-testid="${id}"]`
/** `lastPart` is what each of them shows last. */
const PAGES = [
  { name: '(empty React page)', lastPart: 'p' },
  { name: 'Splash', path: '/', lastPart: part('login.invite-grant-amount') },
  { name: 'Login', path: '/login', lastPart: part('login.invite-grant-amount') },
  { name: 'Legal texts', path: '/legal', lastPart: 'text=隐私与协议' },
  { name: 'Home', path: '/home', lastPart: part('home.sanjie'), signedIn: true },
  { name: 'Chat', path: '/chat', lastPart: part('chat.topic-reco'), signedIn: true },
  { name: 'Profile', path: '/profile/edit', lastPart: part('subject-form.submit'), signedIn: true },
  { name: 'Relatives', path: '/profile/contacts', lastPart: '[data-testid^="contact."]', signedIn: true },
  { name: 'Settings', path: '/profile/settings', lastPart: part('settings.logout'), signedIn: true },
]

const scratch = mkdtempSync(join(tmpdir(), 'tavik-bench-'))
/**
 * Comes before the build, because it also writes the backend's address and public key into
 * `process.env`, where the build settings are taken from.
 */
const backend = await startLocalBackend()
ensureChineseFont()
const browser = await chromium.launch({ executablePath: findChromium() ?? undefined })

/**
 * Port 0 lets the four previews run side by side; their real addresses are read from
 * `resolvedUrls` afterwards.
 */
const serve = outDir =>
  preview({
    mode: 'production',
    build: { outDir },
    preview: { host: '127.0.0.1', port: 0 },
    logLevel: 'error',
  })
await build({ logLevel: 'error', build: { outDir: join(scratch, 'app') } })
const app = await serve(join(scratch, 'app'))
const empty = await serve(await buildEmptyPage(join(scratch, 'empty')))
const plainText = await serve(await buildEmptyPage(join(scratch, 'plain-text'), PLAIN_TEXT_PAGE))
const paragraphs = await serve(await buildEmptyPage(join(scratch, 'paragraphs'), PARAGRAPHS_PAGE))
const session = await signIn(backend.origin)

/**
 * One list of visits for each entry of `PAGES`, at the same index.
 */
const visits = PAGES.map(() => [])
// In turn: whatever else the machine does meanwhile concerns every page alike.
for (let run = 0; run < RUNS; run += 1) {
  for (const [index, { path, lastPart, signedIn }] of PAGES.entries()) {
    // Only the empty page has no `path`; it comes from a server of its own.
    const url = path ? new URL(path, app.resolvedUrls.local[0]).href : empty.resolvedUrls.local[0]
    visits[index].push(await measureFirstVisit(browser, url, lastPart, signedIn ? session : null))
  }
}
const results = visits.map(medians)
/**
 * The empty page stands first in `PAGES`, so its medians are the baseline. `describe` reads this
 * constant, which therefore has to be set before the rows are printed.
 */
const [baseline] = results
console.log(row('Page', 'JavaScript', 'CSS', 'drawn', 'busy', 'against an empty page'))
for (const [index, visit] of results.entries()) console.log(describe(PAGES[index].name, visit))

/**
 * Runs after the visits, because it fills the account's conversation in the backend up to 200
 * messages, and the Chat visits would otherwise meet that longer conversation.
 */
const streaming = await measureStreaming({
  browser,
  chatUrl: new URL('/chat', app.resolvedUrls.local[0]).href,
  plainTextUrl: plainText.resolvedUrls.local[0],
  apiUrl: `${backend.origin}/api`,
  storedSession: session,
})
console.log('\nAn answer of 6000 characters in 30 s')
console.log(describeStream('Plain text', streaming.plainText))
console.log(describeStream('Chat', streaming.chat))

const birthReport = await measureBirthReport({
  browser,
  appUrl: app.resolvedUrls.local[0],
  paragraphsUrl: paragraphs.resolvedUrls.local[0],
  apiUrl: `${backend.origin}/api`,
  storedSession: session,
})
console.log('\nA birth-chart report, drawn for the first time')
for (const { name, viewMs, paragraphsMs } of birthReport) {
  const against = `${(viewMs / paragraphsMs).toFixed(2)} × its text in plain paragraphs`
  console.log(`${name.padEnd(17)} busy ${Math.round(viewMs)} ms, ${against}`)
}

await browser.close()
// The previews serve from the scratch folder, so they are closed before it is removed.
await Promise.all([app, empty, plainText, paragraphs, backend].map(server => server.close()))
rmSync(scratch, { recursive: true, force: true })
process.exit(0)

function medians(visits) {
  // Each figure gets its own median, so one printed row can combine values from different runs.
  // The comparator is needed because a plain `sort` would order the numbers as text.
  const median = key => visits.map(visit => visit[key]).sort((a, b) => a - b)[Math.floor(RUNS / 2)]
  return Object.fromEntries(Object.keys(visits[0]).map(key => [key, median(key)]))
}

/**
 * Answers in the shape that `openPhonePage` puts into local storage as the session's state, not in
 * the shape that the backend sends.
 */
async function signIn(origin) {
  const response = await fetch(`${origin}/api/v1/channel/h5/password/verify`, {
    method: 'POST',
    headers: { 'content-type': 'application/json', 'x-tavik-client': 'user-ui' },
    body: JSON.stringify({ phone: '13800000001', region: 'CN', password: 'tavik1234' }),
  })
  const { session } = await response.json()
  return { token: session.accessToken, refreshToken: session.refreshToken, manualLoggedOut: false }
}

/**
 * Sets the medians in relation to the empty page: drawn after 900 ms against 300 ms reads "drawn
 * 3.00 ×".
 */
function describe(name, { script, style, drawnMs, busyMs }) {
  const times = value => `${value.toFixed(2)} ×`
  const against = `drawn ${times(drawnMs / baseline.drawnMs)}, busy ${times(busyMs / baseline.busyMs)}`
  return row(
    name,
    kilobytes(script),
    kilobytes(style),
    `${Math.round(drawnMs)} ms`,
    `${Math.round(busyMs)} ms`,
    against,
  )
}

/**
 * The shares are fractions of elapsed time, so 0.25 prints as 25 %. Browsers report a long task
 * only from 50 ms on, hence a longest task of 0 means that none was seen, not that nothing ran.
 */
function describeStream(name, { busy, busyAtFirst, busyAtLast, longestTaskMs }) {
  const percent = share => `${Math.round(share * 100)} %`
  const parts = `first 5 s ${percent(busyAtFirst)}, last 5 s ${percent(busyAtLast)}`
  const longest = longestTaskMs > 0 ? `${Math.round(longestTaskMs)} ms` : 'under 50 ms'
  return `${name.padEnd(20)} busy ${percent(busy)} (${parts}), longest task ${longest}`
}

/**
 * The heading and the page rows share these widths, which keeps the columns aligned. Padding
 * doesn't shorten: a name of more than 20 characters pushes its row to the right.
 */
function row(name, script, style, drawn, busy, against) {
  return [
    name.padEnd(20),
    script.padStart(10),
    style.padStart(9),
    drawn.padStart(8),
    busy.padStart(8),
    `  ${against}`,
  ].join(' ')
}

/**
 * Counts in thousands, not in 1024s: 15360 bytes print as 15.4 KB.
 */
function kilobytes(bytes) {
  return `${(bytes / 1000).toFixed(1)} KB`
}
