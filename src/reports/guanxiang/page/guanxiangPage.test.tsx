/*
 * Drives the whole page through the real page stack, with the two API calls replaced by spies.
 * Each test opens a report with a chosen payload and a chosen answer for the photos, then checks
 * what can be read on the screen. The cases cover palm marks on the wrong hand, photos that come
 * late or fail, and the sorting of titled texts. Going back to the home page before a second open
 * gives that report a fresh page.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { quietApiClient } from '@/api/apiClient.ts'
import type { ReportArtifact, ReportPhoto } from '@/api/reportEndpoints.ts'
import { PageStackView } from '@/pagestack/PageStackView.tsx'
import { pageStack } from '@/pagestack/pageStack.ts'
import { GUANXIANG_PAGE_PATH, HOME_PAGE_PATH } from '@/shared/pagePaths.ts'
import { useSessionStore } from '@/state/sessionStore.ts'
import GuanxiangReportPage from './GuanxiangReportPage.tsx'

/**
 * The smallest palm report that parses, with one anchor that belongs to the right hand.
 */
const palm = {
  variant: 'palm',
  cardSummary: '掌厚线清',
  photoClarity: 'A',
  dimensions: [{ key: 'career', name: '事业', conclusion: '稳中有进', strength: 'strong' }],
  anchors: [{ points: [{ x: 0.5, y: 0.5 }], part: '太阳丘', reading: '名声在外' }],
  anchorPalmRole: 'right_palm',
}

/**
 * Pushes the page and waits for the report, so the checks that follow can query at once. A second
 * call in the same test replaces both answers.
 */
async function open(payload: object, photos: () => Promise<{ photos: ReportPhoto[] }>) {
  // The payload sits in a body within the body, where the parser looks for it.
  const body = { bodyKind: 'narrative.guanxiang.palm', body: payload }
  vi.spyOn(quietApiClient, 'getSkillArtifact').mockResolvedValue({
    artifactId: 'a',
    skillName: 'skill.guanxiang',
    body,
  } as unknown as ReportArtifact)
  vi.spyOn(quietApiClient, 'getGuanxiangReportPhotos').mockImplementation(photos)
  act(() => pageStack.push(`${GUANXIANG_PAGE_PATH}?artifactId=a`))
  await screen.findByTestId('guanxiang.report')
}

const photoOf = (side: string) => async () => ({ photos: [{ slot: 'palm', side, url: `/${side}.jpg` }] })
/**
 * Undefined if there is no such image, null if the image is there without a src.
 */
const photo = () => screen.queryByAltText('手相照片')?.getAttribute('src')

beforeEach(() => {
  // The page is wrapped in withLoginRequired, so a session has to exist before it opens.
  useSessionStore.setState({ token: 't', humanId: 'h' })
  pageStack.start({
    routes: [
      { path: HOME_PAGE_PATH, title: '', load: async () => ({ default: () => null }) },
      { path: GUANXIANG_PAGE_PATH, title: '', load: async () => ({ default: GuanxiangReportPage }) },
    ],
    notFound: () => HOME_PAGE_PATH,
  })
  act(() => pageStack.reLaunch(HOME_PAGE_PATH))
  render(<PageStackView />)
})
// Unmounts the page, so that queries in the next test do not find its texts.
afterEach(cleanup)

test('the marks of one hand are never drawn on the other', async () => {
  await open(palm, photoOf('right'))
  expect(photo()).toBe('/right.jpg')
  expect(screen.getByText('名声在外')).toBeTruthy()
  // The only named anchor is selected from the start, so this tap deselects it and its reading
  // goes.
  fireEvent.click(screen.getByRole('button', { name: '太阳丘' }))
  expect(screen.queryByText('名声在外')).toBeNull()

  act(() => pageStack.back())
  await open(palm, photoOf('left'))
  expect(photo()).toBe('/left.jpg')
  // With the left hand in the picture the label is gone, but the reading still has to appear as
  // text.
  expect(screen.queryByRole('button', { name: '太阳丘' })).toBeNull()
  expect(screen.getByText('名声在外')).toBeTruthy()
})

test('a report is read before its photos are known, and says in words what they would carry', async () => {
  // Replaced by the reject function of the photo request once the page asks for photos, so the
  // test decides when the request fails.
  let fail = (_: Error) => {}
  await open(palm, () => new Promise((_, reject) => (fail = reject)))
  // The image has to be in place without a src; an absent one would give undefined and fail here.
  expect(photo()).toBeNull()
  expect(screen.getByText('稳中有进')).toBeTruthy()
  expect(screen.getByTestId('guanxiang.report.canvas')).toBeTruthy()

  // The failed request counts as no photos: the canvas goes, and the summary and the reading
  // remain as text.
  await act(async () => fail(new Error('offline')))
  expect(screen.queryByTestId('guanxiang.report.canvas')).toBeNull()
  expect(screen.getByText('掌厚线清')).toBeTruthy()
  expect(screen.getByText('名声在外')).toBeTruthy()
})

test('titled texts are sorted into what sums up and the rest', async () => {
  const sections = [
    { title: '照片条件', text: '光线均匀' },
    { title: '性情', text: '诚恳' },
    { title: '当前手相总评', text: '稳' },
    { title: '一句话总评', text: '重情' },
    { title: '照片条件', text: '重复' },
  ]
  await open({ sections }, photoOf('left'))
  const texts = () => sections.map(({ text }) => text).filter(text => screen.queryByText(text))
  // 诚恳 waits for the full view. 重复 shows in neither, because its title was already used by the
  // first section.
  expect(texts()).toEqual(['光线均匀', '稳', '重情'])
  fireEvent.click(screen.getByText('查看完整解读 →'))
  expect(texts()).toEqual(['光线均匀', '诚恳', '稳', '重情'])

  act(() => pageStack.back())
  // The slice leaves the one-line summary and a section on photo conditions.
  await open({ sections: sections.slice(3), cardSummary: '重情' }, photoOf('left'))
  expect(screen.getByText('切到「完整」查看全部解读。')).toBeTruthy()
})

test.each([
  { name: 'as their own section', sections: [{ title: '一句话总评', text: '重情' }] },
  { name: 'only on the photo', sections: [{ title: '性情', text: '诚恳' }] },
])('without a photo titled texts say the summary that stands $name', async ({ sections }) => {
  await open({ sections, cardSummary: '重情' }, async () => ({ photos: [] }))
  // getByText fails on no match and on several, so the summary has to appear exactly once.
  expect(screen.getByText('重情')).toBeTruthy()
})
