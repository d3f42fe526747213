import { GuaLine } from '../GuaLine.tsx'
import { type RecapCardProps, RecapFrame } from './RecapFrame.tsx'

export interface GuaCardData {
  /** 1 for yang, 0 for yin, from the bottom up. */
  lines: readonly number[]
  name: string
  judge: string
  /** Upper and lower trigram with their elements. */
  up?: string
  lo?: string
  upWx?: string
  loWx?: string
  trendText?: string
  /** The moving line, counted from 1 at the bottom. */
  dong?: number | null
}

/** A cast hexagram; a tap opens what the master wrote about it. */
export const GuaCard = ({
  lines,
  name,
  judge,
  up,
  lo,
  upWx,
  loWx,
  trendText,
  dong,
  ...card
}: GuaCardData & RecapCardProps) => (
  <RecapFrame kind="guashu" {...card}>
    <div className="flex flex-col items-center">
      <span className="font-chat text-12 text-ink-faint tracking-[0.1em]">栖岩解象 · 六爻</span>
      <div className="mt-14 flex flex-col-reverse gap-7">
        {lines.map((line, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the place of a line is its identity
          <GuaLine key={index} yang={line === 1} w={78} moving={dong === index + 1} />
        ))}
      </div>
      <span className="tv-gua-name mt-12 font-brush text-24 text-ink leading-[1.3]">{name}</span>
      {up && lo && (
        <span className="mt-4 text-center font-chat text-13 text-ink-soft">
          上{up}（{upWx}） · 下{lo}（{loWx}）
        </span>
      )}
      {judge && (
        <span className="tv-gua-ji mt-10 rounded-full border border-cinnabar px-12 py-3 text-center font-chat text-13 text-cinnabar">
          {judge}
        </span>
      )}
      {trendText && (
        <p className="mt-12 self-stretch text-left font-chat text-14 text-ink-soft leading-[1.7]">
          {trendText}
        </p>
      )}
    </div>
  </RecapFrame>
)
