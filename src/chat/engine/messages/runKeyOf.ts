import type { ChatMessageRecord } from './ChatMessageRecord.ts'

/** An answer in several messages names them after its run: "run:0", "run:1" … */
export function splitBaseId(messageId: string): string | undefined {
  return /^(.+):(?:0|[1-9]\d*)$/s.exec(messageId)?.[1]
}

/** What tells whose run a message is, wherever the message came from. */
export const runKeyOf = ({ id, runId, turnId }: Pick<ChatMessageRecord, 'id' | 'runId' | 'turnId'>) =>
  splitBaseId(id) || runId || turnId
