import { nativeShell } from '../shell/nativeShell.ts'

/** Wakes the phone shell, whose first answer is slow. Only the waking counts. */
export const warmAppInfo = () => nativeShell.getBuild().catch(() => null)
