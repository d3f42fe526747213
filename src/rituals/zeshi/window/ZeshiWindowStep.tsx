/*
 * Asks how many days ahead to look and, if the user likes, for a day they have in mind. Both
 * answers start from the frame and can be replaced by the user's own choice, which lasts until the
 * question behind it changes. The picker takes the place of the candidate line while it is open,
 * and a confirmed day goes into the shared candidate state. The button is always on, because the
 * window has a preset and the candidate may be missing.
 */
import { useState } from 'react'
import { ZESHI_WINDOWS, type ZeshiWindowDays } from '@/shared/zeshi/zeshiRequest.ts'
import { classNames } from '@/ui/classNames.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { useOwnChoice } from '../useOwnChoice.ts'
import { formatZeshiCandidate, type ZeshiCandidate } from '../ZeshiCandidate.ts'
import { ZeshiNote, ZeshiSectionLabel, ZeshiStepFrame } from '../ZeshiStepFrame.tsx'
import type { ZeshiWindowFrame } from '../zeshiFrame.ts'
import { useZeshiCandidate } from './useZeshiCandidate.ts'
import { ZeshiCandidatePicker } from './ZeshiCandidatePicker.tsx'
import { zeshiEventGranularity } from './zeshiDays.ts'

/**
 * Keyed by the type of the allowed lengths, so the type checker asks for a name when a length is
 * added.
 */
const WINDOW_NAMES: Record<ZeshiWindowDays, string> = { 14: '两周内', 30: '一个月内', 60: '两个月内' }

interface ZeshiWindowStepProps {
  frame: ZeshiWindowFrame
  /**
   * Without a day in mind the candidate field is left out of the answer, not sent as null.
   */
  onAnswer: (answer: { windowDays: number; candidate?: ZeshiCandidate }) => void
}

/** How far ahead to look, and the day that the user thinks of already. */
export function ZeshiWindowStep({ frame, onAnswer }: ZeshiWindowStepProps) {
  const { event, note, minDate, maxDate, windowDays: preset } = frame
  // The proposed length is part of the question here, unlike for the candidate: when the proposal
  // goes from 30 to 60, the new one replaces what the user tapped, while a newly heard day leaves
  // their own day alone.
  const [windowDays, setWindowDays] = useOwnChoice(`${minDate} ${maxDate} ${event} ${preset}`, preset)
  // The candidate is already cut to the precision of the event and lies within dates if it was
  // proposed, so it can be shown and sent as it is.
  const { dates, candidate, setCandidate } = useZeshiCandidate(frame)
  // Only tells which of the two views shows. The draft lives in the picker, so continuing while it
  // is open sends the last stored candidate and not the wheels' position.
  const [isPicking, setPicking] = useState(false)
  // Used for the wheels of the picker and for the label of the candidate, so both speak of the
  // same precision.
  const granularity = zeshiEventGranularity(event)

  return (
    <ZeshiStepFrame
      sub={event}
      cta="下一步 · 核对生辰"
      ctaOn
      onCta={() => onAnswer({ windowDays, ...(candidate && { candidate }) })}
      tid="zeshi.window.next"
    >
      {note && <ZeshiNote testId="zeshi.window.semantic-note">{note}</ZeshiNote>}
      <ZeshiSectionLabel>看多远</ZeshiSectionLabel>
      <div className="flex gap-10">
        {ZESHI_WINDOWS.map(days => (
          <button
            key={days}
            type="button"
            aria-pressed={days === windowDays}
            className={classNames(
              'h-56 flex-1 rounded-14 font-body text-15 transition-colors',
              days === windowDays
                ? 'tv-zeshi-chosen'
                : 'bg-paper-card text-ink-soft ring-1 ring-hair ring-inset',
            )}
            onClick={() => setWindowDays(days)}
            {...testIdProps(`zeshi.window.${days}`)}
          >
            {WINDOW_NAMES[days]}
          </button>
        ))}
      </div>
      <ZeshiSectionLabel>候选日（可不选）</ZeshiSectionLabel>
      {isPicking ? (
        <ZeshiCandidatePicker
          dates={dates}
          candidate={candidate}
          granularity={granularity}
          onCancel={() => setPicking(false)}
          onConfirm={picked => {
            // Stored as the user's own choice for the present range and event; from then on it
            // outranks what the conversation proposes.
            setCandidate(picked)
            setPicking(false)
          }}
        />
      ) : (
        <div className="flex gap-10">
          <button
            type="button"
            className={classNames(
              'h-52 min-w-0 flex-1 truncate rounded-14 px-16 font-body text-15 tabular-nums',
              candidate ? 'tv-zeshi-chosen' : 'border border-hair border-dashed text-ink-soft',
            )}
            onClick={() => setPicking(true)}
            {...testIdProps('zeshi.window.candidate-toggle')}
          >
            {candidate ? `候选 · ${formatZeshiCandidate(candidate, granularity)}` : '心里有个日子？点开选 ›'}
          </button>
          {candidate && (
            <button
              type="button"
              className="h-52 shrink-0 rounded-14 border border-hair px-18 font-body text-14 text-ink-soft"
              onClick={() => setCandidate(null)}
              {...testIdProps('zeshi.window.candidate-clear')}
            >
              清除
            </button>
          )}
        </div>
      )}
    </ZeshiStepFrame>
  )
}
