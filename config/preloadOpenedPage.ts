import type { Plugin, Rolldown } from 'vite'

/** Where people enter the app, by the address that links hold. */
const ENTRANCES = {
  '/': 'src/home/landing/LandingPage.tsx',
  '/home': 'src/home/HomePage.tsx',
  '/login': 'src/account/login/LoginPage.tsx',
  '/chat': 'src/chat/page/ChatPage.tsx',
}

/** Lets the code of the opened page arrive together with the app's, which would only then ask for it. */
export function preloadOpenedPage(): Plugin {
  return {
    name: 'preload-opened-page',
    transformIndexHtml: {
      order: 'post',
      handler(html, { path, bundle, chunk: app }) {
        if (!bundle || !app || path !== '/index.html') return
        const appFiles = filesOf(app, bundle)
        const pageFiles = Object.entries(ENTRANCES).map(([address, source]) => {
          const page = Object.values(bundle).find(
            file => file.type === 'chunk' && file.facadeModuleId?.endsWith(source),
          )
          if (page?.type !== 'chunk') throw new Error(`There is no page at ${source} to preload`)
          return [address, [...filesOf(page, bundle)].filter(file => !appFiles.has(file))]
        })
        return html.replace(
          '</title>',
          `$&\n    <script>${preloadScript(Object.fromEntries(pageFiles))}</script>`,
        )
      },
    },
  }
}

/** A chunk with all that it imports, and their styles. */
function filesOf(chunk: Rolldown.OutputChunk, bundle: Rolldown.OutputBundle, files = new Set<string>()) {
  if (files.has(chunk.fileName)) return files
  files.add(chunk.fileName)
  for (const style of chunk.viteMetadata?.importedCss ?? []) files.add(style)
  for (const name of chunk.imports) {
    const imported = bundle[name]
    if (imported?.type === 'chunk') filesOf(imported, bundle, files)
  }
  return files
}

const preloadScript = (files: Record<string, string[]>) => `
      for (const file of ${JSON.stringify(files)}[location.pathname] ?? []) {
        const kind = file.endsWith('.css') ? { rel: 'preload', as: 'style' } : { rel: 'modulepreload' }
        document.head.append(Object.assign(document.createElement('link'), kind, { crossOrigin: '', href: '/' + file }))
      }
    `
