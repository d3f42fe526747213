/*
 * Builds the calls that send an uploaded recording as a turn or for transcription, have a message
 * spoken, and ask where audio can be played. Those that start work are posts and carry the
 * caller's idempotencyKey, so a repeat has to bring the same key; playback is only read. Each call
 * takes its request apart: ids for the path, named fields for the body or query, and a signal,
 * where there is one, for the options.
 */
import type { ApiCalls } from './apiCalls.ts'
import { given, path } from './requestParts.ts'

/** A recording that has been uploaded. */
export interface VoiceAudio {
  attachmentFileId: string
  mimeType: string
  codec: string
  durationMs: number
}

interface VoiceCall {
  spaceId: string
  /** The same key never starts the work twice. */
  idempotencyKey: string
  channel: string
}

export interface VoiceTurnRequest extends VoiceCall {
  conversationId: string
  agentInstanceId: string
  audio: VoiceAudio
  language?: string
  ttsEnabled?: boolean
}

export interface TranscriptionRequest extends VoiceCall {
  conversationId?: string
  draftId?: string
  audio: VoiceAudio
  language?: string
  signal?: AbortSignal
}

/** The server answers some recordings with help in place of their words. */
export interface VoiceIntervention {
  mode: string
  message: string
  crisisLevel?: string
  category?: string
  referrals?: { type: string; label: string; contact: string }[]
}

/**
 * Either field may be absent, so a missing transcript has to be weighed together with
 * intervention.
 */
export interface Transcription {
  transcript?: string
  intervention?: VoiceIntervention
}

export interface SpeechRequest extends VoiceCall {
  messageId: string
  conversationId: string
  agentInstanceId: string
  segmentIndex?: number
  clientText?: string
  signal?: AbortSignal
}

/**
 * A status alone doesn't promise an address: playback may be absent or null, and so may its
 * downloadUrl.
 */
export interface Speech {
  tts: {
    /** "ready" when it can be played. */
    status: string
    playback?: { downloadUrl?: string } | null
  }
}

export function voiceEndpoints({ get, post }: ApiCalls) {
  return {
    // ttsEnabled stays out of given, which would drop false: a caller's refusal has to reach the
    // server as false and not as a missing field.
    createVoiceMessageTurn: ({ spaceId, language, ttsEnabled, ...turn }: VoiceTurnRequest) => {
      const { conversationId, agentInstanceId, audio, idempotencyKey, channel } = turn
      return post<unknown>(path`/v1/workspaces/${spaceId}/voice/turns`, {
        conversationId,
        agentInstanceId,
        audio,
        ...given({ language }),
        idempotencyKey,
        channel,
        ttsEnabled,
      })
    },
    // signal is taken off before the body is put together, because it steers the request and is no
    // data for the server.
    transcribeVoiceMessage: ({ spaceId, signal, ...recording }: TranscriptionRequest) => {
      const { conversationId, draftId, audio, language, idempotencyKey, channel } = recording
      return post<Transcription>(
        path`/v1/workspaces/${spaceId}/voice/transcriptions`,
        { ...given({ conversationId, draftId }), audio, ...given({ language }), idempotencyKey, channel },
        { signal },
      )
    },
    // segmentIndex is listed plainly because given keeps only truthy values and would lose segment
    // 0; an empty clientText is meant to fall out that way.
    createVoiceMessageTts: ({ spaceId, messageId, signal, ...speech }: SpeechRequest) => {
      const { conversationId, agentInstanceId, idempotencyKey, channel, segmentIndex, clientText } = speech
      return post<Speech>(
        path`/v1/workspaces/${spaceId}/voice/messages/${messageId}/tts`,
        {
          conversationId,
          agentInstanceId,
          idempotencyKey,
          channel,
          segmentIndex,
          ...given({ clientText }),
        },
        { signal },
      )
    },

    // The conversation and the message go along in the query, beside the artifact in the path; an
    // empty disposition is left out.
    getVoicePlaybackUrl: ({
      spaceId,
      artifactId,
      conversationId,
      messageId,
      disposition,
    }: {
      spaceId: string
      artifactId: string
      conversationId: string
      messageId: string
      disposition?: string
    }) =>
      get<unknown>(path`/v1/workspaces/${spaceId}/voice/artifacts/${artifactId}/playback`, {
        query: { conversationId, messageId, ...given({ disposition }) },
      }),
    getVoiceAttachmentPlaybackUrl: ({
      spaceId,
      fileId,
      conversationId,
    }: {
      spaceId: string
      fileId: string
      conversationId: string
    }) =>
      get<unknown>(path`/v1/workspaces/${spaceId}/voice/attachments/${fileId}/playback`, {
        query: { conversationId },
      }),
  }
}
