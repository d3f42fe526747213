import { fileURLToPath } from 'node:url'
import tailwindcss from '@tailwindcss/vite'
import react from '@vitejs/plugin-react'
import { defineConfig } from 'vite'
import { androidAppSettings } from './config/androidApp.ts'
import { completeRelease } from './config/completeRelease.ts'
import { preloadOpenedPage } from './config/preloadOpenedPage.ts'

const folder = (path: string) => fileURLToPath(new URL(path, import.meta.url))

export const alias = {
  '@': folder('./src'),
  '@config': folder('./config'),
  '@sample-backend': folder('./sample-backend'),
}

/** Pages that only developers and browser tests open. */
const DEVELOPER_PAGES = [folder('./playground/index.html'), folder('./tests/browser/stackPages/index.html')]

const INITIAL = ['$initial' as const]

/** A phone pays for a file as for some kilobytes: what many pages share comes in few. The first match counts. */
const CHUNKS = [
  { name: 'vendor', test: /node_modules/, tags: INITIAL },
  { name: 'core', test: /src\/(?!app\/)/, tags: INITIAL },
  {
    name: 'shared',
    test: /src\/(navigation|pagestack|account\/legal\/LegalDocLink|shared\/(looseFields|money)|ui\/(\w+\/)?(Button|TapBox|BasicIcon|Modal\w+|PageShell|SecondaryPageHeader|lockPageScroll|useOneAtATime|usePresence)\.)/,
  },
  {
    name: 'signIn',
    test: /src\/(ui\/brand|account\/(login\/LoginRow|legal\/AgreeCheckbox)|shared\/signIn\/otpRules)/,
    minShareCount: 2,
  },
  // Hooks about credits and cards would bring the whole commerce client along.
  {
    name: 'kit',
    test: /src\/(ui\/((layers|frame|fields)\/)?\w+\.|ui\/icons\/IconImage|shared\/chat\/identityAvatarUrl|state\/hooks\/(?!credit|reportCard)|api\/failures\/failureWords)|react-query/,
    minShareCount: 4,
  },
  // Every page needs these once it is at rest.
  {
    name: 'launchParts',
    test: /src\/(platform\/(onNetworkBack|syncStorage)|shared\/(hexText|parseUrl))/,
    minShareCount: 2,
  },
  // Two dozen small pieces that the chat shares with rituals or reports, so that it needn't ask for each.
  { name: 'birthText', test: /src\/shared\/birth\/birthText/, minShareCount: 2 },
  {
    name: 'chatParts',
    test: /src\/(chat\/engine\/(followups|quotes|launch|masterContact)|platform\/(clipboard|imagePicker|networkNotice)|ui\/(icons\/iconName|viewportWidth)|shared\/(charts\/(chartSymbols|pentagon)|hepanRelations|generatedContentLabels|isoDate|utf8Encode))/,
    minShareCount: 2,
  },
]

/** `production` builds the release; `development` and `test` add the developers' pages. */
export default defineConfig(({ mode }) => {
  const isRelease = mode === 'production'
  const settings = androidAppSettings(process.env, isRelease)
  return {
    plugins: [react(), tailwindcss(), preloadOpenedPage(), completeRelease(settings)],
    resolve: { alias },
    define: {
      __TAVIK_SETTINGS__: JSON.stringify(settings),
      // Named in index.html, which reads only this form.
      'import.meta.env.TAVIK_STATIC_HOST': JSON.stringify(settings.staticHost),
    },
    build: {
      target: 'es2022',
      license: { fileName: 'licenses/packages.md' },
      // Every browser of that target preloads modules by itself.
      modulePreload: { polyfill: false },
      rolldownOptions: {
        input: [folder('./index.html'), ...(isRelease ? [] : DEVELOPER_PAGES)],
        output: { codeSplitting: { groups: CHUNKS } },
      },
    },
  }
})
