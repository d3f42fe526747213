import type { LaunchMode } from '@/chat/engine/launch/skillLaunch.ts'
import type { RitualSkill } from '@/chat/engine/ritual/RitualSnapshot.ts'

export interface ComposerItem {
  id: string
  label: string
  icon: string
  kind: 'image' | 'subject' | (string & {})
  sourceType?: readonly ('album' | 'camera')[]
  mode?: LaunchMode
  skillTypeId?: RitualSkill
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

const SKILL_ITEMS = [
  skillItem('skill.bazi', 'bazi', '生辰报告', 'bazi', 'bazi'),
  skillItem('skill.liuyao', 'liuyao', '栖岩解象', 'zhanbu', 'gua'),
  skillItem('skill.ceming', 'ceming', '解名', 'ceming', 'ceming'),
  skillItem('skill.hepan', 'hepan', '合盘', 'hepan', 'hepan'),
  skillItem('skill.zeshi', 'zeshi', '择时', 'zeshi', 'zeshi'),
]

/** Offered where the photo ritual is open to the user. */
export const GUANXIANG_ITEM = skillItem(
  'skill.guanxiang',
  COMPOSER_GUANXIANG_ITEM_ID,
  '观相',
  'eye',
  'guanxiang',
)

function skillItem(skillTypeId: RitualSkill, id: string, label: string, icon: string, mode: LaunchMode) {
  return { id, label, icon, kind: 'subject', mode, skillTypeId } satisfies ComposerItem
}

/** The composer's panel; without a list of enabled skills it offers all of them. */
export function composerSkillItems(
  enabledSkillTypeIds: readonly string[] | null | undefined,
  allowImage: boolean,
): ComposerItem[] {
  const skills = SKILL_ITEMS.filter(({ skillTypeId }) => enabledSkillTypeIds?.includes(skillTypeId) ?? true)
  return [...(allowImage ? [IMAGE_ITEM] : []), ...skills]
}

const appendWhenShown = (items: readonly ComposerItem[], item: ComposerItem, show: boolean) =>
  show ? [...items, item] : [...items]

export { appendWhenShown as appendGiftItem, appendWhenShown as appendGuanxiangItem }
