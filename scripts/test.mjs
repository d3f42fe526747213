/**
 * npm test                    everything, as CI runs it
 * npm run test:browser kit    the browser tests whose file name holds "kit"
 */
import { ensurePackages } from './ensurePackages.mjs'

// Has to run before vite is loaded. That import is dynamic and sits inside browserTests, because a
// static one would be resolved before this call.
ensurePackages()
const { mkdtempSync, readFileSync, rmSync } = await import('node:fs')
const { spawn } = await import('node:child_process')
const { tmpdir } = await import('node:os')
const { join } = await import('node:path')

/**
 * The first argument picks the suite and the rest go to Playwright as file filters: "browser kit"
 * gives only = 'browser' and filters = ['kit']. With no arguments, only is undefined and both
 * halves run.
 */
const [only, ...filters] = process.argv.slice(2)
const scratch = mkdtempSync(join(tmpdir(), 'tavik-test-'))
const totals = { passed: 0, failed: 0 }

if (only !== 'browser') {
  await step('Lint', 'biome', ['check', '--error-on-warnings', '.'])
  await step('Import order', 'depcruise', [
    'src',
    'config',
    'sample-backend',
    '--config',
    '.dependency-cruiser.cjs',
  ])
  await step('Types', 'tsc', ['-p', '.'])
  const report = join(scratch, 'unit.json')
  await step(
    'Unit tests',
    'vitest',
    ['run', '--reporter=dot', '--reporter=json', `--outputFile.json=${report}`],
    {
      count: () => countUnitTests(report),
    },
  )
  await build('Release build', join(scratch, 'release'), [], {
    TAVIK_API_ORIGIN: 'https://api.tavik.example',
    TAVIK_WEB_ORIGIN: 'https://tavik.example',
    TAVIK_STATIC_HOST: 'https://static.tavik.example',
  })
}
await browserTests()

rmSync(scratch, { recursive: true, force: true })
console.log(`\n${totals.passed} passed, ${totals.failed} failed`)
process.exit(totals.failed > 0 ? 1 : 0)

async function browserTests() {
  const { preview } = await import('vite')
  const { startLocalBackend } = await import('./localServers.mjs')
  const { ensureChineseFont, findChromium } = await import('./findChromium.mjs')
  ensureChineseFont()
  const chromium = findChromium()

  const backend = await startLocalBackend()
  const outDir = join(scratch, 'app')
  await build('Test build', outDir, ['--mode', 'test'])
  // Port 0 lets the system pick a free port, so the tests get the address from resolvedUrls once
  // the server is up.
  const app = await preview({
    mode: 'test',
    build: { outDir },
    preview: { host: '127.0.0.1', port: 0 },
    logLevel: 'warn',
  })

  const report = join(scratch, 'browser.json')
  await step('Browser tests', 'playwright', ['test', ...filters], {
    env: {
      TAVIK_APP_URL: app.resolvedUrls.local[0],
      TAVIK_BACKEND_URL: backend.origin,
      TAVIK_CHROMIUM: chromium ?? '',
      PLAYWRIGHT_JSON_OUTPUT_NAME: report,
    },
    count: () => countBrowserTests(report),
  })
  await app.close()
  await backend.close()
}

function build(title, outDir, args, env) {
  // The output folder lies in the system's temporary directory, outside the project, where Vite
  // does not empty a folder unless --emptyOutDir is given.
  const given = ['--logLevel', 'warn', '--emptyOutDir', '--outDir', outDir, ...args]
  return step(title, 'vite', ['build', ...given], { env })
}

/** Runs one tool. A failure counts once, or by its tests where it reports them. */
function step(title, tool, args, { env = {}, count } = {}) {
  const startedAt = Date.now()
  console.log(`\n— ${title}`)
  // Resolves on any exit status, so the steps after a failed one still run and the failure shows
  // up in totals and the final exit code.
  return new Promise(resolve => {
    const child = spawn('npx', ['--no-install', tool, ...args], {
      stdio: ['ignore', 'inherit', 'inherit'],
      env: { ...process.env, ...(process.stdout.isTTY ? {} : { NO_COLOR: '1' }), ...env },
    })
    child.on('close', status => {
      // The tool has ended by now, so its report can be read. Without count, a step is worth one
      // pass or one failure.
      const counted = count?.() ?? { passed: status === 0 ? 1 : 0, failed: 0 }
      totals.passed += counted.passed
      // The exit status decides. With status 1, a report of 3 failures adds 3, and a report of 0
      // or a missing one still adds 1.
      totals.failed += status === 0 ? 0 : Math.max(counted.failed, 1)
      console.log(
        `${title}: ${status === 0 ? 'ok' : 'FAILED'} (${Math.round((Date.now() - startedAt) / 100) / 10} s)`,
      )
      resolve()
    })
  })
}

function countUnitTests(path) {
  const report = readReport(path)
  return { passed: report?.numPassedTests ?? 0, failed: report?.numFailedTests ?? 0 }
}

function countBrowserTests(path) {
  const stats = readReport(path)?.stats
  // A flaky test failed first and passed on a retry, so it counts as passed.
  return { passed: (stats?.expected ?? 0) + (stats?.flaky ?? 0), failed: stats?.unexpected ?? 0 }
}

function readReport(path) {
  try {
    return JSON.parse(readFileSync(path, 'utf8'))
  } catch {
    // A missing or broken report becomes null, which both counters turn into zeroes.
    return null
  }
}
