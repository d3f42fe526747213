import { entriesOf } from '@/shared/looseFields.ts'
import type { ZeshiDay, ZeshiResult } from '@/shared/zeshi/ZeshiResult.ts'

/** The good time of a day, as finely as the event asks for it. */
export function zeshiRecTimeLabel({ hours, half }: ZeshiDay, granularity: ZeshiResult['gran']): string {
  const [best] = entriesOf(hours)
  if (granularity === 'hour') return best ? `${best.hourZhi}时` : ''
  return (granularity === 'half' && half) || ''
}

export const zeshiLevelSeal = (level: string) => (level === '上吉' ? '上' : level === '吉' ? '吉' : '平')
