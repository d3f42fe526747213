/** The same pictures in fewer bytes, by Debian's pngquant and webp. */
import { spawnSync } from 'node:child_process'

export function toSmallPng(png, colors) {
  return run('pngquant', [String(colors), '--speed', '1', '-'], png)
}

export function toWebp(png, quality) {
  return run('cwebp', ['-quiet', '-q', String(quality), '-o', '-', '--', '-'], png)
}

function run(command, args, input) {
  const { status, stdout, stderr } = spawnSync(command, args, { input, maxBuffer: 64 << 20 })
  if (status !== 0) throw new Error(`${command}: ${stderr}`)
  return stdout
}
