/*
 * Checks how the query hooks keep the cache true to the server when saves succeed, fail or lose
 * their answer. Each test starts with a fresh cache that already holds a profile; hooks started in
 * the same test share it, so a save through one shows in what another reads. Two clients are
 * mocked apart, because which of them is called decides whether the user hears of a failure. Where
 * order matters, a test holds a promise open and settles it by hand. Later tests cover paging, the
 * end of a list and polling.
 */
import { onlineManager, type QueryClient, QueryClientProvider } from '@tanstack/react-query'
import { act, cleanup, renderHook, waitFor } from '@testing-library/react'
import type { ReactNode } from 'react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { apiClient, quietApiClient } from '@/api/apiClient.ts'
import type { HomeCast } from '@/api/home/parseHomeCast.ts'
import { notifier } from '@/platform/notifier.ts'
import { HttpError } from '@/shared/HttpError.ts'
import type { ProfileOverview } from '@/shared/ProfileOverview.ts'
import type { ReportListItem, ReportPage } from '@/shared/reports/parseReportPage.ts'
import type { Subject } from '@/shared/Subject.ts'
import { createQueryClient } from '../queryClient.ts'
import { queryKeys } from '../queryKeys.ts'
import { useSessionStore } from '../sessionStore.ts'
import { endlessList } from './endlessList.ts'
import { useHomeCast, useHomeDailyKeywords, useHomeSanjie } from './homeHooks.ts'
import { useProfileMe, useSetMyGender, useUpdateProfileIdentity } from './profileHooks.ts'
import { useMyReportsInfinite, useSubjectReports } from './reportHooks.ts'
import {
  useContactSubjects,
  useCreateContactSubject,
  useDeleteSubject,
  useUpdateSubject,
  useUpsertSelfSubject,
} from './subjectHooks.ts'
import { useTrainingConsent, useUpdateTrainingConsent } from './trainingConsentHooks.ts'

/**
 * The cast leaves out birth data and kind; tests that depend on those add them.
 */
const person = (id: string, label = id) => ({ id, label, gender: 'male' }) as Subject
const profile: ProfileOverview = {
  identity: { displayName: '陈明' },
  gender: 'male',
  self: person('me'),
  contacts: [person('mother'), person('friend')],
  onboardingGuideCompletedAt: null,
}

let cache: QueryClient

/**
 * Takes the cache when it renders, so it gets the one that beforeEach made for this test. Only the
 * result is handed out; cleanup unmounts whatever was rendered.
 */
function start<Result>(useHook: () => Result) {
  const wrapper = ({ children }: { children: ReactNode }) => (
    <QueryClientProvider client={cache}>{children}</QueryClientProvider>
  )
  return renderHook(useHook, { wrapper }).result
}

const cachedProfile = () => cache.getQueryData<ProfileOverview>(queryKeys.profileMe())
/**
 * Undefined where the cache has no such entry. Tests therefore fill in a key first, if only with
 * {}, to see whether it gets invalidated.
 */
const isStale = (queryKey: readonly unknown[]) => cache.getQueryState(queryKey)?.isInvalidated

beforeEach(() => {
  cache = createQueryClient()
  cache.setQueryData(queryKeys.profileMe(), profile)
})
afterEach(cleanup)

test('a profile that lacks parts has empty ones, so that its pages stay open', async () => {
  // Without this the profile from beforeEach would be there already, and the bare answer might
  // never be read.
  cache.clear()
  const answer = { gender: 'male', identity: { avatarUrl: null } } as unknown as ProfileOverview
  vi.spyOn(apiClient, 'getProfile').mockResolvedValue(answer)
  const read = start(useProfileMe)
  await waitFor(() => expect(read.current.data).toBeDefined())
  expect(read.current.data).toMatchObject({ gender: 'male', identity: { displayName: '' }, contacts: [] })
  expect(read.current.data?.identity.avatarUrl).toBeUndefined()
})

