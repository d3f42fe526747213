import type { ChatMessageRecord } from '@/chat/engine/messages/ChatMessageRecord.ts'
import { runKeyOf, splitBaseId } from '@/chat/engine/messages/runKeyOf.ts'
import { hasVisibleText, normalizeVisibleText } from '@/chat/engine/messages/visibleText.ts'
import type { AudioPlayer } from '@/platform/audio/audioPlayer.ts'
import { sleep } from '@/shared/clock.ts'
import type { ChatAnswers } from '../../answers/createAnswers.ts'
import type { ChatControllerContext } from '../../ChatControllerContext.ts'
import { decideAutoVoiceEnqueue, isAutoVoiceEligible } from './autoVoiceRules.ts'
import { createSpeech, type SpeechEnd } from './createSpeech.ts'

/** Between the messages of one answer he takes a breath. */
const SEGMENT_VOICE_PAUSE_MS = 150

export type Reading = ReturnType<typeof createReading>

/** The master's voice: he says new answers by himself while that is wanted, and any message that is asked for. */
export function createReading(
  context: ChatControllerContext,
  { answers, player }: { answers: ChatAnswers; player: AudioPlayer },
) {
  const { chat, clock, notifier, patchPage, shownBinding, useChatPage } = context
  const speak = createSpeech(context, player)
  /** Null while new answers are only written. */
  let armed: { atMs: number; runKeys: ReadonlySet<string> } | null = null
  let queue: string[] = []
  /** Whoever speaks has the word until the end, or until it is taken away. */
  let word: AbortController | null = null

  const messageOf = (id: string) => chat.getState().chat.messages.find(message => message.id === id)
  const markHeard = (...ids: string[]) => chat.getState().markAutoVoiceHandled(...ids)
  const isTalking = () => useChatPage.getState().talk !== 'idle'

  function isPresent(id: string): boolean {
    return !chat.getState().chat.intervention && messageOf(id) !== undefined
  }

  function isProducing(id: string): boolean {
    const { chat: conversation, cannedTypingIds, tailDrainingIds } = chat.getState()
    return conversation.streamingId === id || cannedTypingIds.includes(id) || tailDrainingIds.includes(id)
  }

  /** The server may still withdraw the text, and speech can't be taken back. */
  function isAutoVoiceWithheld(message: ChatMessageRecord): boolean {
    const { autoVoiceShouldWithhold, autoVoiceStreamingSafetyActive } = chat.getState()
    const runKey = runKeyOf(message)
    if (runKey) return autoVoiceShouldWithhold(runKey)
    const served = answers.servedRunIds()
    return !message.fromHistory && autoVoiceStreamingSafetyActive(runId => served.has(runId))
  }

  const mayBeSaid = (id: string) => {
    const message = messageOf(id)
    return message !== undefined && isPresent(id) && !isAutoVoiceWithheld(message)
  }

  async function takeWord(task: (signal: AbortSignal) => Promise<void>) {
    const own = new AbortController()
    word = own
    try {
      await task(own.signal)
    } finally {
      if (word === own) {
        hush()
        drain()
      }
    }
  }

  /** What was cut off may be said again. */
  function hush() {
    word?.abort()
    word = null
    patchPage({ speakingMessageId: null })
  }

  /** The user has heard enough: nothing of it comes back by itself. */
  function silence() {
    const { speakingMessageId } = useChatPage.getState()
    markHeard(...queue, ...(speakingMessageId ? [speakingMessageId] : []))
    queue = []
    hush()
  }

  async function say(message: ChatMessageRecord, signal: AbortSignal): Promise<SpeechEnd> {
    const binding = shownBinding()
    if (!binding) return 'heard'
    patchPage({ speakingMessageId: message.id })
    return speak(message, binding, { signal, mayPlay: () => mayBeSaid(message.id) })
  }

  function drain() {
    const [id] = queue
    // While the typewriter is at it, the next change goes on from here.
    if (word || !armed || isTalking() || !id || chat.getState().tailDrainingIds.includes(id)) return
    void takeWord(async signal => {
      await sayQueued(id, signal)
      if (!signal.aborted) queue = queue.filter(queued => queued !== id)
    })
  }

  /** The rest of it would talk into the call, or end the user's music. */
  function dropAnswerOf(id: string) {
    const answerOf = (messageId: string) => splitBaseId(messageId) ?? messageId
    const isRest = (queued: string) => answerOf(queued) === answerOf(id)
    markHeard(...queue.filter(isRest))
    queue = queue.filter(queued => !isRest(queued))
  }

  async function sayQueued(id: string, signal: AbortSignal) {
    if (splitBaseId(id)) await sleep(SEGMENT_VOICE_PAUSE_MS, clock)
    if (signal.aborted) return
    // Nobody has asked for it, so nobody is told of a failure.
    const message = messageOf(id)
    const end = message && mayBeSaid(id) && (await say(message, signal).catch(() => null))
    if (end === 'interrupted') dropAnswerOf(id)
    // What is still withheld comes again once that is settled.
    if (!signal.aborted && !(message && isAutoVoiceWithheld(message))) markHeard(id)
  }

  function enqueue({ atMs, runKeys }: NonNullable<typeof armed>) {
    const state = chat.getState()
    const { cannedTypingIds, tailDrainingIds } = state
    const { streamingId } = state.chat
    const heard: string[] = []
    for (const message of state.chat.messages) {
      const { id, role, createdAt } = message
      if (role !== 'avatar') continue
      const runKey = runKeyOf(message)
      const decision = decideAutoVoiceEnqueue({
        alreadyHandled: state.autoVoiceHandledIds.has(id),
        stillProducing: isProducing(id),
        isReconnectReplay: answers.isReplayMuted(runKey),
        isComplete: () =>
          isAutoVoiceEligible(message, {
            streamingId,
            cannedTypingIds,
            tailDrainingIds,
            visibleText: normalizeVisibleText,
            isVerdictPending: () => isAutoVoiceWithheld(message),
          }),
        isCurrentReply:
          id === streamingId ||
          (runKey !== undefined && (runKeys.has(runKey) || state.autoVoiceWasRunEverArmed(runKey))),
        alreadyQueued: queue.includes(id),
        createdAt,
        activatedAt: atMs,
      })
      if (decision === 'enqueue') queue.push(id)
      if (decision === 'suppress-replay' || decision === 'suppress-history') heard.push(id)
    }
    if (heard.length > 0) markHeard(...heard)
  }

  /** The conversation has changed. */
  function review() {
    const { speakingMessageId } = useChatPage.getState()
    if (chat.getState().chat.intervention && queue.length > 0) {
      markHeard(...queue)
      queue = []
    }
    if (speakingMessageId && !mayBeSaid(speakingMessageId)) {
      if (!isPresent(speakingMessageId)) markHeard(speakingMessageId)
      hush()
    }
    if (!armed || !shownBinding()) return
    enqueue(armed)
    drain()
  }

  /** From now on: the answer that is being given, and all later ones. */
  function arm() {
    const state = chat.getState()
    const { activeRunId, messages } = state.chat
    const producing = messages.filter(({ id }) => isProducing(id))
    const runKeys = new Set([
      ...answers.servedRunIds(),
      ...(activeRunId ? [activeRunId] : []),
      ...producing.flatMap(message => runKeyOf(message) ?? []),
    ])
    armed = { atMs: clock.now(), runKeys }
    queue = []
    const isSaid = (message: ChatMessageRecord) =>
      message.role === 'avatar' &&
      !isProducing(message.id) &&
      !runKeys.has(runKeyOf(message) ?? '') &&
      !isAutoVoiceWithheld(message)
    markHeard(...messages.filter(isSaid).map(({ id }) => id))
    review()
  }

  // While the user speaks, the master waits.
  useChatPage.subscribe(
    page => page.talk,
    () => drain(),
  )

  return {
    arm,
    disarm() {
      armed = null
      queue = []
      silence()
    },
    review,
    silence,
    /** The conversation is left. */
    leave() {
      queue = []
      hush()
    },

    /** A second time ends it. */
    async readMessageAloud(message: ChatMessageRecord) {
      const { id, text } = message
      if (!shownBinding() || !hasVisibleText(text)) return
      const isSpeaking = useChatPage.getState().speakingMessageId === id
      if (!isSpeaking && !mayBeSaid(id)) return
      silence()
      if (isSpeaking) return
      markHeard(id)
      await takeWord(async signal => {
        const end = await say(message, signal).catch(() => 'failed' as const)
        if (signal.aborted || end === 'heard' || end === 'interrupted') return
        notifier.toast(end === 'failed' ? '语音播放失败' : '语音生成失败，请稍后再试')
      })
    },
  }
}
