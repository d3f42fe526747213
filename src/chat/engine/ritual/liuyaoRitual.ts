/*
 * Matches a request's type to a step of the hexagram ritual, and separately supplies the title,
 * prompt and hint for its two dice throws.
 */
import type { PlainObject } from '@/shared/values.ts'

const LIUYAO_STEPS = [
  'pick_subject',
  'collect_birth',
  'confirm_birth',
  'capture_question',
  'shake',
  'report_shi',
  'report_dong',
]

/** The step of the hexagram ritual that a request's type names, such as "liuyao_shake". */
export function liuyaoStepFromRequestType(payload: PlainObject | null | undefined): string | null {
  // Whole names are compared, so an unknown suffix after "liuyao_" gives null, as does a missing
  // payload.
  return LIUYAO_STEPS.find(step => payload?.type === `liuyao_${step}`) ?? null
}

export type DiceMetric = 'shi' | 'dong'

export function diceRitualTexts(metric: DiceMetric) {
  return metric === 'shi'
    ? {
        title: '安 世 应',
        prompt: '心念所问，摇一回骰子——所得之点自下而上数，定世爻（代表你），应爻相隔三位。',
        hint: '这一点 · 是你摇的 · 自下而上安世应',
      }
    : {
        title: '定 动 爻',
        prompt: '再摇一回骰子——所得之点自应爻起数，落处即为这一卦的动爻。',
        hint: '动则有变 · 是这一卦的着力处',
      }
}