test('another gender voids the reports of the user, and of nobody else', async () => {
  // A later page with its own size: the change has to reach the user's lists whatever their
  // paging.
  const mine = queryKeys.subjectReports('me', 2, 10)
  const mothers = queryKeys.subjectReportsInfinite('mother', 10)
  for (const key of [mine, mothers]) cache.setQueryData(key, {})
  cache.setQueryData(queryKeys.subjectSelf(), person('me'))
  vi.spyOn(apiClient, 'setMyGender').mockResolvedValue({ gender: 'female' })
  const save = start(useSetMyGender)
  await act(() => save.current.mutateAsync('female'))
  expect(cachedProfile()).toMatchObject({ gender: 'female', self: { gender: 'female' } })
  expect(cache.getQueryData(queryKeys.subjectSelf())).toMatchObject({ gender: 'female' })
  expect([isStale(mine), isStale(mothers)]).toEqual([true, false])
})

test('a saved contact takes its place in the profile; a list that was never loaded stays so', async () => {
  vi.spyOn(quietApiClient, 'updateSubject').mockResolvedValue(person('mother', '妈妈'))
  const save = start(useUpdateSubject)
  await act(() => save.current.mutateAsync({ id: 'mother', body: person('mother') }))
  expect(cachedProfile()?.contacts.map(({ label }) => label)).toEqual(['妈妈', 'friend'])
  // A list made of the one saved contact would pass for the whole list.
  expect(cache.getQueryData(queryKeys.subjectsContacts())).toBeUndefined()
})

test('the user’s own record, saved by its id, shows as theirs, and what was made of it is void', async () => {
  const keywords = queryKeys.homeDailyKeywords()
  cache.setQueryData(keywords, {})
  cache.setQueryData(queryKeys.subjectsContacts(), profile.contacts)
  // Here the answer says by its kind that it is the user. The next test leaves that out.
  const saved: Subject = { ...person('me'), kind: 'self', birthYear: 1991 }
  vi.spyOn(quietApiClient, 'updateSubject').mockResolvedValue(saved)
  const save = start(useUpdateSubject)
  await act(() => save.current.mutateAsync({ id: 'me', body: saved }))
  expect(cachedProfile()).toMatchObject({ self: saved, contacts: profile.contacts })
  expect(cache.getQueryData(queryKeys.subjectSelf())).toEqual(saved)
  expect(cache.getQueryData(queryKeys.subjectsContacts())).toEqual(profile.contacts)
  // The keywords count as made from the birth data, so a new birth year makes them out of date.
  expect(isStale(keywords)).toBe(true)
})

test('a user who was saved stands among nobody’s relatives, though the answer doesn’t say who it is about', async () => {
  const answer = { ...person('me'), birthYear: 1991 }
  vi.spyOn(quietApiClient, 'upsertSelfSubject').mockResolvedValue(answer)
  vi.spyOn(quietApiClient, 'updateSubject').mockResolvedValue(answer)
  const upsert = start(useUpsertSelfSubject)
  const update = start(useUpdateSubject)
  for (const save of [
    () => upsert.current.mutateAsync(answer),
    () => update.current.mutateAsync({ id: 'me', body: answer }),
  ]) {
    // Both rounds start from the same profile, or the second could pass on what the first had
    // written.
    cache.setQueryData(queryKeys.profileMe(), profile)
    // With this entry gone, only the profile's own record still tells the second save that 'me' is
    // the user.
    cache.removeQueries({ queryKey: queryKeys.subjectSelf() })
    await act(save)
    expect(cachedProfile()).toEqual({ ...profile, self: { ...answer, kind: 'self' } })
  }
  // Their first record, whose id nobody knew.
  cache.setQueryData(queryKeys.profileMe(), { ...profile, self: null })
  // Null means loaded and empty, so no id can be compared. The saved person must not slip in among
  // the contacts, and the entry is marked to be read again instead.
  cache.setQueryData(queryKeys.subjectSelf(), null)
  await act(() => update.current.mutateAsync({ id: 'me', body: answer }))
  expect(cachedProfile()?.contacts).toEqual(profile.contacts)
  expect(isStale(queryKeys.subjectSelf())).toBe(true)
})

