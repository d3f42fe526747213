/*
 * Asks for the question and hands it on once it holds more than blanks. The text lives in this
 * screen; typing and picking an example both go through change, which also tells the parent. The
 * trimmed text decides whether the button works, how the border looks and whether examples are
 * offered.
 */
import { useEffect, useState } from 'react'
import { hideKeyboard } from '@/platform/hideKeyboard.ts'
import { clock } from '@/shared/clock.ts'
import { classNames } from '@/ui/classNames.ts'
import { TextField } from '@/ui/fields/TextField.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { RitualBottomButton } from '../../kit/RitualBottomButton.tsx'
import { RitualScreenColumn } from '../../kit/RitualScreenColumn.tsx'
import { pickPresetQuestions } from './presetQuestions.ts'
import './question.css'

/** The keyboard comes up once the room has stopped moving. */
const FOCUS_DELAY_MS = 220

interface LiuyaoQuestionScreenProps {
  /** Absent when the user asks for themself. */
  subjectName?: string
  /**
   * Read on the first render only; a later change doesn't replace what the user has typed.
   */
  prefill?: string
  pending?: boolean
  /**
   * Gets the text as it stands, blanks included, and also when an example is picked.
   */
  onInput?: (text: string) => void
  /**
   * Gets the trimmed question, which is never empty because the button is disabled until then.
   */
  onConfirm: (question: string) => void
}

/** The one question that the hexagram answers. */
export function LiuyaoQuestionScreen({
  subjectName,
  prefill = '',
  pending = false,
  onInput,
  onConfirm,
}: LiuyaoQuestionScreenProps) {
  const [text, setText] = useState(prefill)
  const [isFocusWanted, setFocusWanted] = useState(false)
  // The effect returns what clock.after gives back, which cancels the wait if the screen goes away
  // first.
  useEffect(() => clock.after(FOCUS_DELAY_MS, () => setFocusWanted(true)), [])
  // Blanks alone count as no question: the button stays disabled and the examples stay on offer.
  const question = text.trim()

  // Reporting picked examples here as well keeps the parent's copy equal to the field.
  function change(text: string) {
    setText(text)
    onInput?.(text)
  }

  return (
    <RitualScreenColumn className="tv-question animate-mask-in px-(--tv-ritual-page-x)">
      {/* Gives way first when the keyboard takes its room. */}
      <div className="min-h-40 shrink-1000 basis-[30%]" />
      <h1 className="mb-18 shrink-0 text-balance text-center font-brush text-26 text-ink leading-[1.4]">
        {subjectName ? `为 ${subjectName} 问卦` : '所问何事'}
      </h1>
      <div
        className={classNames(
          'shrink-0 rounded-16 border bg-(--tv-input-fill) px-16 py-14 transition-colors',
          question ? 'border-(--tv-input-focus)' : 'border-(--tv-input-border)',
        )}
      >
        <TextField
          multiline
          value={text}
          onInput={change}
          placeholder="写下要问的那件事"
          focusRequest={isFocusWanted}
          className="min-h-84 text-[1.15rem] leading-[1.6]"
          maxHeight={180}
          testId="chat.liuyao.question-input"
        />
      </div>
      <ExampleQuestions isHidden={question !== ''} onPick={change} />
      <RitualBottomButton
        disabled={!question || pending}
        onClick={() => onConfirm(question)}
        className="tv-question-submit"
        testId="chat.liuyao.question-submit"
      >
        问卦
      </RitualBottomButton>
    </RitualScreenColumn>
  )
}

/** For a user who doesn't know what to ask. Keeps its place while it is hidden, so that nothing below jumps. */
function ExampleQuestions({ isHidden, onPick }: { isHidden: boolean; onPick: (question: string) => void }) {
  // Drawn once through the initializer, so typing, which renders this again, doesn't swap the
  // examples.
  const [examples, setExamples] = useState(() => pickPresetQuestions())
  const [isOpen, setOpen] = useState(false)
  // Rendering nothing still keeps the component mounted. When the field is emptied, the same
  // examples come back, open or closed as they were.
  if (isHidden) return null
  if (!isOpen) {
    return (
      <button
        type="button"
        className="mt-10 shrink-0 self-center p-6 font-body text-14 text-ink-soft"
        onClick={() => {
          // The open list needs the room that the keyboard takes up.
          hideKeyboard()
          setOpen(true)
        }}
        {...testIdProps('chat.liuyao.question-tips-toggle')}
      >
        不知道问什么？看看示例 ▾
      </button>
    )
  }
  // With min-h-0 the list may become shorter than its content and scroll inside itself when space
  // is tight. The question serves as the key, which works because no question appears twice in a
  // draw.
  return (
    <div
      className="mt-12 min-h-0 animate-mask-in overflow-y-auto overscroll-contain"
      {...testIdProps('chat.liuyao.question-tips')}
    >
      {examples.map(example => (
        <button
          key={example}
          type="button"
          className="block w-full border-hair border-b py-11 text-left font-body text-15 text-ink-soft active:text-ink"
          onClick={() => onPick(example)}
          {...testIdProps('chat.liuyao.question-preset')}
        >
          {example}
        </button>
      ))}
      <div className="mt-8 flex justify-between font-body text-13 text-ink-faint">
        <button
          type="button"
          className="p-6"
          onClick={() => setExamples(pickPresetQuestions())}
          {...testIdProps('chat.liuyao.question-tips-shuffle')}
        >
          ↻ 换一批
        </button>
        <button
          type="button"
          className="p-6"
          onClick={() => setOpen(false)}
          {...testIdProps('chat.liuyao.question-tips-collapse')}
        >
          收起 ▴
        </button>
      </div>
    </div>
  )
}
