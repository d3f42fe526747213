import type { ChatStreamEventOf, ChatStreamEventType } from '../../stream/ChatStreamEvent.ts'

export interface ApplyOptions {
  /** The event comes from a replay: the run is told again from its beginning. */
  reconnect?: boolean
  /** The open stream: the user message of a live answer, or the key of a replay. */
  streamKey?: string
}

export type StreamEventHandlers<T extends ChatStreamEventType = ChatStreamEventType> = {
  [Type in T]: (event: ChatStreamEventOf<Type>, options: ApplyOptions) => void
}