test('when what is on a page can’t be refreshed after a save, it stays, and nobody is told', async () => {
  const keywords = { keywords: ['静'], dressing: null, topic: null }
  // The first load goes through apiClient, as nothing is cached yet. The refresh after the save
  // finds data and goes through the quiet client, so its failure isn't told. That is why the two
  // are mocked apart.
  const load = vi.spyOn(apiClient, 'getHomeDailyKeywords').mockResolvedValue(keywords)
  const refresh = vi.spyOn(quietApiClient, 'getHomeDailyKeywords').mockRejectedValue(new Error('offline'))
  vi.spyOn(apiClient, 'setMyGender').mockResolvedValue({ gender: 'female' })
  const page = start(useHomeDailyKeywords)
  await waitFor(() => expect(page.current.data).toEqual(keywords))
  const save = start(useSetMyGender)
  await act(() => save.current.mutateAsync('female'))
  await waitFor(() => expect(refresh).toHaveBeenCalled())
  // A second call here would mean that the refresh had used the client that tells of failures.
  expect(load).toHaveBeenCalledOnce()
  expect(page.current.data).toEqual(keywords)
})

test('a cast that couldn’t be refreshed stays on its page, and the next page asks again', async () => {
  const castOf = (gan: string) => ({ dayPillar: { day: { gan, zhi: '子' }, gender: 'male' } }) as HomeCast
  // Null stands for a refused cast. With a cast already cached the hook turns it into an error,
  // since null as data would wipe the cast from the page.
  const getHomeCast = vi.spyOn(quietApiClient, 'getHomeCast').mockResolvedValue(null)
  // An update time of 1 makes the entry decades old, so mounting the hook refreshes it.
  cache.setQueryData(queryKeys.homeCast(), castOf('甲'), { updatedAt: 1 })
  const page = start(useHomeCast)
  await waitFor(() => expect(page.current.isFetching).toBe(false), { timeout: 5000 })
  expect(page.current.data).toEqual(castOf('甲'))
  getHomeCast.mockResolvedValue(castOf('乙'))
  // The failed refresh left the old update time in place, so this second page finds the entry
  // stale and asks again.
  const next = start(useHomeCast)
  await waitFor(() => expect(next.current.data).toEqual(castOf('乙')))
})

test.each([
  { name: 'that is shown', known: profile.contacts, isOpen: true },
  { name: 'that is still awaited', known: undefined, isOpen: true },
  { name: 'whose page has closed', known: profile.contacts, isOpen: false },
])(
  'a list $name, asked for before a person was deleted, doesn’t bring them back',
  async ({ known, isOpen }) => {
    const left = [person('mother')]
    // Replaced by the real resolver as soon as the promise below is made.
    let answerLate = (_: Subject[]) => {}
    const list = vi.fn(async () => left)
    // One mock stands behind both clients, so the first call gets the held answer whichever client
    // makes it, and later calls get the list without the friend.
    for (const client of [apiClient, quietApiClient])
      vi.spyOn(client, 'listContactSubjects').mockImplementation(list)
    list.mockReturnValueOnce(
      new Promise(resolve => {
        answerLate = resolve
      }),
    )
    vi.spyOn(quietApiClient, 'deleteSubject').mockResolvedValue(undefined)
    if (known) cache.setQueryData(queryKeys.subjectsContacts(), known, { updatedAt: 1 })
    const page = start(useContactSubjects)
    // Unmounts the page while its request is still under way.
    if (!isOpen) cleanup()
    const remove = start(useDeleteSubject)
    await act(() => remove.current.mutateAsync('friend'))
    // The late answer still names the friend. It arrives after the deletion and would put them
    // back if it were taken as it is.
    await act(async () => answerLate(profile.contacts))
    if (isOpen) await waitFor(() => expect(page.current.data).toEqual(left))
    // Looks at the cache itself, as in the last case no page is mounted to read from.
    await waitFor(() => expect(cache.getQueryData(queryKeys.subjectsContacts())).toEqual(left))
  },
)

