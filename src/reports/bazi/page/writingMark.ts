import { asPlainObject } from '@/shared/values.ts'
import { forgetKept, keepForAuthor, readKept } from '@/state/keptForAuthor.ts'

const STORAGE_KEY = 'tavik.report-being-written'

/** That the server was asked for a report which no page has opened yet. */
export interface WritingMark {
  /** What was asked for. */
  key: string
  startedAtMs: number
}

export async function readWritingMark(key: string): Promise<WritingMark | null> {
  const kept = asPlainObject(await readKept(STORAGE_KEY))
  const startedAtMs = kept?.startedAtMs
  return kept?.key === key && typeof startedAtMs === 'number' ? { key, startedAtMs } : null
}

export const keepWritingMark = (mark: WritingMark) => keepForAuthor(STORAGE_KEY, mark)

/** A device that keeps nothing has nothing to forget. */
export const removeWritingMark = () => forgetKept(STORAGE_KEY).catch(() => {})
