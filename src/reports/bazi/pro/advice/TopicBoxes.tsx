/*
 * Draws the small boxes that stand under the topic advice: pairs of pill lists for zodiac signs
 * and for directions and colours, and a single note for 补库. The pair components name their lists
 * and choose a tone, PillBoxes lays them side by side, and Box supplies the common frame.
 */
import type { ReactNode } from 'react'
import type { YearTone } from '../../data/MingshuReportData.ts'
import { TonePill } from '../years/TonePill.tsx'

/** Signs of the zodiac that suit as a partner, and those that don't. */
export function ZodiacMatchBoxes({ heHun: { yi, ji } }: { heHun: { yi: string[]; ji: string[] } }) {
  // The pair disappears when both lists are empty. If one has words, both boxes stay and the empty
  // one shows a dash, which keeps the two columns in balance.
  if (yi.length + ji.length === 0) return null
  return (
    <PillBoxes
      boxes={[
        { title: '宜配生肖', words: yi, tone: 'good' },
        { title: '忌配生肖', words: ji, tone: 'bad' },
      ]}
    />
  )
}

interface FavourableDirectionBoxesProps {
  /**
   * The outer fangWei is the whole record; the inner one is its list of directions, next to the
   * colours.
   */
  fangWei: { fangWei: string[]; colors: string[] }
}

export function FavourableDirectionBoxes({ fangWei: { fangWei, colors } }: FavourableDirectionBoxesProps) {
  if (fangWei.length + colors.length === 0) return null
  return (
    <PillBoxes
      boxes={[
        { title: '有利方位', words: fangWei, tone: 'neutral' },
        { title: '有利颜色', words: colors, tone: 'neutral' },
      ]}
    />
  )
}

/** What the chart lacks, and how to make up for it. */
export function TreasuryNoteBox({ buKu: { missing, note } }: { buKu: { missing: string[]; note?: string } }) {
  // An empty note is replaced as well as a missing one. With missing set to 辰 and 戌 the sentence
  // begins 盘缺 辰戌 库.
  return (
    <Box title="补库">
      <p className="tv-prose text-14 leading-[1.75]">
        {note || `盘缺 ${missing.join('')} 库,宜后天补库固本。`}
      </p>
    </Box>
  )
}

interface PillBox {
  title: string
  /**
   * Each word is also the key of its pill, so a list should not repeat one.
   */
  words: readonly string[]
  tone: YearTone
}

const PillBoxes = ({ boxes }: { boxes: readonly PillBox[] }) => (
  <div className="flex gap-10">
    {boxes.map(({ title, words, tone }) => (
      <Box key={title} title={title}>
        <div className="flex select-none flex-wrap gap-6">
          {words.length === 0 && <span className="text-ink-faint">—</span>}
          {words.map(word => (
            <TonePill key={word} tone={tone} text={word} />
          ))}
        </div>
      </Box>
    ))}
  </div>
)

const Box = ({ title, children }: { title: string; children: ReactNode }) => (
  <div className="mt-12 min-w-0 flex-1 rounded-8 border border-hair-soft bg-paper-bright px-13 pt-10 pb-12">
    <h4 className="mb-6 select-none font-ui text-12 text-ink-faint">{title}</h4>
    {children}
  </div>
)
