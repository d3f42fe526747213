import { readFileSync } from 'node:fs'
import type { Plugin } from 'vite'
import type { BuildSettings } from './BuildSettings.ts'
import { releaseDoubts } from './releaseDoubts.ts'

const FONT_LICENSE = new URL('../src/ui/fonts/OFL.txt', import.meta.url)

/** Adds the licence of the font, whose files don't name it, and says at the end what the release will lack. */
export function completeRelease(settings: BuildSettings): Plugin {
  return {
    name: 'complete-release',
    apply: (_, { mode }) => mode === 'production',
    generateBundle() {
      this.emitFile({ type: 'asset', fileName: 'licenses/font.txt', source: readFileSync(FONT_LICENSE) })
    },
    closeBundle() {
      for (const doubt of releaseDoubts(settings)) this.warn(doubt)
    },
  }
}
