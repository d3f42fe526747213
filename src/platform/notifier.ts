import { hideLoading, showLoading, showToast } from '@/pagestack/toast.ts'
import { notImplemented } from './notImplemented.ts'

interface ToastOptions {
  icon?: 'none' | 'success' | 'error'
  /** Milliseconds. */
  duration?: number
}

export interface Notifier {
  toast(title: string, options?: ToastOptions): void
  /** Each call is paired with a `hideLoading`. */
  loading(title?: string): void
  hideLoading(): void
  requestPermission(): never
  subscribe(): never
}

export const notifier: Notifier = {
  toast(title, { icon = 'none', duration } = {}) {
    attempt(() => showToast({ title, icon, ...(duration !== undefined && { durationMs: duration }) }))
  },
  loading: (title = '') => attempt(() => showLoading(title)),
  hideLoading: () => attempt(hideLoading),
  requestPermission: () => notImplemented('Notifier.requestPermission (push = 后续 task)'),
  subscribe: () => notImplemented('Notifier.subscribe (push = 后续 task)'),
}

/** A message that can't be shown must not break what it tells about. */
function attempt(show: () => void) {
  try {
    show()
  } catch {}
}
