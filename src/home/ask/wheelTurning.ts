import { ASK_SKILLS } from './askSkills.ts'

export const NODE_ANGLE = 360 / ASK_SKILLS.length

/** The wheel's next rotation: the chosen skill comes to the top by the shorter way, however often it went round. */
export function turnWheel(rotation: number, sel: number): number {
  const way = (((-sel * NODE_ANGLE - rotation + 180) % 360) + 360) % 360
  return rotation + way - 180
}
