/*
 * Lays out what is about to be matched: the relation and its stage, then the user's line and the
 * other person's. It keeps no state and only reports which way the user takes, confirming or
 * correcting the other person. If the other's birth hour is unknown, that is said twice, in their
 * line and in a note below, yet confirming stays possible.
 */
import { HEPAN_RELATION_LABELS, HEPAN_STAGE_LABELS } from '@/shared/hepanRelations.ts'
import { classNames } from '@/ui/classNames.ts'
import { QuietLink } from '../kit/QuietLink.tsx'
import { RitualBottomButton } from '../kit/RitualBottomButton.tsx'
import { RitualCheckScreen } from '../kit/RitualCheckScreen.tsx'
import type { HepanConfirmView } from './hepanView.ts'

interface HepanConfirmScreenProps {
  view: HepanConfirmView
  onYes: () => void
  /** Something about the other person is wrong, or it's the wrong one. */
  onEdit: () => void
}

/** Both persons, before their charts are matched. */
export const HepanConfirmScreen = ({ view, onYes, onEdit }: HepanConfirmScreenProps) => {
  // Stage labels are kept per relation, so the relation is looked up first and the stage within
  // it. Where the user's label is empty, '我' stands in; the fallback uses || because ?? would let
  // '' through.
  const { relation, stage, a, b } = view
  return (
    <RitualCheckScreen testId="hepan-confirm">
      <p className="font-body text-12 text-ink-faint tracking-[0.24em]">八 字 合 盘</p>
      <div className="mt-24 w-full max-w-320 rounded-16 border border-hair bg-paper-card px-18">
        <div className="flex items-baseline justify-between border-hair border-b py-14 font-body">
          <span className="font-brush text-20 text-ink">{HEPAN_RELATION_LABELS[relation]}</span>
          <span className="text-13 text-ink-soft">{HEPAN_STAGE_LABELS[relation][stage]}</span>
        </div>
        <PersonLine badge="你" label={a.subjectLabel || '我'} summary={a.birthSummary} />
        <PersonLine
          badge="TA"
          isOther
          label={b.subjectLabel}
          summary={`${b.birthSummary}${b.hourKnown ? '' : ' · 时辰未知'}`}
        />
      </div>
      {!b.hourKnown && (
        <p className="mt-14 font-body text-12 text-amber-warm">TA 时辰未知——按六字合参，补全更准。</p>
      )}
      <div className="mt-22">
        <QuietLink onClick={onEdit} testId="hepan-confirm.edit">
          改 TA 的信息
        </QuietLink>
      </div>
      <RitualBottomButton onClick={onYes} testId="hepan-confirm.yes">
        信息没错 · 开始合
      </RitualBottomButton>
    </RitualCheckScreen>
  )
}

interface PersonLineProps {
  badge: string
  /**
   * Picks the colours of the badge and nothing else; left out, the badge is plain.
   */
  isOther?: boolean
  label: string
  summary: string
}

/**
 * The min-w-0 lets the text column shrink below the width of its content, which a flex item
 * otherwise won't do. Without it truncate couldn't cut a long label.
 */
const PersonLine = ({ badge, isOther, label, summary }: PersonLineProps) => (
  <div className="flex items-center gap-14 border-hair border-b py-16 last:border-b-0">
    <span
      className={classNames(
        'flex size-38 shrink-0 items-center justify-center rounded-full border font-body text-14',
        isOther ? 'border-cinnabar/60 bg-cinnabar/15 text-cinnabar-2' : 'border-hair-2 text-ink-soft',
      )}
    >
      {badge}
    </span>
    <span className="flex min-w-0 flex-col gap-4">
      <span className="truncate font-body text-17 text-ink">{label}</span>
      <span className="font-body text-12 text-ink-faint tabular-nums">{summary}</span>
    </span>
  </div>
)
