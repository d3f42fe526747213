import { parseRitualFullscreen, type RitualSnapshot } from '../ritual/RitualSnapshot.ts'

/** What the server says of a hexagram whose first coins are to be thrown. */
export const RITUAL_PAYLOAD = {
  type: 'ritual_fullscreen',
  runId: 'ritual-1',
  skillId: 'skill.liuyao',
  status: 'active',
  cursor: 'shake',
  collected: {},
  current: { kind: 'interactive', stepId: 'shake', toolId: 'ritual.fullscreen' },
}

export function ritualSnapshot(fields: Record<string, unknown> = {}): RitualSnapshot {
  const parsed = parseRitualFullscreen({ ...RITUAL_PAYLOAD, ...fields })
  if (!parsed) throw new Error('not a snapshot')
  return parsed
}
