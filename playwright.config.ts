import { defineConfig } from '@playwright/test'

// The servers are started by scripts/test.mjs, on ports of their own for every run.
export default defineConfig({
  testDir: 'tests/browser',
  fullyParallel: true,
  workers: 4,
  // Several people may test on one machine.
  timeout: 60_000,
  expect: { timeout: 15_000 },
  retries: process.env.CI ? 1 : 0,
  forbidOnly: !!process.env.CI,
  reporter: [['list'], ['json']],
  use: {
    baseURL: process.env.TAVIK_APP_URL,
    viewport: { width: 375, height: 812 },
    deviceScaleFactor: 2,
    hasTouch: true,
    isMobile: true,
    locale: 'zh-CN',
    timezoneId: 'Asia/Shanghai',
    // A page that slides away would answer beside the next one. Tests about motion ask for it themselves.
    contextOptions: { reducedMotion: 'reduce' },
    screenshot: 'only-on-failure',
    launchOptions: {
      executablePath: process.env.TAVIK_CHROMIUM || undefined,
      // As in people's browsers, a window opens only right after a tap.
      ignoreDefaultArgs: ['--disable-popup-blocking'],
      args: [
        '--use-fake-device-for-media-stream',
        '--use-fake-ui-for-media-stream',
        '--disable-background-networking',
        // The strictest browser lets no sound begin by itself.
        '--autoplay-policy=user-gesture-required',
      ],
    },
  },
})
