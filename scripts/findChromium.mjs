import { spawnSync } from 'node:child_process'

const NAMES = ['chromium', 'chromium-browser', 'google-chrome-stable', 'google-chrome']

/**
 * The browser for tests: the one on this machine, else Debian's package.
 * Answers null where neither is to be had; the test tool then uses its own download.
 */
export function findChromium() {
  const found = process.env.TAVIK_CHROMIUM ?? onPath()
  if (found) return found
  if (installPackage('chromium')) return onPath()
  console.log('No Chromium here: downloading the one of the test tool …')
  run('npx', ['playwright', 'install', 'chromium'])
  return null
}

/** Without a Chinese font every screenshot would show boxes. */
export function ensureChineseFont() {
  const fonts = spawnSync('fc-list', [':lang=zh-cn'], { encoding: 'utf8' })
  if (fonts.stdout?.trim()) return
  if (!installPackage('fonts-noto-cjk'))
    console.log('No Chinese font found: install fonts-noto-cjk for readable screenshots.')
}

function onPath() {
  for (const name of NAMES) {
    const { status, stdout } = spawnSync('which', [name], { encoding: 'utf8' })
    if (status === 0) return stdout.trim()
  }
  return null
}

function installPackage(name) {
  const isRoot = process.getuid?.() === 0
  if (!isRoot || spawnSync('which', ['apt-get']).status !== 0) return false
  console.log(`Installing ${name} …`)
  run('apt-get', ['update', '-qq'])
  return run('apt-get', ['install', '-y', '-qq', name])
}

function run(command, args) {
  const { status, stderr } = spawnSync(command, args, {
    encoding: 'utf8',
    env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
  })
  if (status !== 0) console.log(stderr)
  return status === 0
}
