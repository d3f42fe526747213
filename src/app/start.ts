import { createElement } from 'react'
import { createRoot } from 'react-dom/client'
import { pageStack } from '@/pagestack/pageStack.ts'
import { startSessionWiring } from '@/state/sessionWiring.ts'
import { AppRoot } from './App.tsx'
import { runLaunchTasks } from './launchTasks.ts'
import { pageForUnknownPath } from './pageForUnknownPath.ts'
import { routes } from './routes.ts'
import { startPaymentReports } from './startPaymentReports.ts'

/** Everything that happens by itself begins here: no module starts anything when it is imported. */
export function startApp() {
  const mount = document.getElementById('app')
  if (!mount) throw new Error('The page has no element for the app')

  startSessionWiring()
  pageStack.start({ routes, notFound: pageForUnknownPath })
  createRoot(mount).render(createElement(AppRoot))
  runLaunchTasks()
  void startPaymentReports()
}
