import { copyText } from './clipboard.ts'
import { notifier } from './notifier.ts'

/** Copies for the user, and says so; or that it didn't work. */
export async function copyAndTell(text: string, done: string, icon: 'success' | 'none' = 'success') {
  try {
    await copyText(text)
    notifier.toast(done, { icon })
  } catch {
    notifier.toast('复制失败', { icon: 'error' })
  }
}
