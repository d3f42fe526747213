/*
 * Draws the photo of a titled-text report with its kind, its marks and either a summary band or a
 * hint to tap. The selected index lives here and is shared with the marks, which report taps back
 * through onSelect.
 */
import { useState } from 'react'
import type { GuanxiangBranch } from '@/shared/reports/reportTypes.ts'
import type { PhotoAnchor } from '../data/GuanxiangReportData.ts'
import { guanxiangKindTag } from '../data/guanxiangVocabulary.ts'
import { AnchorMarks } from './AnchorMarks.tsx'
import { layoutAnchorLabels } from './layoutAnchorLabels.ts'
import { KindTag, PhotoBox, SummaryBand } from './PhotoBox.tsx'

interface GuanxiangNarrativeCanvasProps {
  photoUrl: string | null
  anchors: readonly PhotoAnchor[]
  variant: GuanxiangBranch
  oneLiner?: string
  alt: string
}

/** The photo of a report in titled texts. A palm carries no marks there. */
export function GuanxiangNarrativeCanvas({
  photoUrl,
  anchors,
  variant,
  oneLiner,
  alt,
}: GuanxiangNarrativeCanvasProps) {
  // Nothing is selected at first, so the hint can show. It hides while a mark is selected and
  // returns when that mark is tapped again.
  const [selected, setSelected] = useState<number | null>(null)
  // Without placements a palm gets neither marks nor the hint, even if anchors were passed.
  const placements = variant === 'palm' ? [] : layoutAnchorLabels(anchors)
  return (
    <PhotoBox photoUrl={photoUrl} alt={alt}>
      <KindTag>{guanxiangKindTag[variant]}</KindTag>
      <AnchorMarks anchors={anchors} placements={placements} selected={selected} onSelect={setSelected} />
      {oneLiner && <SummaryBand text={oneLiner} />}
      {!oneLiner && placements.length > 0 && selected === null && (
        <p className="pointer-events-none absolute bottom-12 left-12 rounded-full bg-[rgba(20,15,10,0.5)] px-10 py-5 text-11 text-on-fill leading-none">
          {alt} · 点标注看部位
        </p>
      )}
    </PhotoBox>
  )
}
