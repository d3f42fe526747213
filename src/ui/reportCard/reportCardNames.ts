import type { ReportType } from '@/shared/reportTypes.ts'

/** The card that unlocks a report of this type. */
export const REPORT_CARD_NAMES: Readonly<Record<ReportType, string>> = {
  bazi: '生辰卡',
  liuyao: '解象卡',
  hepan: '合盘卡',
  zeshi: '择时卡',
  ceming: '解名卡',
  guanxiang: '观相卡',
}
