/*
 * Stands in for the API client and the chat stream, with all its state in memory for one call of
 * fakeChatServer. Calls go through answer, which logs them and applies the holds, failures and
 * lost answers that a test has set, before or after the responder changes the state. Messages end
 * up in one store per conversation, which the history call reads back. Streams do nothing by
 * themselves: a test feeds them through receive or answerHeard, except for replays of ended runs,
 * which play and close on their own. The returned object gives tests the live arrays and the
 * setters for the rest.
 */
import type { TopicRecommendations } from '@/api/chatEndpoints.ts'
import type {
  ActiveRun,
  ContentBlock,
  ConversationSummary,
  GuideMessage,
  InflightTurn,
  ServerMessage,
} from '@/api/conversationEndpoints.ts'
import type { ApiClient } from '@/api/createApiClient.ts'
import type { SpeechRequest } from '@/api/voiceEndpoints.ts'
import type { RitualSnapshot } from '@/chat/engine/ritual/RitualSnapshot.ts'
import { masterReply } from '@/chat/engine/testing/masterReply.ts'
import type { ChatStream, ChatStreamHandlers, ChatStreamOptions } from '@/platform/chatStream/chatStream.ts'
import { HttpError } from '@/shared/HttpError.ts'

export const WORKSPACE = 'workspace'
export const MASTER = 'master'
/**
 * The sender of the master's messages. It differs from MASTER, which names him as the agent of a
 * conversation.
 */
const MASTER_ACTOR = 'master-actor'

type Call = keyof ApiClient

/** The answer to one message, or a replay of it: the test says what arrives and when. */
export interface FakeStream extends ChatStreamHandlers {
  url: string
  body: Record<string, unknown>
  /**
   * Only a mark that abort sets. The fake goes on handing over frames if a test sends them.
   */
  isAborted: boolean
  receive(...frames: { event: string; data: string }[]): void
}

