import { spawnSync } from 'node:child_process'
import { createHash } from 'node:crypto'
import { existsSync, readFileSync, writeFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'

const root = fileURLToPath(new URL('..', import.meta.url))
const stamp = `${root}node_modules/.tavik-lock`

/** Installs the packages when there are none yet, or when the lock file has changed since. */
export function ensurePackages() {
  ensureNode()
  const lock = createHash('sha256')
    .update(readFileSync(`${root}package-lock.json`))
    .digest('hex')
  if (existsSync(stamp) && readFileSync(stamp, 'utf8') === lock) return

  console.log('Installing packages …')
  // "npm ci" empties node_modules first: never under a neighbour that is running from it.
  const command = existsSync(`${root}node_modules`) ? 'install' : 'ci'
  const { status } = spawnSync('npm', [command, '--no-audit', '--no-fund', '--loglevel=error'], {
    cwd: root,
    stdio: 'inherit',
    shell: process.platform === 'win32',
  })
  if (status !== 0) process.exit(status ?? 1)
  writeFileSync(stamp, lock)
}

/** The tools end in a SyntaxError on any other. package.json names the same versions. */
function ensureNode() {
  const [major, minor] = process.versions.node.split('.').map(Number)
  if (major >= 24 || (major === 22 && minor >= 13) || (major === 20 && minor >= 19)) return
  console.error(`塔维明途 needs Node 20.19+, 22.13+ or 24+, and this is ${process.versions.node}.`)
  process.exit(1)
}
