import { type CSSProperties, useEffect, useState } from 'react'
import { classNames } from '../classNames.ts'
import { testIdProps } from '../testIdProps.ts'
import { viewportWidth } from '../viewportWidth.ts'
import { useOpenLayer } from './useModalKeys.ts'

interface InfoTipProps {
  /** One paragraph each. */
  lines: readonly string[]
  /** The side on which the explanation is flush with the button. */
  align?: 'left' | 'right'
  /** Light on a dark ground. */
  tone?: 'dark' | 'light'
  tid: string
}

/** A small "i" that explains the word before it. */
export function InfoTip({ lines, align = 'right', tone = 'dark', tid }: InfoTipProps) {
  const [place, setPlace] = useState<CSSProperties | null>(null)
  return (
    <>
      <button
        type="button"
        aria-label="说明"
        className={classNames(
          'tap-area relative size-13 shrink-0 rounded-full',
          tone === 'light' ? 'bg-white/25 text-on-fill' : 'bg-ink-warm-12 text-ink-soft',
        )}
        onClick={event => {
          event.stopPropagation()
          setPlace(placeBeside(event.currentTarget.getBoundingClientRect(), align))
        }}
        {...testIdProps(tid)}
      >
        <svg viewBox="0 0 13 13" fill="currentColor" aria-hidden="true">
          <circle cx="6.5" cy="3.9" r="0.9" />
          <rect x="5.8" y="5.7" width="1.4" height="4.1" rx="0.7" />
        </svg>
      </button>
      {place && <Explanation lines={lines} place={place} tid={tid} onClose={() => setPlace(null)} />}
    </>
  )
}

const GAP = 6
const SCREEN_EDGE = 8

/** Below the button, or above it where the button stands low on the screen. */
function placeBeside({ top, right, bottom, left }: DOMRect, align: 'left' | 'right'): CSSProperties {
  const { innerHeight } = window
  return {
    ...(top > innerHeight * 0.6 ? { bottom: innerHeight - top + GAP } : { top: bottom + GAP }),
    ...(align === 'right'
      ? { right: Math.max(SCREEN_EDGE, viewportWidth() - right) }
      : { left: Math.max(SCREEN_EDGE, left) }),
  }
}

interface ExplanationProps {
  lines: readonly string[]
  place: CSSProperties
  tid: string
  onClose: () => void
}

/** The browser's own dialog lies above everything, however deep in the page its button is. */
function Explanation({ lines, place, tid, onClose }: ExplanationProps) {
  const [dialog, setDialog] = useState<HTMLDialogElement | null>(null)
  useEffect(() => dialog?.showModal(), [dialog])
  useOpenLayer(dialog, onClose)
  useEffect(() => {
    // Once the phone is turned the button is elsewhere.
    window.addEventListener('resize', onClose)
    return () => window.removeEventListener('resize', onClose)
  })

  return (
    <dialog
      ref={setDialog}
      className="fixed inset-0 size-full max-h-none max-w-none touch-none bg-transparent outline-none backdrop:bg-transparent"
      onClose={onClose}
      onClick={event => {
        event.stopPropagation()
        if (event.target === event.currentTarget) onClose()
      }}
      {...testIdProps(`${tid}.backdrop`)}
    >
      <div
        className="absolute flex w-220 animate-mask-in flex-col gap-6 rounded-10 bg-[#322a22] px-14 py-12 font-body font-normal text-12.5 text-[#f4ede0] leading-[1.65] shadow-throw"
        style={place}
        {...testIdProps(`${tid}.pop`)}
      >
        {lines.map(line => (
          <p key={line}>{line}</p>
        ))}
      </div>
    </dialog>
  )
}