/** A server for tests. Every call is answered at once, unless the test holds it or lets it fail. */
export function fakeChatServer() {
  // Tests hold this same array, so it is changed in place and never replaced.
  const conversations: ConversationSummary[] = [{ id: 'main', agentInstanceId: MASTER, isAgentDefault: true }]
  // Oldest first within each conversation.
  const messages: Record<string, ServerMessage[]> = {}
  /** What the master hears in the recordings, one after the other. */
  const heard: string[] = []
  /** What he was asked to say aloud. */
  const speeches: Pick<SpeechRequest, 'messageId' | 'clientText'>[] = []
  let speechStatus = 'ready'
  /** The first messages of new conversations, by the client's id. */
  const begun = new Map<string, ServerMessage & { conversationId: string }>()
  const streams: FakeStream[] = []
  /** What the replays of runs that have ended tell of them. */
  const endedRuns = new Map<string, Parameters<FakeStream['receive']>>()
  // Names in the order of the calls, including those that are still held or that fail.
  const calls: string[] = []
  const held = new Map<Call, Promise<void>>()
  const failures = new Map<Call, Error>()
  /** How often a failure still comes. */
  const passingFailures = new Map<Call, number>()
  /** These are done, but nobody hears of it. */
  const lostAnswers = new Set<Call>()
  // This and the other values declared with let are replaced as a whole, so tests reach them
  // through setters.
  let activeRun: ActiveRun | null = null
  let inflightTurns: InflightTurn[] = []
  let ritual: RitualSnapshot | null = null
  let messageCount = 0
  let recommendations: TopicRecommendations = { status: 'none', questions: [] }

  // Wraps a responder as an API call. The failure is looked up after the hold, so one that is set
  // while a call waits still strikes it. A failing call never reaches the responder and changes
  // nothing on the server.
  const answer =
    <Args extends unknown[], T>(name: Call, respond: (...args: Args) => T) =>
    async (...args: Args): Promise<T> => {
      calls.push(name)
      await held.get(name)
      const failure = failures.get(name)
      const times = passingFailures.get(name)
      if (times) passingFailures.set(name, times - 1)
      // The failure was read above, so the last one is still thrown. With times at 2, the first
      // call lowers it to 1 and fails, the second lowers it to 0, deletes the failure and fails,
      // and the third gets through.
      if (times === 1) failures.delete(name)
      if (failure) throw failure
      const response = respond(...args)
      // The responder has already run, so its effect stays although the caller sees an error.
      // Deleting the name makes this happen once for each loseAnswer.
      if (lostAnswers.delete(name)) throw new HttpError('network', 'Failed to fetch')
      return response
    }

  function store(
    conversationId: string,
    senderId: string,
    content: ServerMessage['content'],
    metadata = {},
    id?: string,
  ) {
    // Counts over all conversations, so generated ids don't repeat. It also grows when the caller
    // brings an id. Every message has the same time, so only the position in the array tells their
    // order.
    messageCount += 1
    const message = {
      id: id ?? `${senderId === MASTER_ACTOR ? 'said' : 'user'}-${messageCount}`,
      senderId,
      content,
      metadata,
      createdAt: '2026-03-01T02:00:00Z',
    }
    messages[conversationId] = [...(messages[conversationId] ?? []), message]
    return message
  }

  const api = {
    resolveMyLaoshiAvatar: answer('resolveMyLaoshiAvatar', () => ({
      spaceId: WORKSPACE,
      id: MASTER,
      actorId: MASTER_ACTOR,
    })),
    getOrCreateAgentConversation: answer('getOrCreateAgentConversation', () => ({
      conversation: { id: 'main' },
      members: [],
    })),
    getChatAvatarTitle: answer('getChatAvatarTitle', () => ({ avatarTitle: '岑老师' })),
    getConversationMessages: answer('getConversationMessages', (_, id: string, { page = 1, limit = 50 }) => {
      // The newest message comes first. Of three messages with a limit of 2, page 1 holds the
      // third and the second, page 2 the first, and total stays 3. The copy leaves the stored
      // order alone.
      const all = (messages[id] ?? []).toReversed()
      return { data: all.slice((page - 1) * limit, page * limit), page, limit, total: all.length }
    }),
    getActiveRun: answer('getActiveRun', () => activeRun),
    getInflightTurns: answer('getInflightTurns', () => inflightTurns),
    getActiveRitual: answer('getActiveRitual', () => ({ activeRitual: ritual })),
    abortRitual: answer('abortRitual', () => {
      // Gives a copy with the new status, or null if no ritual is active. Afterwards
      // getActiveRitual finds none.
      const aborted = ritual && { ...ritual, status: 'aborted' }
      ritual = null
      return { ritual: aborted }
    }),
    listAgentConversations: answer('listAgentConversations', () => ({ data: [...conversations] })),
    renameConversation: answer('renameConversation', (_, id: string, title: string) => {
      const renamed = conversations.find(conversation => conversation.id === id)
      if (renamed) renamed.title = title
    }),
    deleteConversation: answer('deleteConversation', (_, deletedId: string) => {
      // Replaces the contents and not the array, which tests and listAgentConversations share. The
      // messages of the deleted conversation stay in the store.
      conversations.splice(0, conversations.length, ...conversations.filter(({ id }) => id !== deletedId))
    }),
    transcribeVoiceMessage: answer('transcribeVoiceMessage', () => ({ transcript: heard.shift() ?? '' })),
    createVoiceMessageTts: answer('createVoiceMessageTts', ({ messageId, clientText }: SpeechRequest) => {
      // The status is read at the time of the call, so setSpeechStatus also works between two
      // requests for the same message.
      speeches.push({ messageId, clientText })
      return { tts: { status: speechStatus, playback: { downloadUrl: `speech of ${messageId}` } } }
    }),
    sendConversationMessage: answer(
      'sendConversationMessage',
      (_, id: string, content: ServerMessage['content'], metadata: object) =>
        store(id, 'me', content, metadata),
    ),
    sendDraftMessage: answer(
      'sendDraftMessage',
      (
        _,
        __,
        draftId: string,
        content: ServerMessage['content'],
        { clientMessageId = '', metadata = {} },
      ) => {
        // A repeated client id gets the first message again and begins no second conversation.
        // Together with loseAnswer this lets a test retry a send that was done but not heard of.
        const known = begun.get(clientMessageId)
        if (known) return known
        // A draft whose id ends in 12ab becomes new-12ab, so tests can tell the id beforehand.
        // Drafts in one test need different last four characters.
        const conversationId = `new-${draftId.slice(-4)}`
        conversations.push({ id: conversationId, agentInstanceId: MASTER, title: '新的一段' })
        const message = { ...store(conversationId, 'me', content, metadata), conversationId }
        begun.set(clientMessageId, message)
        return message
      },
    ),
  }

  /** The answers to the master's questions: each is taken once. */
  const resolved = new Map<string, unknown>()
  const cardCalls = {
    resolveInteractiveResult: answer(
      'resolveInteractiveResult',
      (_, __, toolUseId: string, { payload }: { payload: unknown }) => {
        // The first answer stands; a later one for the same question gets a 404 and leaves the
        // stored payload as it is.
        if (resolved.has(toolUseId)) throw new HttpError('http', 'HTTP 404', { status: 404 })
        resolved.set(toolUseId, payload)
      },
    ),
    getChatTopicRecommendations: answer('getChatTopicRecommendations', () => recommendations),
    getTopicRecommendations: answer('getTopicRecommendations', () => recommendations),
    selectChatTopicRecommendation: answer('selectChatTopicRecommendation', () => {}),
    recordTopicSelection: answer('recordTopicSelection', () => {}),
    persistOnboardingGuideMessages: answer(
      'persistOnboardingGuideMessages',
      (_, id: string, __, lines: GuideMessage[]) => {
        for (const { role, text } of lines) {
          store(id, role === 'user' ? 'me' : MASTER_ACTOR, [{ type: 'text', text }])
        }
      },
    ),
    submitChatFeedback: answer('submitChatFeedback', () => ({ stored: true })),
  }

  const chatStream: ChatStream = {
    open({ url, body }: ChatStreamOptions, handlers) {
      const stream: FakeStream = {
        ...handlers,
        url,
        body: (body ?? {}) as Record<string, unknown>,
        isAborted: false,
        receive: (...frames) => frames.forEach(handlers.onFrame),
      }
      // A path ending in /runs/ended-1/stream gives ended-1. Any other URL gives an empty id,
      // which no ended run has.
      const [, runId = ''] = /\/runs\/([^/]+)\/stream$/.exec(url) ?? []
      const told = endedRuns.get(runId)
      // Even an empty list of frames counts as a replay. Replays stay out of streams, so the last
      // entry there is still the newest stream that a test has to feed itself.
      if (told) void replay(stream, told)
      else streams.push(stream)
      return {
        abort() {
          stream.isAborted = true
        },
      }
    },
  }

  async function replay(stream: FakeStream, told: Parameters<FakeStream['receive']>) {
    // Lets open return first, so the caller has its abort handle before the first frame arrives.
    await Promise.resolve()
    stream.receive(...told)
    // A frame may have led the page to abort, and an aborted stream doesn't report its end.
    if (!stream.isAborted) stream.onDone()
  }

  return {
    api: { ...api, ...cardCalls } as unknown as ApiClient,
    answer,
    resolved,
    chatStream,
    conversations,
    calls,
    heard,
    speeches,
    setSpeechStatus(status: string) {
      speechStatus = status
    },
    /** The newest stream last. */
    streams,

    recommend(...topics: string[]) {
      const questions = topics.map(question => ({ question, source: 'recent', category: 'work' }))
      recommendations = { status: 'ready', questions }
    },
    /** What was said before the page opened. */
    remember(conversationId: string, ...texts: string[]) {
      // The texts alternate and the user begins: the first and third are the user's, the second
      // the master's.
      texts.forEach((text, index) => {
        store(conversationId, index % 2 === 0 ? 'me' : MASTER_ACTOR, [{ type: 'text', text }])
      })
    },
    /** The master answers the newest question, and the page hears him. */
    answerHeard(conversationId: string, ...texts: string[]) {
      const stream = streams.at(-1)
      // The run is named after the question's mid: for m1 it is answer-to-m1, and its messages are
      // answer-to-m1:0, answer-to-m1:1 and so on.
      const mid = String(stream?.body.mid)
      const runId = `answer-to-${mid}`
      texts.forEach((text, seq) => {
        // Stored before the frames go out, so a page that reloads its history on hearing them
        // finds the answer there.
        store(conversationId, MASTER_ACTOR, [{ type: 'text', text }], { runId }, `${runId}:${seq}`)
      })
      stream?.receive(...masterReply(texts, { runId, mid }))
      stream?.onDone()
    },
    /** The master says this while no stream is open. */
    answerUnheard(conversationId: string, text: string, runId?: string, ...blocks: ContentBlock[]) {
      store(conversationId, MASTER_ACTOR, [{ type: 'text', text }, ...blocks], { runId })
    },
    /** The same, from a run whose replay names the question that it answers; a ritual's report answers none. */
    endRun(conversationId: string, text: string, meta?: { mid?: string }) {
      const runId = `ended-${endedRuns.size + 1}`
      store(conversationId, MASTER_ACTOR, [{ type: 'text', text }], { runId })
      // The entry is needed even without meta: its empty list makes open replay the run and end it
      // at once instead of leaving it to the test.
      endedRuns.set(runId, meta ? [{ event: 'message.meta', data: JSON.stringify({ runId, ...meta }) }] : [])
    },
    // Without turns the earlier ones are cleared, so setRuns(null) leaves nothing running.
    setRuns(run: ActiveRun | null, turns: InflightTurn[] = []) {
      activeRun = run
      inflightTurns = turns
    },
    setRitual(active: RitualSnapshot | null) {
      ritual = active
    },
    /** Calls of this kind wait until the answer is called. */
    hold(name: Call): () => void {
      // The promise sets the real release at once, before hold returns. Releasing first removes
      // the hold, so later calls pass, and then lets those go on that already wait.
      let release = () => {}
      held.set(
        name,
        new Promise(resolve => {
          release = () => {
            held.delete(name)
            resolve()
          }
        }),
      )
      return () => release()
    },
    // Lasts until it is called with null, unless failOnce has set a count for this call.
    fail(name: Call, error: Error | null) {
      if (error) failures.set(name, error)
      else failures.delete(name)
    },
    // The count is of calls, not of messages: one message that is tried twice uses up two.
    failOnce(name: Call, error: Error, times = 1) {
      failures.set(name, error)
      passingFailures.set(name, times)
    },
    loseAnswer: (name: Call) => void lostAnswers.add(name),
  }
}
