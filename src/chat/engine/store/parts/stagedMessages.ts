import type { ChatMessageRecord } from '../../messages/ChatMessageRecord.ts'

/** A message that is collected whole before it is shown. */
export interface StagedMessage {
  message: ChatMessageRecord
  text: string
  ended: boolean
}

/** By message id, in the order in which they began. */
export type StagedMessages = Map<string, StagedMessage>

export const stagedRunId = ({ message }: StagedMessage) => message.runId ?? message.turnId

export function stagedOfRun(staged: StagedMessages, runId: string | undefined): StagedMessage[] {
  return [...staged.values()].filter(entry => stagedRunId(entry) === runId)
}

/** Without a run, the last one of all. */
export function lastStagedId(staged: StagedMessages, runId: string | undefined): string | undefined {
  const entries = runId === undefined ? [...staged.values()] : stagedOfRun(staged, runId)
  return entries.at(-1)?.message.id
}
