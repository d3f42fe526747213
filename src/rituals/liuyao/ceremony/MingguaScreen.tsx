/*
 * Leads through the prayer line by line and calls onDone after a short fade. One number, `line`,
 * drives the picture, the roller, the button and the counter, and a tap anywhere in the column
 * raises it. On the last line a tap sets `isSaid` instead, which starts both the fade and its
 * timer. Further taps then change nothing.
 */
import { useEffect, useEffectEvent, useState } from 'react'
import { clock } from '@/shared/clock.ts'
import { classNames } from '@/ui/classNames.ts'
import { Phrases } from '@/ui/Phrases.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { designPx } from '@/ui/tokens/designPx.ts'
import { RitualScreenColumn } from '../../kit/RitualScreenColumn.tsx'
import { CoinFace } from '../../kit/throwing/CoinFace.tsx'
import { LiuyaoAskCard } from '../../kit/throwing/LiuyaoAskCard.tsx'
import { LIUYAO_IMAGES, preloadLiuyaoImages } from '../../kit/throwing/liuyaoImages.ts'
import { PRAYER_LINES } from './prayer.ts'
import './ceremony.css'

const FADE_OUT_MS = 460
const ROW = 72

/** 鸣卦: the user reads the prayer aloud, a tap after each line. */
export function MingguaScreen({ question, onDone }: { question?: string; onDone: () => void }) {
  // Counts from 1, as the user reads it, so the entry in PRAYER_LINES is at `line - 1`. It stops
  // at the length of the list, because the last tap no longer raises it.
  const [line, setLine] = useState(1)
  const [isSaid, setSaid] = useState(false)
  const isLast = line === PRAYER_LINES.length
  // Reads the latest onDone when the timer fires, so a parent that passes a new function on each
  // render does not restart the fade.
  const finish = useEffectEvent(onDone)
  useEffect(preloadLiuyaoImages, [])
  useEffect(() => {
    // Returns the timer's cancel function as the cleanup, so a screen that is taken away early
    // does not call onDone.
    if (isSaid) return clock.after(FADE_OUT_MS, () => finish())
  }, [isSaid])

  return (
    <RitualScreenColumn
      className={classNames(
        'tv-ceremony tv-minggua cursor-pointer select-none items-center',
        isSaid && 'tv-ceremony-leaving',
      )}
      testId="chat.liuyao.minggua"
    >
      <div
        role="none"
        className="flex w-full flex-1 flex-col items-center px-(--tv-ritual-page-x)"
        onClick={() => (isLast ? setSaid(true) : setLine(line + 1))}
      >
        <LiuyaoAskCard q={question} />
        <div className="min-h-12 flex-1" />
        <PrayerPicture line={line} />
        <h1 className="font-brush text-26 text-ink leading-[1.3]">鸣 卦</h1>
        <p className="mt-6 font-body text-13 text-ink-soft tracking-[0.06em]">屏气凝神 · 念出声金色那一句</p>
        <PrayerRoller line={line} />
        <button
          type="button"
          className={classNames(
            'mt-18 flex h-46 min-w-196 items-center justify-center rounded-full border px-24 font-body text-16 transition-colors duration-500',
            isLast ? 'border-cinnabar bg-cinnabar text-on-fill' : 'border-ink/25 text-ink',
          )}
          {...testIdProps('chat.liuyao.minggua-advance')}
        >
          {isLast ? '礼成 · 卦由心起' : '已念，下一句'}
        </button>
        <p className="mt-12 font-body text-12 text-ink-faint">
          第 {line} / {PRAYER_LINES.length} 句 · 鸣卦祝词
        </p>
        <div className="min-h-12 flex-2" />
      </div>
    </RitualScreenColumn>
  )
}

/** Each picture comes up out of a blur. */
function PrayerPicture({ line }: { line: number }) {
  // Undefined for a line without a coin, which shows the censer. The coin is also the key below: a
  // change of picture mounts a new element and plays its entrance again, while neighbouring lines
  // with the same picture keep theirs.
  const coin = PRAYER_LINES[line - 1]?.coin
  return (
    <div className="mb-14 flex h-132 shrink-0 items-center justify-center">
      <div key={coin ?? 'censer'} className="tv-prayer-picture">
        {coin ? (
          <CoinFace face={coin} size={108} animClass={coin === 'yin' ? 'tv-coin-turning-over' : undefined} />
        ) : (
          <img src={LIUYAO_IMAGES.censer} alt="" className="mt-20 size-176" />
        )}
        <img
          src={coin ? LIUYAO_IMAGES.coinYang : LIUYAO_IMAGES.censer}
          alt=""
          className={classNames('tv-prayer-blur', !coin && 'mt-20')}
        />
      </div>
    </div>
  )
}

const PrayerRoller = ({ line }: { line: number }) => (
  <div className="tv-prayer-roller">
    <div
      className="tv-prayer-lines"
      style={{ transform: `translateY(${designPx(-ROW / 2 - ROW * (line - 1))})` }}
    >
      {PRAYER_LINES.map(({ t }, index) => {
        // The current line is fully opaque. A neighbour gets 0.42 - 0.16 = 0.26; two rows away
        // would give 0.10, so the floor of 0.14 holds from there on.
        const distance = Math.abs(index + 1 - line)
        const isCurrent = distance === 0
        return (
          <div
            key={t}
            className={classNames('tv-prayer-line', isCurrent && 'tv-prayer-line-current')}
            style={{ opacity: isCurrent ? 1 : Math.max(0.14, 0.42 - 0.16 * distance) }}
            {...(isCurrent && testIdProps('chat.liuyao.minggua-line'))}
          >
            <span>
              {isCurrent && <span className="tv-prayer-badge">念</span>}
              <Phrases>{t}</Phrases>
            </span>
          </div>
        )
      })}
    </div>
  </div>
)
