/*
 * Renders the persona page with the home cast and profile calls replaced, and checks what stands
 * there with a portrait, without a chart, without a day pillar and after a failed refresh.
 */
import { QueryClientProvider } from '@tanstack/react-query'
import { act, cleanup, render, screen } from '@testing-library/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { quietApiClient } from '@/api/apiClient.ts'
import type { HomeCast } from '@/api/home/parseHomeCast.ts'
import { queryClient } from '@/state/queryClient.ts'
import { DayPillarPersonaPage } from './DayPillarPersonaPage.tsx'

vi.mock('@/pagestack/usePageShow.ts', async original => ({
  ...(await original<object>()),
  // The page is rendered outside the page stack here, so it is simply taken as visible; the
  // module's other exports stay real.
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

// The query client is shared by the tests, and a cast cached by one would show up in the next.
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

const born = { gender: 'male', self: { birthYear: 1990 } }

// Without a cast the profile decides: a missing profile or a known birth year leads to another
// try, a profile without a birth year to the invitation to complete it.
test.each([
  {
    name: 'whose birth is unknown is asked for it',
    profile: { gender: null, self: null },
    text: /^补全生辰与性别后/,
  },
  { name: 'on record without one, too', profile: { ...born, self: {} }, text: /^补全生辰与性别后/ },
  { name: 'who has given it is offered another try', profile: born, text: '重试' },
  { name: 'of whom nothing can be had, too', profile: null, text: '重试' },
])('without a day pillar a person $name', async ({ profile, text }) => {
  vi.spyOn(quietApiClient, 'getProfile').mockResolvedValue(profile as never)
  openWith(null)
  await screen.findByText(text, {}, { timeout: 3000 })
})

test('a refresh that fails leaves the portrait there', async () => {
  openWith({ dayPillar: { day: { gan: '丙', zhi: '子' }, gender: 'male' }, chart: null, nameScroll: null })
  await screen.findByText('太阳 · 寒潭')
  // Here null stands for a refresh that brought nothing; the cast loaded before must stay on
  // screen.
  vi.spyOn(quietApiClient, 'getHomeCast').mockResolvedValue(null)
  await act(() => queryClient.refetchQueries())
  expect(screen.getByText('太阳 · 寒潭')).toBeTruthy()
})
