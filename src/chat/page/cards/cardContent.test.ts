/*
 * Checks the path from a raw card to what it shows and where it leads, then the match and good-day
 * parsers by themselves. The table runs each card through `readCardContent` and gives the result
 * to `reportAddress`, the same order DisplayCard uses. The parser tests settle which flaws in a
 * payload are repaired, which entries are dropped and which make the whole recap null.
 */
import { expect, test } from 'vitest'
import { readCardContent } from './readCardContent.ts'
import { parseHepanRecap } from './recaps/parseHepanRecap.ts'
import { parseZeshiRecap } from './recaps/parseZeshiRecap.ts'
import { reportAddress } from './reportAddress.ts'

const PILLARS = { year: { gan: '甲', zhi: '子' }, day: { gan: '丙', zhi: '寅' } }
const HEXAGRAM = { skillName: 'skill.liuyao', primary: { lines: [1, 0, 1, 1, 0, 0] } }
const MATCH = {
  relation: 'friend',
  stage: 'before',
  aName: '甲',
  bName: '乙',
  axes: [{ t: '志向', stars: 3 }],
}
/**
 * Two ways to point at a report: by artifact, with a subject and a name beside it, or by subject
 * alone. The table shows that a chart opens with the subject alone.
 */
const report = { reportOpenKey: { artifactId: 'a', subjectId: 's', name: '妈妈' } }
const byPerson = { reportOpenKey: { subjectId: 's' } }
const place = { conversationId: 'c', workspaceId: 'w' }

test.each([
  {
    name: 'a hexagram',
    kind: 'liuyao',
    payload: { ...HEXAGRAM, ...report },
    shows: 'hexagram',
    opens: 'guashu?artifactId=a&conversationId=c&name=',
  },
  {
    name: 'a hexagram without lines',
    kind: 'liuyao',
    payload: report,
    shows: 'plain',
    opens: 'guashu?artifactId=a',
  },
  {
    name: 'a chart',
    kind: 'bazi',
    payload: { ...PILLARS, ...byPerson },
    shows: 'chart',
    opens: 'mingshu?subjectId=s',
  },
  { name: 'a birth report without its chart', kind: 'bazi', payload: byPerson, shows: 'plain', opens: null },
  {
    name: 'a match',
    kind: 'hepan',
    payload: { ...MATCH, ...report },
    shows: 'match',
    opens: 'hepan?artifactId=a&conversationId=c&aN=',
  },
  { name: 'a match that nobody can read', kind: 'hepan', payload: report, shows: 'plain', opens: null },
  {
    name: 'a name whose recap stands beside it',
    kind: 'ceming',
    payload: { deliverable: {} },
    shows: 'none',
    opens: null,
  },
  {
    name: 'a palm',
    kind: 'guanxiang',
    payload: { deliverable: { artifactId: 'a' } },
    shows: 'photo',
    opens: 'guanxiang?artifactId=a&conversationId=c',
  },
  { name: 'something new', kind: 'ziwei', payload: report, shows: 'plain', opens: null },
])('$name shows "$shows"', ({ kind, payload, shows, opens }) => {
  const card = { id: 'card', kind, payload, status: 'done' } as const
  const content = readCardContent(card)
  expect(content.kind).toBe(shows)
  // Cuts the page path down to its name, so that a row can start with 'guashu?'. Only the
  // beginning is compared, which lets rows stop before the encoded name.
  const address = reportAddress(card, content, place)?.replace('/pages/', '').replace('/index', '')
  // One line covers both outcomes. With no address the left side becomes `opens`, which passes
  // only if that is null. With an address where none is expected, `startsWith('-')` gives false,
  // and false is not null.
  expect(address?.startsWith(opens ?? '-') ?? opens).toBe(opens === null ? null : true)
})

// The pillars would make a chart if the card were done, so this shows that the status is checked
// before the payload is read.
test('a card that isn’t finished shows no more than that', () => {
  expect(readCardContent({ id: 'a', kind: 'bazi', payload: PILLARS, status: 'running' })).toEqual({
    kind: 'plain',
  })
})

test('a match is read with the axes that make sense', () => {
  const axes = [{ t: '志向', stars: 9, low: 'yes' }, { stars: 3 }, null]
  // Nine stars come down to 5, and a `low` that isn't a boolean counts as false. The axis without
  // a title and the null are dropped. Once no axis is left, as in the next case, the whole match
  // is null.
  expect(parseHepanRecap({ recap: { ...MATCH, axes } })?.axes).toEqual([{ t: '志向', stars: 5, low: false }])
  expect(parseHepanRecap({ ...MATCH, axes: [{ stars: 3 }] })).toBeNull()
  expect(parseHepanRecap({ ...MATCH, relation: 'enemy' })).toBeNull()
})

const day = (date: string, more: object = {}) => ({ date, line: '宜动', ...more })

// Unreadable days are dropped first and the rest cut to three, so 3/9 is left out although it can
// be read. Two readable days out of three spoil the recap, whereas an empty list is accepted as it
// is.
test.each([
  {
    name: 'five days, one of them unreadable',
    days: [day('2026-03-05'), day('x'), day('2026-03-07'), day('2026-03-08'), day('2026-03-09')],
    shown: ['3/5', '3/7', '3/8'],
  },
  {
    name: 'three days, one of them without a word',
    days: [day('2026-03-05'), day('2026-03-06', { line: ' ' }), day('2026-03-07')],
    shown: null,
  },
  { name: 'no day at all', days: [], shown: [] },
])('good days are read: $name', ({ days, shown }) => {
  const recap = parseZeshiRecap({ event: ' 搬家 ', recommendations: days })
  expect(recap?.recommendations.map(({ dayText }) => dayText) ?? null).toEqual(shown)
})

test('a day tells its best hour, and a wish that can’t be read spoils the card', () => {
  // Both `hour` and `half` are given, and the expected `timeText` shows that the hour wins.
  const recommendations = [day('2026-03-05', { hour: '巳时', half: '上午', level: '上吉', gz: '甲子' })]
  const window = { from: '2026-03-01', to: '2026-03-31' }
  expect(parseZeshiRecap({ event: '搬家', recommendations, window })).toEqual({
    event: '搬家',
    windowText: '3月1日—3月31日',
    recommendations: [
      {
        date: '2026-03-05',
        dayText: '3/5',
        week: '四',
        line: '宜动',
        gz: '甲子',
        timeText: '吉时 · 巳时',
        level: '上吉',
      },
    ],
  })
  expect(parseZeshiRecap({ event: '搬家', recommendations, candidate: { date: '明天' } })).toBeNull()
})
