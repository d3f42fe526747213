/*
 * Covers the small readers around report cards: name summaries, subject look-ups, follow-up
 * questions, the choice of a message's main report, shortened summaries, the place of the rating
 * thumbs, and the query strings of report pages. Most cases feed in loosely shaped payloads and
 * fix what is tolerated and what gives null.
 */
import { expect, test } from 'vitest'
import { cemingSummaryFromPayload, parseCemingSummary } from '@/chat/engine/cards/parseCemingSummary.ts'
import { parseSubjectLookup } from './parseSubjectLookup.ts'
import { primaryReportCard, readFollowupQuestions, shortenLabel } from './reportCardPayloads.ts'
import { artifactReportQuery, buildReportQuery, zeshiReportQuery } from './reportQueries.ts'
import { isRatingAnchorHost } from './reportRating.ts'

const NAME = { name: '林知远', benKey: '艮', bianKey: '巽', hexName: '风山渐' }
const LINES = [0, 0, 1, 0, 1, 1]

test('a name summary is read from its newest place, with what is missing left empty', () => {
  const empty = { trendTag: '', toneImg: '', toneTone: '', dong: 0, lines: [] }
  // The `soul` here is an array and not an object, so the reader moves on to `recap`. A single 2
  // among the lines discards all six, not just that one.
  expect(parseCemingSummary({ soul: [], recap: { ...NAME, lines: [0, 0, 1, 0, 1, 2] } })).toEqual({
    ...NAME,
    ...empty,
  })
  const full = { ...NAME, trend: { tag: '渐进' }, tone: { img: '山', tone: '稳' }, dong: 2, lines: LINES }
  // With both places filled, `soul` wins and its nested trend and tone come out as flat fields.
  expect(parseCemingSummary({ soul: full, recap: NAME })).toEqual({
    ...NAME,
    trendTag: '渐进',
    toneImg: '山',
    toneTone: '稳',
    dong: 2,
    lines: LINES,
  })
  expect(parseCemingSummary({ ...NAME, hexName: ' ' })).toBeNull()
})

test('a finished name ritual leaves a card that opens its report', () => {
  const payload = { skillId: 'skill.ceming', ritualDone: true, artifactId: 'a', summary: { ceming: NAME } }
  // The report key is put together from two places: the artifact id from the payload and the name
  // from the summary. `ritualDone` has to be exactly true, as the 'yes' below shows.
  expect(cemingSummaryFromPayload(payload)).toEqual({
    ...NAME,
    reportOpenKey: { artifactId: 'a', name: '林知远' },
    __cemingSummaryFallback: true,
  })
  expect(cemingSummaryFromPayload({ ...payload, ritualDone: 'yes' })).toBeNull()
  expect(cemingSummaryFromPayload({ ...payload, summary: { name: '林知远' } })).toBeNull()
})

// In the case where nobody can be named, the empty `candidates` is still the first array found, so
// `subjects` is not consulted. In the last case the error outweighs the subject id beside it.
test.each([
  {
    name: 'one person',
    payload: { artifactId: 'a', subjectLabel: '妈妈' },
    lookup: { kind: 'ok', artifactId: 'a', label: '妈妈' },
  },
  { name: 'a person without a chart', payload: { subjectId: 's' }, lookup: { kind: 'ok', subjectId: 's' } },
  {
    name: 'several',
    payload: {
      error: 'ambiguous',
      subjects: [
        { id: '1', label: '妈妈' },
        { id: '', label: '姨妈' },
      ],
    },
    lookup: { kind: 'ambiguous', candidates: [{ id: '1', label: '妈妈' }] },
  },
  {
    name: 'several, of whom none can be named',
    payload: { error: 'ambiguous', candidates: [], subjects: [{ id: '1', label: '妈妈' }] },
    lookup: null,
  },
  { name: 'nobody', payload: { error: 'not_found', subjectId: 's' }, lookup: null },
])('a look-up finds $name', ({ payload, lookup }) => {
  expect(parseSubjectLookup(payload)).toEqual(lookup)
})

test('a message speaks of the report that has questions, else of the first one', () => {
  // Six entries, of which the bare string and the blank question are dropped. 'b' is trimmed, and
  // the limit of three then leaves out 'e'.
  const questions = [
    'a',
    { question: ' ' },
    { question: ' b ' },
    ...'cde'.split('').map(question => ({ question })),
  ]
  expect(readFollowupQuestions({ followupQuestions: questions })).toEqual(
    ['b', 'c', 'd'].map(question => ({ question, category: '' })),
  )
  const card = (kind: string, payload: object) => ({ id: kind, kind, payload })
  const plain = card('bazi', { reportOpenKey: { artifactId: 'a' } })
  const asking = card('hepan', { followupQuestions: questions })
  // The asking card wins although it comes last. Without it the first report is taken, and the
  // 'ask' card is passed over both times.
  expect(primaryReportCard([card('ask', {}), plain, asking])).toBe(asking)
  expect(primaryReportCard([card('ask', {}), plain])).toBe(plain)
})

test('a long summary is half hidden, without cutting a character in two', () => {
  expect(shortenLabel(' 一二三四五六七八九十 ')).toBe('一二三四五六七八九十')
  // Each tile takes two UTF-16 units, so the string has a length of 28 but 14 characters. Half of
  // 14 is 7 whole tiles before the ellipsis.
  expect(shortenLabel('🀄'.repeat(14))).toBe(`${'🀄'.repeat(7)}…`)
})

test('the thumbs stand under the last report only, once it can be read', () => {
  const place = { anchorId: 'a', hostMessageId: 'm', lastReportCardMessageId: 'm' }
  expect(isRatingAnchorHost(place)).toBe(true)
  expect(isRatingAnchorHost({ ...place, lastReportCardLocked: true })).toBe(false)
  expect(isRatingAnchorHost({ ...place, lastReportCardMessageId: 'n' })).toBe(false)
  // Both message ids are undefined here, and that must not count as a match.
  expect(isRatingAnchorHost({ anchorId: 'a' })).toBe(false)
})

test('report addresses carry what is known', () => {
  expect(artifactReportQuery({ artifactId: 'a b', name: '解名' }, 'c')).toBe(
    'artifactId=a%20b&conversationId=c&name=%E8%A7%A3%E5%90%8D',
  )
  expect(artifactReportQuery({ name: '解名' })).toBeNull()
  // The query names one thing only: a report id leaves the subject out. A name alone identifies no
  // report and gives null.
  expect(buildReportQuery({ reportId: 'r', subjectId: 's' }, 'c')).toBe('reportId=r&conversationId=c')
  expect(buildReportQuery({ artifactId: '', subjectId: 's' })).toBe('subjectId=s')
  expect(buildReportQuery({ name: '妈妈' }, 'c')).toBeNull()
  expect(zeshiReportQuery({ artifactId: 'a', workspaceId: 'w' })).toBe('artifactId=a&workspaceId=w')
})
