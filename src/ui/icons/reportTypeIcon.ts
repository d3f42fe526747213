import type { ReportType } from '@/shared/reportTypes'
import type { IconName } from './iconName'

export const REPORT_TYPE_ICON = {
  bazi: 'bazi',
  liuyao: 'zhanbu',
  hepan: 'hepan',
  zeshi: 'zeshi',
  ceming: 'ceming',
  guanxiang: 'eye',
} as const satisfies Record<ReportType, IconName>
