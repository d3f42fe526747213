/*
 * Picks a scenario's icon: its own where that is a known icon name, else its category's, else
 * sparkles.
 */
import type { Scenario } from '@/shared/chat/parseScenarioList.ts'
import { type IconName, isIconName } from '@/ui/icons/iconName.ts'

const CATEGORY_ICONS: Readonly<Record<string, IconName>> = {
  fortune: 'coins',
  love: 'heart',
  family: 'users',
  date: 'calendar',
  self: 'user',
  care: 'message-circle-heart',
}

export const scenarioIconName = ({ icon, category }: Scenario): IconName =>
  isIconName(icon) ? icon : (CATEGORY_ICONS[category] ?? 'sparkles')
