/*
 * Writes a page and its script into a folder, builds them with Vite and answers with the output
 * folder, ready for a preview server.
 */
import { mkdirSync, writeFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { build } from 'vite'

/** The least that React can do: one line of text. Everything else is measured against it. */
const ONE_LINE = `
  import { createElement } from 'react'
  import { createRoot } from 'react-dom/client'
  createRoot(document.getElementById('app')).render(createElement('p', null, '塔维明途'))`

export async function buildEmptyPage(folder, script = ONE_LINE) {
  mkdirSync(folder, { recursive: true })
  writeFileSync(`${folder}/index.html`, '<div id="app"></div><script type="module" src="/main.js"></script>')
  writeFileSync(`${folder}/main.js`, script)
  const outDir = `${folder}/dist`
  // The folder may lie outside the project, where a bare `react` import would find no packages, so
  // aliases lead to the project's own `node_modules`.
  const packages = name => fileURLToPath(new URL(`../../node_modules/${name}`, import.meta.url))
  await build({
    root: folder,
    configFile: false,
    logLevel: 'error',
    resolve: { alias: { 'react-dom': packages('react-dom'), react: packages('react') } },
    build: { outDir },
  })
  return outDir
}
