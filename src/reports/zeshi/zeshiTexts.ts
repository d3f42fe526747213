import { dayLabel, parseIsoDate } from '@/shared/isoDate.ts'
import type { ZeshiResult } from '@/shared/zeshi/ZeshiResult.ts'

/** 3月5日—4月3日 */
export function zeshiWindowLabel({ win: { from, to, days } }: Pick<ZeshiResult, 'win'>): string {
  return parseIsoDate(from) && parseIsoDate(to) ? `${dayLabel(from)}—${dayLabel(to)}` : `${days}天内`
}

/** What to know of the months of great benefit; the one within the window comes first. */
export function zeshiBestLine(months: ZeshiResult['dali'] = []): string | null {
  const best = months.find(({ inWindow }) => inWindow) ?? months[0]
  return best?.line.trim() || null
}

export function zeshiLevelTier(level: string): 'top' | 'default' | 'muted' {
  if (level === '上吉') return 'top'
  return level === '平' || level === '建议避开' ? 'muted' : 'default'
}

/** 结婚 · 3月5日—4月3日 · 属马 */
export function zeshiSubtitle(result: ZeshiResult): string {
  const { evKey, hasBirth, sx } = result
  return `${evKey} · ${zeshiWindowLabel(result)} · ${hasBirth ? `属${sx || '—'}` : '按通书'}`
}
