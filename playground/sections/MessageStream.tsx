import { useEffect, useMemo, useState } from 'react'
import type { ChatMessageRecord } from '@/chat/engine/messages/ChatMessageRecord.ts'
import { ChatMessage } from '@/chat/page/messages/ChatMessage.tsx'
import { clock } from '@/shared/clock.ts'
import { Button } from '@/ui/Button.tsx'
import { LONG_ANSWER } from '../samples/longAnswer.ts'

const HISTORY_LENGTH = 199
const ANSWER_LENGTH = 6000
/** The chat hands over new text at this pace. */
const FLUSH_MS = 60
const CHARACTERS_PER_FLUSH = 10

const ANSWER = `${LONG_ANSWER}\n\n`.repeat(9).slice(0, ANSWER_LENGTH)
const PARAGRAPHS = LONG_ANSWER.split('\n\n')

const HISTORY = Array.from(
  { length: HISTORY_LENGTH },
  (_, i): ChatMessageRecord => ({
    id: `load-${i}`,
    role: i % 2 ? 'avatar' : 'user',
    text: i % 2 ? (PARAGRAPHS[i % PARAGRAPHS.length] ?? '') : '那我什么时候动身合适？',
    createdAt: 0,
  }),
)

/** A long answer arriving at the end of a long conversation, as messages and as plain text to compare with. */
export function MessageStream() {
  const [kind, setKind] = useState<'messages' | 'plain' | null>(null)
  return (
    <div className="flex flex-col gap-16">
      <div className="flex gap-8">
        <Button variant="secondary" onClick={() => setKind('messages')} data-testid="stream.messages">
          stream
        </Button>
        <Button variant="secondary" onClick={() => setKind('plain')} data-testid="stream.plain">
          as plain text
        </Button>
        <Button variant="secondary" onClick={() => setKind(null)} data-testid="stream.stop">
          stop
        </Button>
      </div>
      {kind && (
        <div className="flex h-500 flex-col-reverse overflow-y-auto">
          <div className="flex flex-col gap-16">
            {HISTORY.map(message => (
              <ChatMessage key={message.id} message={message} />
            ))}
            {kind === 'messages' ? <StreamedMessage /> : <PlainText />}
          </div>
        </div>
      )}
    </div>
  )
}

function useGrowingLength(step: number, everyMs: number): number {
  const [length, setLength] = useState(0)
  useEffect(
    () => clock.every(everyMs, () => setLength(current => Math.min(ANSWER_LENGTH, current + step))),
    [step, everyMs],
  )
  return length
}

function StreamedMessage() {
  const length = useGrowingLength(CHARACTERS_PER_FLUSH, FLUSH_MS)
  const message = useMemo(
    (): ChatMessageRecord => ({
      id: 'load-answer',
      role: 'avatar',
      text: ANSWER.slice(0, length),
      createdAt: 0,
    }),
    [length],
  )
  return (
    <>
      <ChatMessage message={message} streaming={length < ANSWER_LENGTH} />
      <span data-testid="stream.length">{length}</span>
    </>
  )
}

function PlainText() {
  const length = useGrowingLength(CHARACTERS_PER_FLUSH / 2, FLUSH_MS / 2)
  return (
    <>
      <div
        className="whitespace-pre-line bg-paper-bright p-12 font-chat leading-[1.7]"
        style={{ width: '78%' }}
      >
        {ANSWER.slice(0, length)}
      </div>
      <span data-testid="stream.length">{length}</span>
    </>
  )
}
