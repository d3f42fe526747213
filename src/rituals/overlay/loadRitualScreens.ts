/*
 * Loads the code of a ritual's screens and keeps it by skill, so a later mount has it at once; a
 * failed load keeps nothing and can be tried again.
 */
import type { ComponentType } from 'react'
import type { RitualSkill } from '@/chat/engine/ritual/RitualSnapshot.ts'
import type { RitualProps } from './RitualProps.ts'
import { RITUAL_ROOMS } from './ritualRooms.ts'

type Screens = ComponentType<RitualProps>

const loaded = new Map<RitualSkill, Screens>()

/** The screens whose code has arrived. */
export const loadedRitualScreens = (skillId: RitualSkill) => loaded.get(skillId) ?? null

export async function loadRitualScreens(skillId: RitualSkill): Promise<Screens> {
  const { default: screens } = await RITUAL_ROOMS[skillId].load()
  loaded.set(skillId, screens)
  return screens
}
