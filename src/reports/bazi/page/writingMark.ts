import { kvStore } from '@/platform/kvStore.ts'
import { parseStoredJson } from '@/shared/parseStoredJson.ts'
import { asPlainObject } from '@/shared/values.ts'

const STORAGE_KEY = 'tavik.report-being-written'

/** That the server was asked for a report which no page has opened yet. It outlives a reload. */
export interface WritingMark {
  /** What was asked for. */
  key: string
  startedAtMs: number
}

export async function readWritingMark(key: string): Promise<WritingMark | null> {
  const stored = asPlainObject(parseStoredJson(await kvStore.get(STORAGE_KEY)))
  const startedAtMs = stored?.startedAtMs
  return stored?.key === key && typeof startedAtMs === 'number' ? { key, startedAtMs } : null
}

/** A device that keeps nothing only loses the memory of it. */
export const keepWritingMark = (mark: WritingMark) =>
  kvStore.set(STORAGE_KEY, JSON.stringify(mark)).catch(() => {})

export const removeWritingMark = () => kvStore.remove(STORAGE_KEY).catch(() => {})
