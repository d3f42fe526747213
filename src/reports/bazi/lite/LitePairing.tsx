/*
 * Provides a heading and two kinds of row that set badges before a run of words. LitePairingRow
 * gets its badge colours from the caller as classes, while LiteTradeRow works them out from the
 * name of each element. Both leave the words to the same component, so these look alike in either
 * row.
 */
import { hexToRgba } from '@/reports/kit/colorText.ts'
import { useThemeColor } from '@/reports/kit/useThemeColor.ts'
import { elementKeyInText } from '@/shared/charts/chartSymbols.ts'
import { classNames } from '@/ui/classNames.ts'
import { wuxingHex } from '@/ui/tokens/wuxing.ts'
import type { TradePairing } from '../data/MingshuReportData.ts'

export const LitePairingHeader = ({ label }: { label: string }) => (
  <h3 className="mt-18 mb-10 flex select-none items-center gap-10 font-body text-13 text-wuxing-jin tracking-[0.3em]">
    {label}
    <span className="h-px flex-1 bg-linear-to-r from-hair to-transparent" />
  </h3>
)

const BADGE = 'rounded-6 border px-8 py-2 font-body text-13 leading-normal'

/**
 * Returns a bare array without a wrapper, so that the words are direct children of the row's flex
 * box and wrap together with the badges.
 */
const Words = ({ words }: { words: readonly string[] }) =>
  words.map((word, index) => (
    <span
      // biome-ignore lint/suspicious/noArrayIndexKey: a word may come twice
      key={index}
      className="rounded-full bg-paper px-10 py-3 font-body text-13 text-ink-soft leading-normal"
    >
      {word}
    </span>
  ))

interface LitePairingRowProps {
  badge: string
  badgeClass: string
  words: readonly string[]
}

export const LitePairingRow = ({ badge, badgeClass, words }: LitePairingRowProps) => (
  <div className="mt-8 flex flex-wrap items-center gap-8">
    <span className={classNames(BADGE, badgeClass)}>{badge}</span>
    <Words words={words} />
  </div>
)

/** Trades for whoever needs these elements. */
export function LiteTradeRow({ elements, words }: TradePairing) {
  const themed = useThemeColor()
  return (
    <div className="mt-8 flex flex-wrap items-center gap-8">
      {elements.map((element, index) => {
        // A name without a known element gives an empty key, which || turns into 'jin' and ??
        // would let through. Fill and border are then made from the themed colour, at 9 and 24
        // percent opacity.
        const color = themed(wuxingHex[elementKeyInText(element) || 'jin'])
        return (
          <span
            // biome-ignore lint/suspicious/noArrayIndexKey: an element may come twice
            key={index}
            className={BADGE}
            style={{ color, background: hexToRgba(color, 0.09), borderColor: hexToRgba(color, 0.24) }}
          >
            近{element}
          </span>
        )
      })}
      <Words words={words} />
    </div>
  )
}
