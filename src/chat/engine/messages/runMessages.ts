import type { ChatMessageRecord } from './ChatMessageRecord.ts'

type Messages = readonly ChatMessageRecord[]
type RunMarks = Pick<ChatMessageRecord, 'id' | 'runId' | 'turnId'>

/** A message of any role that a run has to do with. */
export function isMessageOfRun(message: RunMarks, runId: string): boolean {
  return message.id === runId || message.runId === runId || message.turnId === runId
}

export function hasMessageOfRun(messages: Messages, runId: string | undefined): boolean {
  return runId !== undefined && messages.some(message => isMessageOfRun(message, runId))
}

/** Only what the master said in the run: the user's own message never belongs to it. */
export function belongsToRun(message: RunMarks & Pick<ChatMessageRecord, 'role'>, runId: string): boolean {
  return runId !== '' && message.role === 'avatar' && isMessageOfRun(message, runId)
}

export function avatarMessagesOfRun(messages: Messages, runId: string): ChatMessageRecord[] {
  return messages.filter(message => message.role === 'avatar' && isMessageOfRun(message, runId))
}

export function findLastAvatarMessageId(messages: Messages, runId?: string): string | undefined {
  return messages.findLast(
    message => message.role === 'avatar' && (runId === undefined || isMessageOfRun(message, runId)),
  )?.id
}

export function findLastRunMessageId(messages: Messages, runId?: string): string | undefined {
  return messages.findLast(message => runId === undefined || isMessageOfRun(message, runId))?.id
}

/** The message that the cards and suggestions of a run hang on. */
export function findRunAnchorMessageId(messages: Messages, runId?: string): string | undefined {
  return findLastAvatarMessageId(messages, runId) ?? findLastRunMessageId(messages, runId)
}
