/*
 * Joins the sentences that apply to the chosen days into paragraphs; missing parts fall out in the
 * final filter.
 */
import type { GoodDays } from '../almanac/goodDays.ts'

/**
 * Going through numbers drops leading zeros: '2026-03-05' becomes 3月5日.
 */
const shortDate = (date: string) => {
  const [, month, day] = date.split('-').map(Number)
  return `${month}月${day}日`
}

/** What the master says beside the chosen days. */
export function daysNarrative({ evKey, recs, empty, hasBirth, cand }: GoodDays) {
  if (empty) return `这一段里，没有哪天真正合得上「${evKey}」。不必勉强，把日子放宽半个月再看，好日子等得起。`
  // The first entry counts as the best, so the order of `recs` matters.
  const [best] = recs
  const [hour] = best?.hours ?? []
  const opening = best ? `「${evKey}」首选${shortDate(best.date)}，${best.gz}日，${best.book}` : ''
  return [
    opening,
    hour && `当天${hour.hourZhi}时前后最稳，要紧的一步放在这时候。`,
    cand && `你问的那天，${cand.line2}。`,
    hasBirth
      ? '这几天都避开了与你属相相冲的日子。'
      : '没有用到生辰，挑的是人人都用得上的日子；补上生辰，还能再细一层。',
    '日子是替你壮胆的，事情办得好不好，还看准备得足不足。',
  ]
    .filter(Boolean)
    .join('\n\n')
}
