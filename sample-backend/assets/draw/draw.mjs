/**
 * Draws the pictures of the sample backend: node sample-backend/assets/draw/draw.mjs [part of a file name …]
 * Needs Debian's chromium, fonts-noto-cjk, pngquant and webp.
 */
import { mkdirSync, readFileSync, statSync, writeFileSync } from 'node:fs'
import { dirname } from 'node:path'
import { fileURLToPath } from 'node:url'
import { chromium } from '@playwright/test'
import { pictures } from './pictures.mjs'
import { toSmallPng, toWebp } from './smallPictures.mjs'

const assets = fileURLToPath(new URL('..', import.meta.url))
const packages = fileURLToPath(new URL('../../../node_modules/', import.meta.url))
const wanted = process.argv.slice(2)
/**
 * Without arguments every picture is drawn; otherwise a file qualifies when its name contains any
 * of the parts.
 */
const isWanted = file => wanted.length === 0 || wanted.some(part => file.includes(part))

const browser = await chromium.launch({ executablePath: '/usr/bin/chromium' })
/**
 * The font's relative addresses are turned into `/fonts/` paths, which the route handler below can
 * recognize.
 */
const fontCss = readFileSync(`${packages}@fontsource/ma-shan-zheng/index.css`, 'utf8').replaceAll('./files/', '/fonts/')

// `quality` serves JPEG and WebP, while `colors` is used for PNG alone.
for (const { file, draw, quality = 80, colors = 128 } of pictures.filter(one => isWanted(one.file))) {
  const { width, height, density, svg } = draw()
  const page = await browser.newPage({ viewport: { width, height }, deviceScaleFactor: density })
  // Answers the page's requests itself, so the made-up host is never contacted. A font path loses
  // its seven leading characters, `/fonts/`, and is read from the package; any other path gets the
  // page with the drawing.
  await page.route('**/*', route => {
    const { pathname } = new URL(route.request().url())
    if (pathname.startsWith('/fonts/'))
      return route.fulfill({ path: `${packages}@fontsource/ma-shan-zheng/files/${pathname.slice(7)}` })
    return route.fulfill({ contentType: 'text/html; charset=utf-8', body: `<!doctype html><html lang="zh-CN"><style>${fontCss} body{margin:0} svg{display:block}</style>${svg}</html>` })
  })
  await page.goto('http://draw.invalid/')
  // Without this wait the screenshot could show the text in a fallback font.
  await page.evaluate(() => document.fonts.ready)
  const target = assets + file
  mkdirSync(dirname(target), { recursive: true })
  const isJpeg = file.endsWith('.jpg')
  // PNG and WebP start from a shot with a transparent background, which JPEG cannot hold.
  const shot = await page.screenshot(isJpeg ? { type: 'jpeg', quality } : { omitBackground: true })
  await page.close()
  writeFileSync(target, isJpeg ? shot : file.endsWith('.webp') ? toWebp(shot, quality) : toSmallPng(shot, colors))
  console.log(file, `${Math.ceil(statSync(target).size / 1024)} KB`)
}
await browser.close()
