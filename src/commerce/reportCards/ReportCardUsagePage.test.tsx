/*
 * Tests how the usage page searches the paged list for reports of the chosen kind. The client
 * method is replaced by a spy with queued answers, so the order of the queued pages is the order
 * in which the page must read them. Visibility is set through context, which lets a test put the
 * page in the background.
 */
import { type QueryClient, QueryClientProvider } from '@tanstack/react-query'
import { cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { quietCommerceClient } from '@/api/commerce/commerceClient.ts'
import { PageVisibleContext } from '@/pagestack/usePageShow.ts'
import type { ReportType } from '@/shared/reports/reportTypes.ts'
import { createQueryClient } from '@/state/queryClient.ts'
import { ReportCardUsagePage } from './ReportCardUsagePage.tsx'

afterEach(() => {
  cleanup()
  // Puts the real client method back, so that answers left in one test's queue can't reach the
  // next.
  vi.restoreAllMocks()
})

/**
 * The id follows from the type, so a second report of the same type needs its own id to count as
 * another one.
 */
const usage = (reportType: ReportType, artifactId = `report-${reportType}`) => ({
  artifactId,
  reportType,
  skillName: `skill.${reportType}`,
  unlockedAt: '2026-01-01T00:00:00Z',
})

const page = (client: QueryClient, isVisible = true) => (
  <PageVisibleContext value={isVisible}>
    <QueryClientProvider client={client}>
      <ReportCardUsagePage />
    </QueryClientProvider>
  </PageVisibleContext>
)

test('reports of a kind that come later in the list are looked for, also after a page that failed', async () => {
  const read = vi.spyOn(quietCommerceClient, 'getMyReportCardUsages')
  read.mockResolvedValueOnce({ items: [usage('bazi')], nextCursor: 'second' })
  render(page(createQueryClient()))
  await screen.findByText('生辰报告')
  // Both failures must be used up before the retry text appears; one left over would meet the tap
  // on retry. The longer timeout leaves room for a repeated attempt.
  read.mockRejectedValueOnce(new Error('offline')).mockRejectedValueOnce(new Error('offline'))
  fireEvent.click(screen.getByTestId('report-cards.usage-tab.hepan'))
  const retry = await screen.findByText('加载失败 · 点击重试', undefined, { timeout: 5000 })
  // A failed search must not be shown as an empty result, because later pages may still hold such
  // reports.
  expect(screen.queryByTestId('report-cards.usage-empty')).toBeNull()

  read.mockResolvedValueOnce({ items: [usage('hepan')], nextCursor: 'third' })
  // The null cursor ends the list. Both reports only show if the page went on from 'second' to
  // 'third'.
  read.mockResolvedValueOnce({ items: [usage('hepan', 'another')], nextCursor: null })
  fireEvent.click(retry)
  await waitFor(() => expect(screen.getAllByText('合盘报告')).toHaveLength(2))
  fireEvent.click(screen.getByTestId('report-cards.usage-tab.zeshi'))
  await waitFor(() => expect(screen.getByTestId('report-cards.usage-empty')).toBeTruthy())
  // The last tab finds nothing, yet 'third' remains the last cursor read: with the list at its
  // end, the emptiness is known without asking again.
  expect(read.mock.lastCall).toEqual([{ cursor: 'third' }])
})

test('the search rests while another page is read', async () => {
  const read = vi.spyOn(quietCommerceClient, 'getMyReportCardUsages')
  read.mockResolvedValueOnce({ items: [usage('hepan')], nextCursor: 'second' })
  // Answers any number of further reads, so one read too many shows up in the count below and not
  // as a failed request.
  read.mockResolvedValue({ items: [], nextCursor: null })
  // Kept in a variable because the second render needs the same client; a new one would have lost
  // the first page.
  const client = createQueryClient()
  const { rerender } = render(page(client, false))
  fireEvent.click(await screen.findByTestId('report-cards.usage-tab.hepan'))
  // The tab has no more than one report and a further page exists, but while the page is hidden it
  // isn't fetched. The second read comes only after the render that makes it visible.
  expect(read).toHaveBeenCalledTimes(1)
  rerender(page(client))
  await screen.findByText('没有更多了')
  expect(read).toHaveBeenCalledTimes(2)
})
