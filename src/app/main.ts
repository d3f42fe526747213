import '@/ui/styles.css'
import { isShellPlayed } from '@/platform/shell/standIn/standInMemory.ts'
import { startApp } from './start.ts'

// Written out like this, so that a release is built without the code of the played phone.
if (import.meta.env.MODE !== 'production' && isShellPlayed()) {
  void import('@/platform/shell/standIn/playShell.tsx').then(({ playShell }) => {
    playShell()
    void startApp()
  })
} else {
  void startApp()
}
