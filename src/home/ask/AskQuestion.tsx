/*
 * Provides the question field with its counter, and the list of example questions below it.
 * Neither keeps state: the text comes in as a prop, and both typing and picking an example report
 * a whole question to the parent.
 */
import { TextField } from '@/ui/fields/TextField.tsx'
import { Icon } from '@/ui/Icon.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { exampleQuestions } from './askState.ts'

/**
 * Goes to the field as its limit and to the counter as its total. The counter counts code points,
 * so 𠮷田 counts as 2 although its string length is 3.
 */
const QUESTION_MAX_LENGTH = 70

interface AskQuestionProps {
  value: string
  isSending: boolean
  onInput: (question: string) => void
  onConfirm: () => void
}

export const AskQuestion = ({ value, isSending, onInput, onConfirm }: AskQuestionProps) => (
  <div className="mt-12 tv-glass-card rounded-12 px-14 pt-10 pb-6">
    <TextField
      multiline
      className="min-h-44 bg-transparent text-15 leading-[1.5]"
      placeholder="想问什么，写在这里…"
      value={value}
      maxLength={QUESTION_MAX_LENGTH}
      disabled={isSending}
      onInput={onInput}
      onConfirm={onConfirm}
      testId="ask.input"
    />
    <p className="text-right font-ui text-10 text-ink-warm-42 tabular-nums leading-[1.4]">
      {Array.from(value).length}/{QUESTION_MAX_LENGTH}
    </p>
  </div>
)

interface ExampleQuestionsProps {
  sel: number
  /**
   * False asks for examples about others; a skill that has none gives the same ones either way.
   */
  isAboutMe: boolean
  /**
   * Gets the text of the example, which is also the row's React key, so a list must not repeat
   * one. AskPage only puts it into the field; sending takes a further tap.
   */
  onPick: (question: string) => void
}

/** For whoever doesn't know how to put it. */
export const ExampleQuestions = ({ sel, isAboutMe, onPick }: ExampleQuestionsProps) => (
  <div className="mt-8 font-keben">
    {exampleQuestions(sel, isAboutMe).map(question => (
      <button
        key={question}
        type="button"
        className="flex h-36 w-full items-center gap-12 px-4 text-left not-last:border-hair-ink-06 not-last:border-b"
        onClick={() => onPick(question)}
        {...testIdProps('ask.scene')}
      >
        <span className="min-w-0 flex-1 truncate text-13 text-ink-warm-70">{question}</span>
        <span className="flex shrink-0 items-center gap-2 text-11 text-ochre-d">
          去提问
          <Icon name="chevron-right" color="ochre-d" size={11} />
        </span>
      </button>
    ))}
  </div>
)
