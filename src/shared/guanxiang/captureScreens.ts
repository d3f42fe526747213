/*
 * Holds the screen order of each branch and steps through it by index; both ends give null.
 */
import type { GuanxiangBranch } from '../reports/reportTypes.ts'

export type GuanxiangScreen = 'home' | 'subject' | 'consent' | 'capture' | 'quality' | 'role' | 'gen'

const FACE_SCREENS: readonly GuanxiangScreen[] = ['home', 'subject', 'consent', 'capture', 'quality', 'gen']
/**
 * Drops the final "gen" and adds it again, so that "role" comes just before it.
 */
const PALM_SCREENS: readonly GuanxiangScreen[] = [...FACE_SCREENS.slice(0, -1), 'role', 'gen']

export function guanxiangScreens(branch: GuanxiangBranch): readonly GuanxiangScreen[] {
  return branch === 'palm' ? PALM_SCREENS : FACE_SCREENS
}

export function nextGuanxiangStep(branch: GuanxiangBranch, screen: GuanxiangScreen): GuanxiangScreen | null {
  const screens = guanxiangScreens(branch)
  const index = screens.indexOf(screen)
  // Without the check, an absent screen's -1 would become 0 and lead to "home".
  return index < 0 ? null : (screens[index + 1] ?? null)
}

export function previousGuanxiangStep(
  branch: GuanxiangBranch,
  screen: GuanxiangScreen,
): GuanxiangScreen | null {
  const screens = guanxiangScreens(branch)
  return screens[screens.indexOf(screen) - 1] ?? null
}
