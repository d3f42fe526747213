/*
 * Shows the text field in its single-line states and as a multi-line chat composer. Every editable
 * field is controlled: typed text goes through a setter into local state and comes back as the
 * value. The composer moves its text into a list of sent messages on confirm, and prints both so
 * that tests can read them by test id.
 */
import { useState } from 'react'
import { Button } from '@/ui/Button.tsx'
import { TextField } from '@/ui/fields/TextField.tsx'
import { Example } from '../Example.tsx'

/** One line, and the many lines of the chat's composer. */
export const TextFields = () => (
  <div className="flex flex-col gap-24">
    <SingleLines />
    <Composer />
  </div>
)

function SingleLines() {
  const [name, setName] = useState('')
  // Holds the filtered text, so what the field shows is what survived the filter. Non-digits go
  // first and the cut to 11 comes after, so separators use up none of the places: "1a2-3" becomes
  // "123".
  const [digits, setDigits] = useState('')
  return (
    <Example label="single line: empty · digits only · emphasised · disabled">
      <TextField value={name} onInput={setName} placeholder="给这个对话起个名字" testId="fields.name" />
      <TextField
        value={digits}
        onInput={text => setDigits(text.replace(/\D/g, '').slice(0, 11))}
        placeholder="手机号"
        testId="fields.digits"
      />
      <TextField value="年龄须在 1 到 120 之间" emphasis />
      <TextField value="" placeholder="账号已被封禁" disabled />
    </Example>
  )
}

function Composer() {
  const [text, setText] = useState('')
  const [sent, setSent] = useState<string[]>([])
  // Appends through the updater form, so the new message lands on the latest list, while the text
  // comes from the current render. Clearing the field afterwards does not affect the message
  // already taken.
  const send = () => {
    setSent(earlier => [...earlier, text])
    setText('')
  }
  return (
    <Example label="many lines: Enter sends, 20 characters at most, grows up to 120 px">
      <div className="flex items-end gap-8 rounded-field border border-hair bg-paper-card px-12 py-10">
        <TextField
          multiline
          value={text}
          onInput={setText}
          onConfirm={send}
          maxLength={20}
          maxHeight={120}
          placeholder="跟老师说说…"
          testId="fields.composer"
        />
      </div>
      <div className="flex flex-wrap items-center gap-8">
        <Button variant="secondary" onClick={() => setText('')} data-testid="fields.clear">
          清空
        </Button>
        <Button variant="secondary" onClick={() => setText('引用的一句话')} data-testid="fields.prefill">
          引用
        </Button>
        <span className="ml-auto font-ui text-12 text-ink-faint" data-testid="fields.text">
          {text}
        </span>
      </div>
      <ol className="font-body text-14 text-ink-soft" data-testid="fields.sent">
        {sent.map((message, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the list only grows
          <li key={index}>{message}</li>
        ))}
      </ol>
    </Example>
  )
}
