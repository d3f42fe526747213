import { type Citation, visibleContentHash } from '@/shared/chat/visibleContentHash.ts'
import { newClientId } from '@/shared/clientId.ts'
import { sleep } from '@/shared/clock.ts'
import { type ContentBlock, newMessage, type StoredMessage, textBlock } from './StoredMessage.ts'

export interface RunEvent {
  event: string
  data: Record<string, unknown>
}

export interface PendingInteractive {
  toolId: string
  toolUseId: string
  payload: Record<string, unknown>
}

export interface RunPlace {
  conversationId: string
  /** The user's message that it answers. */
  mid?: string
  isReportRun?: boolean
  pairedLandingRunId?: string
  /** Divides every pause, so that tests needn't wait. */
  pace?: number
}

const CHARACTERS_PER_DELTA = 3
const DELTA_MS = 45

export type Run = ReturnType<typeof createRun>

/** One piece of work of the master: its script plays on by itself, whoever listens. */
export function createRun(place: RunPlace) {
  const { conversationId, pace = 1 } = place
  const id = newClientId()
  const events: RunEvent[] = []
  const said: { text: string; blocks: ContentBlock[] }[] = []
  let listeners: (() => void)[] = []
  let isOver = false
  const pendingInteractives: PendingInteractive[] = []

  function wake() {
    const woken = listeners
    listeners = []
    for (const listener of woken) listener()
  }
  const change = () => new Promise<void>(resolve => listeners.push(resolve))
  const pause = (ms: number) => sleep(ms / pace)

  function emit(event: string, data: Record<string, unknown> = {}) {
    events.push({ event, data: { runId: id, sessionId: conversationId, ...data } })
    wake()
  }

  async function typed(text: string, data: Record<string, unknown>) {
    const characters = [...text]
    for (let at = 0; at < characters.length; at += CHARACTERS_PER_DELTA) {
      emit('delta', { ...data, text: characters.slice(at, at + CHARACTERS_PER_DELTA).join('') })
      await pause(DELTA_MS)
    }
  }

  return {
    id,
    ...place,
    pendingInteractives,
    emit,
    pause,
    isOver: () => isOver,

    open() {
      const capabilities = ['grapheme-typewriter-v1', 'provisional-lifecycle-v1']
      emit('stream_negotiated', { capabilities, provisional: true })
    },

    /** One whole message; `blocks` stay beside it in the history. */
    async say(text: string, blocks: ContentBlock[] = []) {
      const message = { messageId: `${id}:${said.length}` }
      emit('message_start', { ...message, turnId: id, seq: said.length })
      said.push({ text, blocks })
      await typed(text, message)
      emit('message_end', message)
      await pause(250)
    },

    /** The older form: a single message without an id of its own. */
    async sayAsOne(text: string) {
      emit('message.start')
      said.push({ text, blocks: [] })
      await typed(text, {})
      emit('message.complete')
    },

    commit(citations: readonly Citation[] = [], contentHash?: string) {
      const hash =
        contentHash ??
        visibleContentHash(
          said.map(one => one.text),
          citations,
        )
      emit('commit_ack', { contentHash: hash, contentRevision: 1, schemaVersion: 3 })
    },

    /** What the conversation keeps. A single message keeps the run's own id. */
    history(senderId: string): StoredMessage[] {
      const isSingle = events.some(({ event }) => event === 'message.start')
      return said.map(({ text, blocks }, seq) =>
        newMessage({
          id: isSingle ? id : `${id}:${seq}`,
          senderId,
          content: [textBlock(text), ...blocks],
          metadata: { runId: id, resonanceEligible: seq === said.length - 1 },
        }),
      )
    },

    end() {
      isOver = true
      pendingInteractives.length = 0
      wake()
    },
    /** Resolves when the run is over. */
    async over() {
      while (!isOver) await change()
    },
    /** The whole run from its first event, then whatever is still to come. */
    async *follow(): AsyncGenerator<RunEvent> {
      for (let next = 0; ; ) {
        const event = events[next]
        if (event) {
          next += 1
          yield event
        } else if (isOver) return
        else await change()
      }
    },
  }
}
