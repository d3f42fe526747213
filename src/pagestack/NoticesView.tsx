/*
 * Turns the snapshot of notices into two fixed layers, a loading sign over the whole screen and a
 * toast near the top. The components keep no state of their own: the store decides when a toast
 * comes, begins to leave and is gone, and here that only picks the icon and the animation class.
 */
import { useSyncExternalStore } from 'react'
import type { ToastIcon } from './createNotices.ts'
import { Spinner } from './Spinner.tsx'
import { notices } from './toast.ts'

const CARD = 'bg-btn-ink-deep/94 font-body text-btn-ink-on shadow-sheet'

/**
 * The icon none has no shape, hence Partial. With satisfies the exact keys survive, so ToastSign
 * accepts only icons that can be drawn.
 */
const ICON_SHAPES = {
  success: 'M5 12.5l4.5 4.5L19 7.5',
  error: 'M12 3a9 9 0 1 0 0 18a9 9 0 1 0 0-18M12 7.5v5.5M12 16.4v.1',
} as const satisfies Partial<Record<ToastIcon, string>>

/** The toast and the loading sign, above everything that pages draw. */
export function NoticesView() {
  // React compares snapshots by identity, so current must return the same object until something
  // changes.
  const { toast, loading } = useSyncExternalStore(notices.subscribe, notices.current)

  // The loading layer catches taps meant for the page, while the toast's layer above it lets them
  // through. That layer stays mounted when empty, so that screen readers already watch it when
  // words arrive.
  return (
    <>
      {loading && (
        <div className="fixed inset-0 z-200 flex touch-none items-center justify-center" role="status">
          <div
            className={`flex animate-mask-in flex-col items-center gap-12 rounded-16 p-22 [animation-delay:150ms] ${CARD}`}
          >
            <Spinner className="size-30" />
            {loading.title && (
              <span className="max-w-160 text-balance text-center text-14">{loading.title}</span>
            )}
          </div>
        </div>
      )}
      <div
        className="pointer-events-none fixed inset-x-0 top-[calc(env(safe-area-inset-top,0px)+10px)] z-210 flex justify-center px-20"
        aria-live="polite"
      >
        {toast && (
          <div
            key={toast.id}
            className={`flex items-center gap-8 rounded-12 px-18 py-12 ${toast.isLeaving ? 'animate-mask-out' : 'animate-mask-in'} ${CARD}`}
          >
            {toast.icon !== 'none' && <ToastSign icon={toast.icon} />}
            <ToastText title={toast.title} />
          </div>
        )}
      </div>
    </>
  )
}

/** An error's code is for those who help: it stands unbroken below the words for the user. */
function ToastText({ title }: { title: string }) {
  // The lookahead cuts before the bracket and keeps it: 失败（错误码：7） becomes 失败 and （错误码：7）. A title
  // without a code stays whole and leaves code undefined.
  const [words, code] = title.split(/(?=（错误码：)/)
  return (
    <span className="text-balance text-center text-15 leading-normal">
      {words}
      {code && <span className="block whitespace-nowrap text-11 opacity-75">{code}</span>}
    </span>
  )
}

function ToastSign({ icon }: { icon: keyof typeof ICON_SHAPES }) {
  return (
    <svg className="size-18 shrink-0" viewBox="0 0 24 24" aria-hidden="true">
      <path
        d={ICON_SHAPES[icon]}
        fill="none"
        stroke="currentColor"
        strokeLinecap="round"
        strokeLinejoin="round"
        strokeWidth="2"
      />
    </svg>
  )
}
