/**
 * Holds the texts that explain credits: what they are, where they come from and in which order
 * they are spent.
 */
export const ABOUT_CREDITS_TITLE = '关于积分'

export const ABOUT_CREDITS_SECTIONS = [
  {
    heading: '积分是什么',
    body: '积分是老师为你出力的计量。回你的话、为你起术，都由积分结算。翻看报告、查阅档案、修改资料都不扣积分。只有老师真正为你思考时才扣。',
  },
  { heading: '积分扣多少', body: '按这一次的实际消耗结算，不同内容、不同功能，消耗各有不同。' },
]

export const CREDIT_SOURCES_TITLE = '积分从哪来'

export const CREDIT_SOURCES = [
  { label: '免费赠送', description: '注册与活动发放，有有效期' },
  { label: '订阅积分', description: '每期发放，当期有效，到期重置' },
  { label: '购买积分', description: '随充随到' },
  { label: '邀请好友奖励', description: '好友实付后返给你' },
]

/**
 * nonSubscriptionCredits.ts joins title and text with a colon and adds the full stop, so neither
 * carries one.
 */
export const DEDUCTION_ORDER_TITLE = '扣减顺序'
export const DEDUCTION_ORDER_TEXT = '先扣免费赠送积分，再扣订阅积分，再扣邀请好友奖励，最后才扣你购买的积分'
