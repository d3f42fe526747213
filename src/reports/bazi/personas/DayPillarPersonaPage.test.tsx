import { QueryClientProvider } from '@tanstack/react-query'
import { cleanup, render, screen } from '@testing-library/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { quietApiClient } from '@/api/apiClient.ts'
import type { HomeCast } from '@/api/parseHomeCast.ts'
import { queryClient } from '@/state/queryClient.ts'
import { DayPillarPersonaPage } from './DayPillarPersonaPage.tsx'

vi.mock('@/pagestack/usePageShow.ts', async original => ({
  ...(await original<object>()),
  usePageVisible: () => true,
}))

function openWith(cast: HomeCast | null) {
  vi.spyOn(quietApiClient, 'getHomeCast').mockResolvedValue(cast)
  render(
    <QueryClientProvider client={queryClient}>
      <DayPillarPersonaPage />
    </QueryClientProvider>,
  )
}

beforeEach(() => queryClient.clear())
afterEach(cleanup)

test('the portrait stands without the chart, too', async () => {
  openWith({
    dayPillar: { day: { gan: '丙', zhi: '子' }, gender: 'male' },
    chart: null,
    nameScroll: null,
  })
  expect(screen.getByTestId('mingshu-renge.loading')).toBeTruthy()
  await screen.findByText('太阳 · 寒潭')
  await screen.findByText('留着一处安静')
  expect(screen.queryByTestId('mingshu-renge.paipan')).toBeNull()
})

test('without a day pillar the page says what is missing', async () => {
  openWith(null)
  await screen.findByText('补全生辰与性别后可查看日柱人格')
})