test('a contact whose answer got lost counts as saved, also when the browser asked again and was refused', async () => {
  const birth = {
    calendar: 'solar',
    birthYear: 1992,
    birthMonth: 5,
    birthDay: 6,
    birthHour: 7,
    birthMinute: 10,
  }
  const aunt = { ...person('aunt', '表姐'), ...birth } as Subject
  // What a repeated request gets when the first one had been stored but its answer never arrived.
  const taken = new HttpError('http', 'taken', { status: 409 })
  vi.spyOn(quietApiClient, 'createContactSubject').mockRejectedValue(taken)
  vi.spyOn(quietApiClient, 'listContactSubjects').mockResolvedValue([person('mother'), aunt])
  // The id is the server's to give, so the form doesn't have it. The saved person has to be found
  // in the list by the other fields.
  const { id, ...body } = aunt
  const save = start(useCreateContactSubject)
  await act(() => save.current.mutateAsync(body))
  expect(cachedProfile()?.contacts.map(one => one.id)).toContain(id)
  // Somebody else of that name is no answer.
  const other = act(() => save.current.mutateAsync({ ...body, birthYear: 1960 }))
  // The list has 'aunt' born in 1992, not 1960. Without a match the refusal stands, and the caller
  // gets the very same error.
  await expect(other).rejects.toBe(taken)
})

test('a deleted contact takes all lists of reports along, also where the answer got lost; theirs is not asked for', async () => {
  cache.setQueryData(queryKeys.myReportsPreview(3), {})
  cache.setQueryData(queryKeys.myReportsInfinite(20), {})
  cache.setQueryData(queryKeys.subjectReports('friend'), { items: [], total: 0 })
  // An open page refetches a list that is invalidated, so this would ask for the reports of
  // somebody who is gone.
  start(() => useSubjectReports('friend'))
  const theirs = vi.spyOn(quietApiClient, 'listSubjectArtifacts')
  vi.spyOn(quietApiClient, 'deleteSubject').mockRejectedValue(new Error('offline'))
  // The delete fails, but the list no longer has the friend: that is what shows it went through.
  vi.spyOn(quietApiClient, 'listContactSubjects').mockResolvedValue([person('mother')])
  const save = start(useDeleteSubject)
  await act(() => save.current.mutateAsync('friend'))
  expect(cachedProfile()?.contacts.map(({ id }) => id)).toEqual(['mother'])
  expect([isStale(queryKeys.myReportsPreview(3)), isStale(queryKeys.myReportsInfinite(20))]).toEqual([
    true,
    true,
  ])
  expect(theirs).not.toHaveBeenCalled()
})

test('an answer for the person before changes nothing', async () => {
  let finish = () => {}
  vi.spyOn(apiClient, 'updateProfileIdentity').mockReturnValue(
    new Promise(resolve => {
      finish = () => resolve({ displayName: '阿青' })
    }),
  )
  const identity = start(useUpdateProfileIdentity)
  act(() => identity.current.mutate({ displayName: '阿青' }))
  await act(async () => {
    // Another user signs in while the save is still under way; only then does its answer come.
    useSessionStore.getState().setSession('ben', 'b', 'r')
    finish()
  })
  // The save itself succeeded. Only its effect on the cache is left out, as the profile there may
  // be somebody else's by now.
  await waitFor(() => expect(identity.current.isSuccess).toBe(true))
  expect(cachedProfile()?.identity.displayName).toBe('陈明')
})

