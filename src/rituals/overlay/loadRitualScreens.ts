import type { ComponentType } from 'react'
import type { RitualSkill } from '@/chat/engine/ritual/RitualSnapshot.ts'
import type { RitualProps } from './RitualProps.ts'
import { RITUAL_FRAMES } from './ritualFrames.ts'

type Screens = ComponentType<RitualProps>

const loaded = new Map<RitualSkill, Screens>()

/** The screens whose code has arrived. */
export const loadedRitualScreens = (skillId: RitualSkill) => loaded.get(skillId) ?? null

/** Null for a ritual that has none. */
export async function loadRitualScreens(skillId: RitualSkill): Promise<Screens | null> {
  const code = await RITUAL_FRAMES[skillId].load?.()
  if (!code) return null
  loaded.set(skillId, code.default)
  return code.default
}
