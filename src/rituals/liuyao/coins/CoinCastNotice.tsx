/*
 * Covers the cast with one of two notices, chosen by the stage of the invalid streak. The calm
 * notice counts down before its button calls goOn, which clears the stage and lets strokes start a
 * toss again. The ended notice leads to end, which waits for the last report before it aborts the
 * ritual.
 */
import { useEffect, useState } from 'react'
import { clock } from '@/shared/clock.ts'
import { Button } from '@/ui/Button.tsx'
import { classNames } from '@/ui/classNames.ts'
import { usePresence } from '@/ui/layers/usePresence.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import type { CoinCast } from './createCoinCast.ts'

const CALM_SECONDS = 10

/** The coins answered nothing several times in a row: first the user is asked for calm, later to come another day. */
export function CoinCastNotice({ cast }: { cast: CoinCast }) {
  // The stage changes as the coins land, but the notice waits for 'idle', 950 ms later, so that
  // the failed toss can be seen first. A cast that starts with such a stage is idle already and
  // shows it at once.
  const stage = cast.useCast(({ phase, streak }) => (phase === 'idle' ? streak.stage : 'none'))
  const count = cast.useCast(({ streak }) => streak.invalid)
  // goOn resets the stage at once; the presence keeps the notice mounted while it fades out.
  const calm = usePresence(stage === 'calm')

  if (stage === 'ended') {
    return (
      <Notice
        count={count}
        title="时 未 至"
        lines={['连掷九次，卦象未成。', '今日时机未至，改日再来。']}
        className="bg-[#0d0a07]/95"
        testId="chat.liuyao.invalid-ended"
      >
        <Button
          variant="immersive"
          className="mt-36 min-h-48 min-w-200"
          onClick={cast.end}
          {...testIdProps('chat.liuyao.invalid-ended-confirm')}
        >
          好 · 改日再来
        </Button>
      </Notice>
    )
  }
  return (
    calm.shown && (
      <Notice
        count={count}
        title="心 要 静"
        lines={['连掷不成，多因心绪未定。', '放下铜钱，屏气凝神，调息静心。']}
        className={classNames('bg-[#14100b]/92', calm.closing && 'animate-mask-out!')}
        testId="chat.liuyao.invalid-calm"
      >
        <div className="tv-breath" />
        <CalmButton onDone={cast.goOn} />
      </Notice>
    )
  )
}

function CalmButton({ onDone }: { onDone: () => void }) {
  // The count belongs to this button, so a notice that mounts anew starts from ten again.
  const [secondsLeft, setSecondsLeft] = useState(CALM_SECONDS)
  useEffect(() => {
    // One timer per value: each tick sets the next number, and the new render starts the next
    // timer. At 0 none is started and the button is enabled. The returned cancel function is the
    // effect's cleanup, so unmounting stops the count.
    if (secondsLeft > 0) return clock.after(1000, () => setSecondsLeft(secondsLeft - 1))
  }, [secondsLeft])
  return (
    <Button
      variant="immersive"
      className="mt-36 min-h-48 min-w-200 tabular-nums"
      disabled={secondsLeft > 0}
      onClick={onDone}
      {...testIdProps('chat.liuyao.invalid-calm-confirm')}
    >
      {secondsLeft > 0 ? `调息 · ${secondsLeft}s` : '我已静心 · 续掷'}
    </Button>
  )
}

interface NoticeProps {
  count: number
  title: string
  lines: readonly string[]
  className: string
  testId: string
  children: React.ReactNode
}

const Notice = ({ count, title, lines, className, testId, children }: NoticeProps) => (
  <div
    className={classNames(
      'absolute inset-0 z-40 flex animate-mask-in backdrop-blur-[6px] flex-col items-center justify-center px-(--tv-ritual-page-x) text-center',
      className,
    )}
    {...testIdProps(testId)}
  >
    <p className="font-body text-13 text-ink-faint tracking-[0.1em]">已连续 {count} 次无效</p>
    <h2 className="mt-14 mb-16 font-brush text-34 text-ink">{title}</h2>
    {lines.map(line => (
      <p key={line} className="font-body text-15 text-ink-soft leading-[1.9]">
        {line}
      </p>
    ))}
    {children}
  </div>
)
