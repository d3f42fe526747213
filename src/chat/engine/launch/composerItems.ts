/*
 * Builds the entries that the composer's panel offers. A fixed table ties each skill's type id to
 * its entry; the panel list is that table filtered by what is enabled, with the image entry in
 * front when allowed. Further entries are then put at the end by functions that return a new array
 * and leave the one they got unchanged.
 */
import type { SkillId } from '@/shared/reports/reportTypes.ts'
import type { LaunchMode } from './skillLaunch.ts'

export interface ComposerItem {
  id: string
  label: string
  icon: string
  /**
   * The intersection accepts any string, yet keeps the two literals visible to editors.
   */
  kind: 'image' | 'subject' | (string & {})
  sourceType?: readonly ('album' | 'camera')[]
  mode?: LaunchMode
}

export const COMPOSER_REPORT_ITEM_ID = 'report'
export const COMPOSER_GIFT_ITEM_ID = 'gift'
export const COMPOSER_GUANXIANG_ITEM_ID = 'guanxiang'

const IMAGE_ITEM: ComposerItem = {
  id: 'image',
  label: '图片',
  icon: 'image',
  kind: 'image',
  sourceType: ['album', 'camera'],
}

/**
 * The order here is the order in the panel, whatever order the enabled ids come in. The launch
 * mode needn't match the type id: 'skill.liuyao' starts 'gua'.
 */
const SKILL_ITEMS: readonly { skillTypeId: SkillId; item: ComposerItem }[] = [
  { skillTypeId: 'skill.bazi', item: skillItem('bazi', '生辰报告', 'bazi', 'bazi') },
  { skillTypeId: 'skill.liuyao', item: skillItem('liuyao', '栖岩解象', 'zhanbu', 'gua') },
  { skillTypeId: 'skill.ceming', item: skillItem('ceming', '解名', 'ceming', 'ceming') },
  { skillTypeId: 'skill.hepan', item: skillItem('hepan', '合盘', 'hepan', 'hepan') },
  { skillTypeId: 'skill.zeshi', item: skillItem('zeshi', '择时', 'zeshi', 'zeshi') },
]

/**
 * Must stay a function declaration: the table above calls it while the module loads, which works
 * only because declarations are hoisted.
 */
function skillItem(id: string, label: string, icon: string, mode: LaunchMode): ComposerItem {
  return { id, label, icon, kind: 'subject', mode }
}

/** The composer's panel; without a list of enabled skills it offers all of them. */
export function composerSkillItems(
  enabledSkillTypeIds: readonly string[] | null | undefined,
  allowImage: boolean,
): ComposerItem[] {
  // Null or undefined keeps every skill, but an empty list keeps none.
  const skills = SKILL_ITEMS.filter(({ skillTypeId }) => enabledSkillTypeIds?.includes(skillTypeId) ?? true)
  return [...(allowImage ? [IMAGE_ITEM] : []), ...skills.map(({ item }) => item)]
}

export const appendReportItem = (items: readonly ComposerItem[], item: ComposerItem) => [...items, item]

/**
 * Copies even when nothing is added, so the caller gets a new array either way.
 */
const appendWhenShown = (items: readonly ComposerItem[], item: ComposerItem, show: boolean) =>
  show ? [...items, item] : [...items]

export { appendWhenShown as appendGiftItem, appendWhenShown as appendGuanxiangItem }
