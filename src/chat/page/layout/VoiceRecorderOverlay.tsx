/*
 * Covers the page while the user speaks and says what letting go will do. A single flag,
 * `canceling`, switches the words and colours together. It has no handlers of its own: the
 * microphone at the bottom is a drawing, and whoever renders the overlay decides when it appears
 * and when it turns to canceling.
 */
import { classNames } from '@/ui/classNames.ts'
import { chromeTones } from '@/ui/frame/chromeTones.ts'
import { Icon } from '@/ui/Icon.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'

/**
 * Computed once, so the bars keep their shape between renders. Multiplying by 7 modulo 13 scatters
 * the heights without randomness: 5, 12, 6, 13 and so on, between 5 and 17, which fits the row's
 * `h-18`. The delays rise by 60 ms to 780 ms, so the pulse travels along the row; being distinct,
 * they also serve as keys.
 */
const LEVEL_BARS = Array.from({ length: 14 }, (_, index) => ({
  height: 5 + ((7 * index) % 13),
  animationDelay: `${60 * index}ms`,
}))

/** Over the whole page while the user speaks. The finger itself is followed by the button that it came down on. */
export default function VoiceRecorderOverlay({ canceling }: { canceling: boolean }) {
  // As a status region the overlay has its changed words announced by screen readers, while the
  // bars are hidden from them. `touch-none` keeps the browser from scrolling or zooming for
  // touches that start on it.
  return (
    <div
      role="status"
      className="fixed inset-0 z-40 flex animate-mask-in touch-none select-none flex-col items-center overflow-hidden bg-ink-warm-45 font-chat"
      {...testIdProps('chat.voice-recorder-overlay')}
    >
      <div
        className={classNames(
          'absolute top-[28%] flex w-220 flex-col items-center gap-12 rounded-20 bg-paper-card px-20 py-18 text-16 shadow-card transition-colors',
          canceling ? 'text-cinnabar' : 'text-ink',
        )}
        {...testIdProps('chat.voice-recorder-status')}
      >
        {canceling ? '松手取消发送' : '正在听你说...'}
        <div className="flex h-18 items-center gap-4" aria-hidden>
          {LEVEL_BARS.map(bar => (
            <span
              key={bar.animationDelay}
              className={classNames(
                'w-3 animate-[tv-pulse_1s_ease-in-out_infinite] rounded-full',
                canceling ? 'bg-cinnabar' : 'bg-ink-faint',
              )}
              style={bar}
            />
          ))}
        </div>
      </div>

      <div className="mt-auto -mb-40 w-full bg-linear-to-t from-35% from-ink-warm to-transparent pt-90 pb-58 text-center text-14 text-white leading-[1.7]">
        {canceling ? (
          '松开 取消'
        ) : (
          <>
            松开发送
            <br />
            上滑取消
          </>
        )}
      </div>
      <div
        className={classNames(
          'safe-pb-chat relative flex h-124 w-[140%] shrink-0 items-center justify-center rounded-t-[50%] transition-colors',
          canceling ? 'bg-cinnabar' : 'bg-paper',
        )}
      >
        <Icon
          name="mic"
          size={30}
          strokeWidth={1.7}
          color={canceling ? chromeTones.onSolid : chromeTones.soft}
        />
      </div>
    </div>
  )
}
