/*
 * Opens a report on the page that its skill name maps to, handing on the artifact id, or tells the
 * user that there is none.
 */
import { notifier } from '@/platform/notifier.ts'
import { routeNavigator } from '@/platform/routeNavigator.ts'
import { type ReportListRow, reportPagePathFor } from '@/shared/reports/reportListItems.ts'

export function openReport({ skillName, artifactId }: Pick<ReportListRow, 'skillName' | 'artifactId'>) {
  const path = reportPagePathFor(skillName)
  if (path) routeNavigator.push(path, { artifactId })
  else notifier.toast('该报告暂不支持查看')
}
