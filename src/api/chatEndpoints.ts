/*
 * Builds the chat requests below a workspace's path and reads suggested topics out of a loosely
 * typed answer. Both ways of fetching topics end in the same parser, while the other answers are
 * handed on unchecked or dropped. Fetching and choosing topics each come in two shapes for one
 * address: one takes the space id as a separate argument, the other takes a single object that may
 * carry an abort signal.
 */
import { recordsOf, textFields, textOf } from '@/shared/looseFields.ts'
import { asPlainObject } from '@/shared/values.ts'
import type { ApiCalls } from './apiCalls.ts'
import { given, path } from './requestParts.ts'

export interface TopicQuestion {
  question: string
  source: string
  category: string
}

export interface TopicRecommendations {
  /** The questions count only when this is "ready". */
  status: string
  questions: TopicQuestion[]
}

export interface ChatFeedback {
  spaceId: string
  conversationId: string
  messageId: string
  score: number
  sentiment?: string
  reasons?: string[]
  comment?: string
}

interface ConversationRef {
  conversationId: string
  agentInstanceId: string
}

interface Abortable {
  spaceId: string
  signal?: AbortSignal
}

/**
 * A body that is no plain object is read as `{}`, the same as an answer lacking both fields.
 * Topics whose question is blank after trimming are dropped: of `'Why?'` and `'  '` only the first
 * stays. The status is passed on without being compared, so a caller must look at it before using
 * the questions.
 */
const parseTopics = (body: unknown): TopicRecommendations => {
  const { status, questions } = asPlainObject(body) ?? {}
  return {
    status: textOf(status),
    questions: recordsOf(questions)
      .map(topic => textFields(topic, ['question', 'source', 'category']))
      .filter(({ question }) => question.trim() !== ''),
  }
}

/** What surrounds the messages: feedback, suggested topics, pictures. */
export function chatEndpoints({ get, post }: ApiCalls) {
  const chatPath = (spaceId: string) => path`/v1/workspaces/${spaceId}/chat`

  return {
    // `spaceId` is split off for the path and stays out of the body.
    submitChatFeedback: ({ spaceId, ...feedback }: ChatFeedback) => {
      const { conversationId, messageId, score, sentiment, reasons, comment } = feedback
      return post<{ stored?: boolean; ok?: boolean }>(`${chatPath(spaceId)}/feedback`, {
        conversationId,
        messageId,
        score,
        sentiment,
        reasons,
        comment,
      })
    },

    getTopicRecommendations: async (
      spaceId: string,
      { conversationId, agentInstanceId, skipSilenceGate }: ConversationRef & { skipSilenceGate?: boolean },
    ) =>
      parseTopics(
        await post(`${chatPath(spaceId)}/topic-recommendations`, {
          conversationId,
          agentInstanceId,
          ...given({ skipSilenceGate }),
        }),
      ),
    getChatTopicRecommendations: async ({
      spaceId,
      conversationId,
      agentInstanceId,
      signal,
    }: Abortable & ConversationRef) =>
      parseTopics(
        await post(
          `${chatPath(spaceId)}/topic-recommendations`,
          { conversationId, agentInstanceId },
          { signal },
        ),
      ),
    recordTopicSelection: (spaceId: string, { question, source, category }: TopicQuestion) =>
      post<unknown>(`${chatPath(spaceId)}/topic-recommendations/select`, { question, source, category }),
    // Awaits the post without returning its answer, so a caller learns only whether it succeeded.
    selectChatTopicRecommendation: async ({
      spaceId,
      question,
      source,
      category,
      signal,
    }: Abortable & TopicQuestion) => {
      await post(
        `${chatPath(spaceId)}/topic-recommendations/select`,
        { question, source, category },
        { signal },
      )
    },
    createChatInspire: ({ spaceId, conversationId, agentInstanceId, signal }: Abortable & ConversationRef) =>
      post<unknown>(`${chatPath(spaceId)}/inspire`, { conversationId, agentInstanceId }, { signal }),

    getChatAttachmentImageUrl: ({
      spaceId,
      fileId,
      conversationId,
    }: {
      spaceId: string
      fileId: string
      conversationId: string
    }) =>
      get<{ downloadUrl: string }>(path`/v1/workspaces/${spaceId}/chat/attachments/${fileId}/url`, {
        query: { conversationId },
      }),
  }
}
