/*
 * Gives each report type its icon; a type without an entry does not compile.
 */
import type { ReportType } from '@/shared/reports/reportTypes.ts'
import type { IconName } from './iconName.ts'

export const REPORT_TYPE_ICON: Readonly<Record<ReportType, IconName>> = {
  bazi: 'bazi',
  liuyao: 'zhanbu',
  hepan: 'hepan',
  zeshi: 'zeshi',
  ceming: 'ceming',
  guanxiang: 'eye',
}