test.each([
  { name: 'to what it was', before: { granted: true, updatedAt: '2026-01-01T00:00:00Z' }, after: true },
  { name: 'to nothing, when nothing was known', before: undefined, after: undefined },
])('a consent that can’t be saved goes back $name', async ({ before, after }) => {
  // No load can succeed, so the value at the end comes from the hook's own way back and not from
  // the server.
  for (const client of [apiClient, quietApiClient])
    vi.spyOn(client, 'getTrainingConsent').mockRejectedValue(new Error('offline'))
  let fail = () => {}
  vi.spyOn(quietApiClient, 'updateTrainingConsent').mockReturnValue(
    new Promise((_, reject) => {
      fail = () => reject(new Error('offline'))
    }),
  )
  if (before) cache.setQueryData(queryKeys.trainingConsentMe(), before)
  const consent = start(() => ({ ...useTrainingConsent(), save: useUpdateTrainingConsent().mutate }))
  act(() => consent.current.save({ granted: false }))
  // The new choice shows while the request is still open, before anybody knows whether it will be
  // kept.
  await waitFor(() => expect(consent.current.data?.granted).toBe(false))
  await act(async () => fail())
  await waitFor(() => expect(consent.current.data?.granted).toBe(after))
})

test.each([
  { name: 'at once, and nobody is told of a failure', isLineBack: true, toasts: 0 },
  { name: 'once the line is back', isLineBack: false, toasts: 1 },
])('a consent whose answer got lost is as the server has it $name', async ({ isLineBack, toasts }) => {
  const toast = vi.spyOn(notifier, 'toast')
  const offline = new Error('offline')
  vi.spyOn(quietApiClient, 'updateTrainingConsent').mockRejectedValue(offline)
  // The server did store the refusal of consent, although the save reported an error. Going back
  // to granted: true would show the user the opposite of what is stored.
  const stored = { granted: false, updatedAt: '2026-02-01' }
  vi.spyOn(apiClient, 'getTrainingConsent').mockResolvedValue(stored)
  const look = vi.spyOn(quietApiClient, 'getTrainingConsent').mockResolvedValue(stored)
  // Only the first look fails; the one after the line is back gets the stored consent.
  if (!isLineBack) look.mockRejectedValueOnce(offline)
  cache.setQueryData(queryKeys.trainingConsentMe(), { granted: true, updatedAt: '2026-01-01' })
  const consent = start(() => ({ ...useTrainingConsent(), save: useUpdateTrainingConsent().mutateAsync }))
  // The save rejects in both cases, and it is the state afterwards that counts here.
  await act(() => consent.current.save({ granted: false }).catch(() => {}))
  // Listeners hear only of a change, so it has to go offline before going online can set off a
  // refetch.
  act(() => {
    onlineManager.setOnline(false)
    onlineManager.setOnline(true)
  })
  await waitFor(() => expect(consent.current.data).toEqual(stored))
  expect(toast).toHaveBeenCalledTimes(toasts)
})

// Each pair is the number of reports on a page and the total. After [2, 3] one is missing, so
// there is a next page; [1, 3] makes it 3 of 3. With [0, 3] only 2 of 3 have come, but the empty
// page ends the list, or it would ask on without end.
test.each([
  { name: 'while reports are missing', pages: [[2, 3]], hasNextPage: true },
  {
    name: 'no further than the total',
    pages: [
      [2, 3],
      [1, 3],
    ],
    hasNextPage: false,
  },
  {
    name: 'no further than an empty page',
    pages: [
      [2, 3],
      [0, 3],
    ],
    hasNextPage: false,
  },
  { name: 'not at all without reports', pages: [[0, 0]], hasNextPage: false },
])('a list of reports goes on $name', async ({ pages, hasNextPage }) => {
  const getMyReports = vi.spyOn(quietApiClient, 'getMyReports')
  for (const [count = 0, total = 0] of pages) {
    const page: ReportPage = { items: Array<ReportListItem>(count).fill({} as ReportListItem), total }
    getMyReports.mockResolvedValueOnce(page)
  }
  const reports = start(() => ({ ...useMyReportsInfinite(2) }))
  await waitFor(() => expect(reports.current.isSuccess).toBe(true))
  // The first page loads on mount, so only the others have to be fetched.
  for (const _ of pages.slice(1)) await act(() => reports.current.fetchNextPage())
  await waitFor(() => expect(reports.current.data?.pages).toHaveLength(pages.length))
  expect(reports.current.hasNextPage).toBe(hasNextPage)
  expect(getMyReports).toHaveBeenLastCalledWith({ page: pages.length, pageSize: 2 })
})

