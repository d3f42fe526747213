import { createElement } from 'react'
import { createRoot } from 'react-dom/client'
import { loadPage } from '@/pagestack/pageCode.ts'
import { pageStack } from '@/pagestack/pageStack.ts'
import { stabilizeRootFont } from '@/platform/launch/stabilizeRootFont.ts'
import { applyPaperSystemBars } from '@/platform/systemBars.ts'
import { clock } from '@/shared/clock.ts'
import { startSessionWiring } from '@/state/sessionWiring.ts'
import { dropDoubleTaps } from '@/ui/layers/doubleTaps.ts'
import { loadFontAhead } from '@/ui/tokens/brandFonts.ts'
import { BODY_FONT } from '@/ui/tokens/fonts.ts'
import { AppRoot } from './App.tsx'
import { runLaunchTasks } from './launchTasks.ts'
import { pageForUnknownPath, routes } from './routes.ts'

/** Someone who waits longer for the first page wants to see that something happens. */
const PATIENCE_MS = 300

/** Requests and drawing begin here. An import may at most read storage and subscribe to a store. */
export async function startApp() {
  const mount = document.getElementById('app')
  if (!mount) throw new Error('The page has no element for the app')

  dropDoubleTaps(mount)
  startSessionWiring()
  pageStack.start({ routes, notFound: pageForUnknownPath })
  const firstPage = loadFirstPage()
  loadFontAhead(BODY_FONT)
  applyPaperSystemBars()

  // The first drawing shows the page itself, instead of an empty one that gives way to it.
  await firstPage
  createRoot(mount).render(createElement(AppRoot))
  stabilizeRootFont()
  whenAtRest(runLaunchTasks)
}

function loadFirstPage() {
  const route = pageStack.top()?.route
  return new Promise<unknown>(resolve => {
    clock.after(PATIENCE_MS, () => resolve(null))
    if (route) loadPage(route).then(resolve, resolve)
  })
}

/** The page moves in, asks the server and is first touched within this time. */
const ARRIVAL_MS = 1000

/** Runs what no page waits for, once the first one has nothing better to do. */
function whenAtRest(task: () => void) {
  clock.after(ARRIVAL_MS, () => {
    if ('requestIdleCallback' in window) requestIdleCallback(task, { timeout: ARRIVAL_MS })
    else task()
  })
}
