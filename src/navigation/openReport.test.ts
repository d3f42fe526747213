/*
 * Checks both branches of openReport: a known skill name pushes its page with the artifact id, an
 * unknown one only shows a toast. Navigator and notifier are spied on and do nothing, so no page
 * really opens.
 */
import { expect, test, vi } from 'vitest'
import { notifier } from '@/platform/notifier.ts'
import { routeNavigator } from '@/platform/routeNavigator.ts'
import { ZESHI_PAGE_PATH } from '@/shared/pagePaths.ts'
import { openReport } from './openReport.ts'

test('a report opens on the page of its kind; of one without a page the user is told', () => {
  const push = vi.spyOn(routeNavigator, 'push').mockImplementation(() => {})
  const toast = vi.spyOn(notifier, 'toast').mockImplementation(() => {})

  openReport({ skillName: 'skill.zeshi', artifactId: 'a1' })
  expect(push).toHaveBeenCalledExactlyOnceWith(ZESHI_PAGE_PATH, { artifactId: 'a1' })
  expect(toast).not.toHaveBeenCalled()

  openReport({ skillName: 'skill.unknown', artifactId: 'a2' })
  // The count runs over both calls, so still 1 means that the second report pushed nothing.
  expect(push).toHaveBeenCalledTimes(1)
  expect(toast).toHaveBeenCalledExactlyOnceWith('该报告暂不支持查看')
})