test('who reaches the end of a list while it reloads gets more of it after that', async () => {
  // Two reports of four: one page leaves more to come, two pages end the list.
  const page: ReportPage = { items: Array<ReportListItem>(2).fill({} as ReportListItem), total: 4 }
  const getMyReports = vi.spyOn(quietApiClient, 'getMyReports').mockResolvedValueOnce(page)
  const reports = start(() => {
    const { data, refetch, ...query } = useMyReportsInfinite(2)
    return { data, refetch, list: endlessList(query) }
  })
  await waitFor(() => expect(reports.current.list.footer).toBe('more'))
  let finishReload = () => {}
  // Holds the reload open, so that the end of the list is reached while it runs.
  getMyReports.mockReturnValueOnce(new Promise(resolve => (finishReload = () => resolve(page))))
  act(() => void reports.current.refetch())
  await waitFor(() => expect(reports.current.list.footer).toBe('loading'))

  getMyReports.mockResolvedValueOnce(page)
  // Scrolling reports the end more than once. Both calls join the running reload, and each asks
  // for the next page after it.
  act(() => reports.current.list.handleEnd())
  act(() => reports.current.list.handleEnd())
  await act(async () => finishReload())
  await waitFor(() => expect(reports.current.list.footer).toBe('end'))
  // The first load, the reload, then page 2 just once, although the end was reported twice.
  expect(getMyReports.mock.calls.map(([asked]) => asked?.page)).toEqual([1, 1, 2])
})

test('nobody’s reports are not asked for', () => {
  const listSubjectArtifacts = vi.spyOn(apiClient, 'listSubjectArtifacts')
  // An idle fetch status shows that no request was even begun, rather than one that is waiting or
  // has failed.
  expect(start(() => useSubjectReports('')).current.fetchStatus).toBe('idle')
  expect(listSubjectArtifacts).not.toHaveBeenCalled()
})

test('fortunes are asked for, quietly, until they are written, also after a poll that failed', async () => {
  // Lets the fake clock run on with the real one, as waitFor would otherwise wait on a clock that
  // stands still.
  vi.useFakeTimers({ shouldAdvanceTime: true })
  const ready = { status: 'ready', wealth: '财', health: '康', career: '业' } as const
  vi.spyOn(apiClient, 'getHomeSanjie').mockResolvedValue({ status: 'generating' })
  // The first poll brings nothing. As the text was being written before, the hook keeps
  // 'generating' and polls on instead of failing.
  const poll = vi.spyOn(quietApiClient, 'getHomeSanjie').mockResolvedValueOnce(null).mockResolvedValue(ready)
  const sanjie = start(() => useHomeSanjie('day'))
  await waitFor(() => expect(sanjie.current.data?.status).toBe('generating'))
  expect(poll).not.toHaveBeenCalled()
  // Polls come every 2500 ms, so 5000 ms has room for two: the empty one and the one with the
  // text.
  await act(() => vi.advanceTimersByTimeAsync(5000))
  await waitFor(() => expect(sanjie.current.data).toEqual(ready))
  await act(() => vi.advanceTimersByTimeAsync(10_000))
  // Still two after another ten seconds: a finished reading ends the polling.
  expect(poll).toHaveBeenCalledTimes(2)
  vi.useRealTimers()
})
