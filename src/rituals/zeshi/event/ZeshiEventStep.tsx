/*
 * Asks what the day is for, by chips for the listed events and one more for the user's own words.
 * The preset from the conversation fills the selection and the text until the user changes them.
 * From both, the render derives the event to send and a possible refusal, and the button works
 * only with an event and without a refusal. A listed event is sent as its key, own words as
 * trimmed text.
 */
import { useState } from 'react'
import { zeshiRefusalFor } from '@/shared/zeshi/zeshiRefusals.ts'
import { EVENT_TEXT_MAX_LENGTH } from '@/shared/zeshi/zeshiRequest.ts'
import { classNames } from '@/ui/classNames.ts'
import { TextField } from '@/ui/fields/TextField.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { useOwnChoice } from '../useOwnChoice.ts'
import { ZeshiNote, ZeshiSectionLabel, ZeshiStepFrame } from '../ZeshiStepFrame.tsx'
import type { ZeshiEventFrame } from '../zeshiFrame.ts'
import { presetEvent, ZESHI_OTHER_EVENT } from './presetEvent.ts'

interface ZeshiEventStepProps {
  frame: ZeshiEventFrame
  onAnswer: (answer: { event: string }) => void
}

/** What the day is for. */
export function ZeshiEventStep({ frame, onAnswer }: ZeshiEventStepProps) {
  // Computed on each render, so a frame with a new prefill shows through wherever the user has not
  // chosen yet.
  const preset = presetEvent(frame)
  // The first argument identifies the preset. While it stays the same the user's choice holds,
  // also the null from tapping a selected chip again; when the conversation names something else,
  // the new preset takes over.
  const [selected, select] = useOwnChoice(`${preset.selected} ${preset.text}`, preset.selected)
  // Null means that nothing was typed yet. An emptied field is '' and stays empty, because ??
  // falls back to the preset for null but not for ''.
  const [typed, setTyped] = useState<string | null>(null)
  const text = typed ?? preset.text
  const isOther = selected === ZESHI_OTHER_EVENT
  // Only the user's own words are checked; listed events pass without a look.
  const refusal = isOther ? zeshiRefusalFor(text) : null
  // The marker for own words never leaves this step, as the typed text takes its place. Text of
  // blanks alone trims to '', which turns the button off just like no selection.
  const event = isOther ? text.trim() : (selected ?? '')
  const options = [...frame.events, { key: ZESHI_OTHER_EVENT, label: '其它' }]

  return (
    <ZeshiStepFrame
      sub="一件事，问什么时间办"
      cta="下一步 · 定时间"
      ctaOn={event !== '' && !refusal}
      onCta={() => onAnswer({ event })}
      tid="zeshi.event.next"
    >
      <ZeshiSectionLabel>要办什么事</ZeshiSectionLabel>
      <div className="flex flex-wrap gap-10">
        {options.map(({ key, label }) => (
          <EventChip
            key={key}
            label={label}
            selected={key === selected}
            onClick={() => select(key === selected ? null : key)}
            testId={`zeshi.event.${key === ZESHI_OTHER_EVENT ? 'other' : key}`}
          />
        ))}
      </div>
      {isOther && <OwnEventField text={text} onInput={setTyped} />}
      {refusal && (
        <p
          className="mt-16 animate-rise-in border-[rgba(209,91,69,.5)] border-l-2 pl-14 font-body text-14 text-ink-soft leading-[1.9]"
          {...testIdProps('zeshi.event.refusal')}
        >
          {refusal}
        </p>
      )}
      {frame.prefill?.note && <ZeshiNote>{frame.prefill.note}</ZeshiNote>}
    </ZeshiStepFrame>
  )
}

interface EventChipProps {
  label: string
  selected: boolean
  onClick: () => void
  testId: string
}

/**
 * A toggle: the pressed state is set for assistive technology too, not by colour alone.
 */
const EventChip = ({ label, selected, onClick, testId }: EventChipProps) => (
  <button
    type="button"
    aria-pressed={selected}
    className={classNames(
      'tap-area relative rounded-full px-16 py-8 font-body text-15 leading-[1.4] transition-colors',
      selected
        ? 'tv-zeshi-chosen'
        : 'bg-(--tv-input-fill) text-ink-soft ring-(--tv-input-border) ring-1 ring-inset',
    )}
    onClick={onClick}
    {...testIdProps(testId)}
  >
    {label}
  </button>
)

/**
 * The field for own words with a counter that appears once there is text. Spreading the string
 * counts code points, so a character outside the basic plane counts as 1 where length would give
 * 2; presetEvent cuts its text by code points too.
 */
function OwnEventField({ text, onInput }: { text: string; onInput: (text: string) => void }) {
  // The wrapper draws the border around field and counter, while the field's own border is
  // switched off, so the focus has to be tracked here.
  const [isFocused, setFocused] = useState(false)
  return (
    <div
      className={classNames(
        'mt-16 flex animate-rise-in items-center gap-10 rounded-field border bg-(--tv-input-fill) pr-14 transition-colors',
        isFocused ? 'border-(--tv-input-focus)' : 'border-(--tv-input-border)',
      )}
    >
      <TextField
        value={text}
        onInput={onInput}
        maxLength={EVENT_TEXT_MAX_LENGTH}
        onFocus={() => setFocused(true)}
        onBlur={() => setFocused(false)}
        placeholder="想办的事，一句话写下"
        confirmType="done"
        className="border-0! bg-transparent! shadow-none!"
        testId="zeshi.event.other-input"
      />
      {text && (
        <span className="shrink-0 font-ui text-12 text-ink-faint tabular-nums">
          {`${[...text].length}/${EVENT_TEXT_MAX_LENGTH}`}
        </span>
      )}
    </div>
  )
}
