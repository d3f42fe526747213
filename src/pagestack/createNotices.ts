/*
 * Holds what the app has to say and tells its subscribers about each change. A toast goes through
 * two timed steps, first marked as leaving and then removed, while the loading sign stays until it
 * is hidden.
 */
import { type Clock, clock } from '@/shared/clock.ts'

export type ToastIcon = 'none' | 'success' | 'error'

interface ToastOptions {
  title: string
  icon?: ToastIcon
  durationMs?: number
}

export interface Notices {
  toast: { id: number; title: string; icon: ToastIcon; isLeaving: boolean } | null
  loading: { title: string } | null
}

const TOAST_MS = 2000
/**
 * Leaves time for the exit animation before the toast is removed.
 */
const LEAVING_MS = 220

/** What the app says above its pages: one toast and one loading sign at most. */
export function createNotices(time: Clock = clock) {
  const listeners = new Set<() => void>()
  let current: Notices = { toast: null, loading: null }
  let toastCount = 0
  // Cancels whichever step of the toast comes next. At most one is pending, so a new toast can't
  // be ended by the timer of an older one.
  let cancelNextStep = () => {}

  function update(change: Partial<Notices>) {
    // A new object each time, since subscribers tell a change by identity.
    current = { ...current, ...change }
    for (const listener of listeners) listener()
  }

  return {
    showToast({ title, icon = 'none', durationMs = TOAST_MS }: ToastOptions) {
      cancelNextStep()
      const shown = current.toast
      // Several requests may fail at once: the same words stay longer, and don't come in again.
      const isRepeated = shown?.title === title && shown.icon === icon && !shown.isLeaving
      const toast = { id: isRepeated ? shown.id : ++toastCount, title, icon, isLeaving: false }
      update({ toast })
      cancelNextStep = time.after(durationMs, () => {
        update({ toast: { ...toast, isLeaving: true } })
        cancelNextStep = time.after(LEAVING_MS, () => update({ toast: null }))
      })
    },

    showLoading: (title = '') => update({ loading: { title } }),
    // Calls aren't counted: one hide ends the sign, however often it was shown.
    hideLoading: () => update({ loading: null }),

    current: () => current,

    subscribe(listener: () => void) {
      listeners.add(listener)
      return () => void listeners.delete(listener)
    },
  }
}
