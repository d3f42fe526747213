/*
 * Draws the photo of a structured report with its kind, clarity grade, marks and summary, and
 * opens the reading of the selected mark underneath. The anchors are laid out into label
 * placements, and both the marks and the reading find their anchor by the same index. That index
 * is the only state. It starts at the first named label, so a reading can be visible before any
 * tap.
 */
import { useState } from 'react'
import { InfoTip } from '@/ui/layers/InfoTip.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import type { GuanxiangStructuredReport, PhotoAnchor } from '../data/GuanxiangReportData.ts'
import { GUANXIANG_INFO_TEXTS, guanxiangKindTag, photoClarityLabel } from '../data/guanxiangVocabulary.ts'
import { AnchorMarks } from './AnchorMarks.tsx'
import { type AnchorLabelPlacement, layoutAnchorLabels } from './layoutAnchorLabels.ts'
import { KindTag, PhotoBox, SummaryBand } from './PhotoBox.tsx'

interface GuanxiangPhotoCanvasProps
  extends Pick<GuanxiangStructuredReport, 'variant' | 'photoClarity' | 'cardSummary'> {
  photoUrl: string | null
  anchors: readonly PhotoAnchor[]
}

/** The photo of a report with dimensions, and below it what the selected mark says. */
export function GuanxiangPhotoCanvas({
  photoUrl,
  anchors,
  variant,
  photoClarity,
  cardSummary,
}: GuanxiangPhotoCanvasProps) {
  const isPalm = variant === 'palm'
  // Recomputed on each render from the anchors; a palm asks the layout for split pairs and also
  // gets tappable zones.
  const placements = layoutAnchorLabels(anchors, { splitPairs: isPalm })
  // The function runs on the first render only. If the anchors change later, the selected index
  // stays and then points into the new list.
  const [selected, setSelected] = useState(() => firstLabel(placements, anchors))
  // Compared with null because index 0 is a valid selection. With nothing selected, or an index
  // past the end, all three are undefined and the panel below the photo is left out.
  const { part, detail, reading } = (selected !== null && anchors[selected]) || {}
  return (
    <div {...testIdProps('guanxiang.report.canvas.wrap')}>
      <PhotoBox photoUrl={photoUrl} alt={`${guanxiangKindTag[variant]}照片`}>
        <KindTag>{guanxiangKindTag[variant]}</KindTag>
        <div
          className="absolute top-8 right-8 z-20 flex items-center gap-5 rounded-full bg-[rgba(20,15,10,0.62)] py-5 pr-6 pl-9 text-11 text-on-fill leading-none"
          {...testIdProps('guanxiang.report.canvas.fc-grade')}
        >
          照片清晰度 {photoClarityLabel[photoClarity]}
          <InfoTip lines={GUANXIANG_INFO_TEXTS.clarity} tone="light" tid="guanxiang.report.info.clarity" />
        </div>
        <AnchorMarks
          anchors={anchors}
          placements={placements}
          selected={selected}
          onSelect={setSelected}
          hasZones={isPalm}
        />
        <SummaryBand text={cardSummary} />
      </PhotoBox>
      {part && reading && (
        <div
          className="mt-10 rounded-12 border border-hair-soft bg-paper-card px-16 py-14"
          {...testIdProps('guanxiang.report.canvas.reading')}
        >
          <p className="flex select-none items-center gap-8 font-brush text-17 text-ink leading-[1.4]">
            {part}
            {detail && (
              <span className="rounded-full bg-cinnabar-soft px-8 py-3 font-ui text-11 text-cinnabar-d leading-none">
                {detail}
              </span>
            )}
          </p>
          <p className="tv-prose mt-6 text-15 text-ink-soft leading-[1.75]">{reading}</p>
        </div>
      )}
    </div>
  )
}

/** The top label of the left column; of the right one where the left has none. */
function firstLabel(placements: readonly AnchorLabelPlacement[], anchors: readonly PhotoAnchor[]) {
  // Unnamed anchors have no label to tap, so they are not chosen at the start.
  const named = placements.filter(({ index }) => anchors[index]?.part).toSorted((a, b) => a.labelY - b.labelY)
  // The left column wins even if its label is lower: with left labels at 30 and 55 and a right one
  // at 10, the one at 30 is taken. Without any named anchor the result is null.
  return (named.find(({ labelSide }) => labelSide === 'left') ?? named[0])?.index ?? null
}
