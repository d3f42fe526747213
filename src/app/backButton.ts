import { pageStack } from '@/pagestack/pageStack.ts'
import { notifier } from '@/platform/notifier.ts'
import { routeNavigator } from '@/platform/routeNavigator.ts'
import { nativeShell } from '@/platform/shell/nativeShell.ts'
import { clock } from '@/shared/clock.ts'
import { goBackInLayers } from '@/ui/layers/useModalKeys.ts'

const EXIT_WINDOW_MS = 1800

interface BackButtonPress {
  openPages: number
  nowMs: number
  /** When the app last asked for a second press; 0 when it never has. */
  lastPromptAtMs: number
  exitWindowMs?: number
}

export function decideBackButtonAction({
  openPages,
  nowMs,
  lastPromptAtMs,
  exitWindowMs = EXIT_WINDOW_MS,
}: BackButtonPress): 'navigate-back' | 'exit-app' | 'prompt-exit' {
  if (openPages > 1) return 'navigate-back'
  const isSecondPress = lastPromptAtMs > 0 && nowMs - lastPromptAtMs <= exitWindowMs
  return isSecondPress ? 'exit-app' : 'prompt-exit'
}

let isRegistered = false
let lastPromptAtMs = 0

/**
 * The phone's own back button closes what is open on the page on top, then that page. On the first page a second
 * press leaves the app.
 */
export async function registerBackButtonHandler() {
  if (isRegistered) return
  isRegistered = true
  try {
    await nativeShell.onBackButton(handlePress)
  } catch {
    isRegistered = false
  }
}

function handlePress() {
  if (!goBackInLayers()) leavePage(pageStack.pages().length)
}

/** What the button does where there is nothing to go back to. */
export const leaveApp = () => leavePage(1)

function leavePage(openPages: number) {
  const nowMs = clock.now()
  switch (decideBackButtonAction({ openPages, nowMs, lastPromptAtMs })) {
    case 'navigate-back':
      routeNavigator.back()
      break
    case 'exit-app':
      void nativeShell.exitApp().catch(() => {})
      break
    case 'prompt-exit':
      lastPromptAtMs = nowMs
      notifier.toast('再按一次退出塔维')
  }
}
