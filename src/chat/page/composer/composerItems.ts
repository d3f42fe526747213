/*
 * Defines what the composer's panel can offer and in which order. Each skill item is built from
 * the shared report names and icons, and `composerSkillItems` filters them by what is enabled,
 * with the picture item in front if allowed. The guanxiang item is left out there and added by its
 * own append function, so that a separate permission can decide on it.
 */
import type { LaunchMode } from '@/chat/engine/launch/skillLaunch.ts'
import type { RitualSkill } from '@/chat/engine/ritual/RitualSnapshot.ts'
import { REPORT_NAMES, type ReportType } from '@/shared/reports/reportTypes.ts'
import { REPORT_TYPE_ICON } from '@/ui/icons/reportTypeIcon.ts'

/**
 * `mode` and `skillTypeId` together mark an item that launches a ritual; `useComposerTools` goes
 * by these two, not by `kind`.
 */
export interface ComposerItem {
  id: string
  label: string
  icon: string
  /**
   * The `string & {}` part accepts any string, yet keeps the two literals as suggestions in the
   * editor.
   */
  kind: 'image' | 'subject' | (string & {})
  sourceType?: readonly ('album' | 'camera')[]
  mode?: LaunchMode
  skillTypeId?: RitualSkill
}

export const COMPOSER_REPORT_ITEM_ID = 'report'
export const COMPOSER_GIFT_ITEM_ID = 'gift'
/**
 * Also the key into `SKILL_ITEMS`, so it must stay equal to the report type.
 */
export const COMPOSER_GUANXIANG_ITEM_ID = 'guanxiang'

const IMAGE_ITEM: ComposerItem = {
  id: 'image',
  label: '图片',
  icon: 'image',
  kind: 'image',
  sourceType: ['album', 'camera'],
}

/**
 * The id is the report type, such as "hepan", while the list of enabled skills is matched against
 * `skillTypeId`, such as "skill.hepan".
 */
function skillItem(type: ReportType) {
  const { service, launchMode, skillId } = REPORT_NAMES[type]
  const icon = REPORT_TYPE_ICON[type]
  return { id: type, label: service, icon, kind: 'subject', mode: launchMode, skillTypeId: skillId } as const
}

/** In the panel's order. */
const SKILL_ITEMS = {
  bazi: skillItem('bazi'),
  liuyao: skillItem('liuyao'),
  ceming: skillItem('ceming'),
  hepan: skillItem('hepan'),
  zeshi: skillItem('zeshi'),
  guanxiang: skillItem('guanxiang'),
} satisfies Record<ReportType, ComposerItem>

/** Offered apart from the others, where the photo ritual is open to the user. */
export const GUANXIANG_ITEM = SKILL_ITEMS[COMPOSER_GUANXIANG_ITEM_ID]

/** The composer's panel; without a list of enabled skills it offers all of them. */
export function composerSkillItems(
  enabledSkillTypeIds: readonly string[] | null | undefined,
  allowImage: boolean,
): ComposerItem[] {
  // Filtering the fixed table keeps its order, whatever the order of the enabled ids. With null or
  // undefined, `includes` isn't called and `?? true` keeps the skills; an empty list gives false
  // for each and keeps none.
  const skills = Object.values(SKILL_ITEMS).filter(
    item => item !== GUANXIANG_ITEM && (enabledSkillTypeIds?.includes(item.skillTypeId) ?? true),
  )
  return [...(allowImage ? [IMAGE_ITEM] : []), ...skills]
}

/**
 * Returns a new array in both cases, so the caller's list is never changed.
 */
const appendWhenShown = (items: readonly ComposerItem[], item: ComposerItem, show: boolean) =>
  show ? [...items, item] : [...items]

export { appendWhenShown as appendGiftItem, appendWhenShown as appendGuanxiangItem }
