/**
 * Photographs the app itself for its page about the app: node sample-backend/assets/draw/screenshots.mjs
 */
import { writeFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { chromium } from '@playwright/test'
import { createServer } from 'vite'
import { startLocalBackend } from '../../../scripts/localServers.mjs'
import { toSmallPng } from './smallPictures.mjs'

/**
 * Backend, client and browser run side by side for the whole script and are closed in reverse
 * order at the end.
 */
const backend = await startLocalBackend()
const client = await createServer({ server: { host: '127.0.0.1' }, logLevel: 'error' })
// Vite fills in `resolvedUrls` once it listens, and `baseURL` below reads it.
await client.listen()
const browser = await chromium.launch({ executablePath: '/usr/bin/chromium' })
/**
 * Shots come out at 750 by 1400 pixels, twice the viewport. `tap` needs `hasTouch`.
 */
const page = await browser.newPage({
  baseURL: client.resolvedUrls.local[0],
  viewport: { width: 375, height: 700 },
  deviceScaleFactor: 2,
  hasTouch: true,
  isMobile: true,
  locale: 'zh-CN',
  timezoneId: 'Asia/Shanghai',
})

// Must precede the first `goto`, since an init script affects just the pages loaded after it is
// added.
await signIn('13800000001')
await page.goto('/chat')
const title = page.getByTestId('chat.header.title')
await title.tap()
await page.getByText('家里的事').tap()
await photograph('chat-main.png', 64)
await title.tap()
await photograph('chat-panel.png', 128)

await page.goto('/chat')
await startRitual('bazi')
await page.getByText('为谁排盘').waitFor()
await photograph('subject-picker.png', 64)
await tap('liuyao.exit')
await tap('liuyao.exit-go')

await startRitual('liuyao')
await tap('liuyao.taboo-submit')
await page.getByTestId('chat.liuyao.question-input').fill('今年我能不能升职？')
await tap('liuyao.question-submit')
/**
 * The wait starts before the taps and is awaited after them, so the element is noticed even if it
 * shows up while the taps are still going on.
 */
const hasPrayed = page.getByTestId('chat.liuyao.dagua').waitFor()
for (let line = 1; line <= 5; line++) await tap('liuyao.minggua-advance')
await hasPrayed
await photograph('tool-guaxiang.png', 96)

await browser.close()
await client.close()
await backend.close()

function tap(id) {
  return page.getByTestId(`chat.${id}`).tap()
}

async function startRitual(skill) {
  await tap('tools-toggle')
  await tap(`tool-action.${skill}`)
}

/**
 * Signs in through the API and plants the session in localStorage in the shape `{ state, version
 * }`. The script runs before the page's own code on each load, so the second `goto('/chat')` is
 * signed in too.
 */
async function signIn(phone) {
  const answer = await fetch(`${backend.origin}/api/v1/channel/h5/otp/verify`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ phone, otp: '123456' }),
  })
  const { accessToken: token, refreshToken } = (await answer.json()).session
  const stored = JSON.stringify({ state: { token, refreshToken }, version: 1 })
  await page.addInitScript(text => localStorage.setItem('tavik.session', text), stored)
}

/**
 * Gives the page two seconds, then writes next to the other pictures, whatever directory the
 * script was started from. `colors` is the palette size for pngquant.
 */
async function photograph(file, colors) {
  await page.waitForTimeout(2000)
  const target = fileURLToPath(new URL(`../images/app-info/${file}`, import.meta.url))
  writeFileSync(target, toSmallPng(await page.screenshot(), colors))
}
