// Lines that stand in the conversation without being messages for the server.

/** The user's words for the hexagram, and any other answer to a question of the master. */
export const QUESTION_LINE_PREFIX = 'liuyao-q-'
export const ANSWER_LINE_PREFIX = 'ask-answer-'

export const isLocalLine = (messageId: string) =>
  messageId.startsWith('liuyao-') || messageId.startsWith(ANSWER_LINE_PREFIX)
