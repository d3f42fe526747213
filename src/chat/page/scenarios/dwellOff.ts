import { syncStorage } from '@/platform/syncStorage.ts'
import { parseStoredJson } from '@/shared/parseStoredJson.ts'
import { isPlainObject } from '@/shared/values.ts'

const DWELL_OFF_KEY = 'tavik.chat.scenario-dwelloff'

/** By scenario: the day on which it was last asked. */
export type DwellOffMap = Readonly<Record<string, unknown>>

export function readScenarioDwellOff(): DwellOffMap {
  const stored = parseStoredJson(syncStorage()?.getItem(DWELL_OFF_KEY) ?? null)
  return isPlainObject(stored) ? stored : {}
}

export const dwellOffIdsFor = (map: DwellOffMap, dayKey: string): ReadonlySet<string> =>
  new Set(Object.keys(map).filter(id => map[id] === dayKey))

/** What was asked on other days is forgotten. */
export function saveScenarioDwellOff(scenarioId: string, dayKey: string): DwellOffMap {
  const ids = [...dwellOffIdsFor(readScenarioDwellOff(), dayKey), scenarioId]
  const map = Object.fromEntries(ids.map(id => [id, dayKey]))
  try {
    syncStorage()?.setItem(DWELL_OFF_KEY, JSON.stringify(map))
  } catch {
    // Full storage: the capsule keeps its place.
  }
  return map
}
