/*
 * Checks the order and grouping of scenarios, the texts and options for a chosen person, the chip
 * rows, and what is kept of the scenarios asked today. Small builders make the data: list turns
 * each letter into a scenario, at makes a time on one fixed day, and idsOf joins ids so that an
 * expected order reads as a string. Only the last test touches storage; the others pass all their
 * input as arguments.
 */
import { expect, test } from 'vitest'
import type { Scenario } from '@/shared/chat/parseScenarioList.ts'
import type { Subject } from '@/shared/Subject.ts'
import {
  applyTimeslotPins,
  arrangeScenarios,
  chunkScenarioGroups,
  isWithinMinuteWindow,
  promoteFeaturedScenario,
  scenarioOrderVersion,
} from './arrangeScenarios.ts'
import { readScenarioDwellOff, saveScenarioDwellOff } from './dwellOff.ts'
import {
  buildSubjectOptions,
  isMinorBlocked,
  scenarioSubjectSendPlan,
  splitScenarioTemplate,
  subjectOptionKey,
  subjectOptionRows,
} from './scenarioSubjects.ts'

const scenario = (scenarioId: string, more: Partial<Scenario> = {}): Scenario => ({
  scenarioId,
  title: scenarioId,
  category: 'care',
  ...more,
})
const list = (ids: string) => [...ids].map(id => scenario(id))
/**
 * Without an offset the string is read as local time, so the hour is the same in whatever time
 * zone the tests run.
 */
const at = (time: string) => new Date(`2026-03-01T${time}:00`)
const idsOf = (items: readonly Scenario[]) => items.map(({ scenarioId }) => scenarioId).join(' ')

// One minute apart, the two almanac questions swap places: one leads the first group of six, the
// other ends the second.
test.each([
  { time: '13:59', groups: ['jinri a b c d e', 'f mingri'] },
  { time: '14:00', groups: ['mingri a b c d e', 'f jinri'] },
])('at $time the almanac asks about the day that matters', ({ time, groups }) => {
  const scenarios = [...list('ab'), scenario('mingri'), scenario('jinri'), ...list('cdef')]
  const arranged = arrangeScenarios(scenarios, {
    now: at(time),
    dwellOffIds: new Set(),
    timeslotRules: [],
  })
  expect(chunkScenarioGroups(arranged).map(idsOf)).toEqual(groups)
})

test('what was asked today comes last, what has its hour has its place, the featured one follows', () => {
  const scenarios = [
    scenario('jinri'),
    ...list('ab'),
    scenario('night', { category: 'self' }),
    scenario('star', { featured: true }),
  ]
  // From 23:00 (1380) to 01:00 (60), so the window passes midnight.
  const rule = {
    category: 'self',
    startMinute: 1380,
    endMinute: 60,
    targetGroup: 0,
    targetPosition: 0,
  } as const
  const arrange = (time: string) =>
    idsOf(
      arrangeScenarios(scenarios, { now: at(time), dwellOffIds: new Set(['a']), timeslotRules: [rule] })
        .items,
    )
  // At 00:30 the rule applies: night moves ahead of star, yet jinri still leads although the rule
  // targets position 0.
  expect(arrange('00:30')).toBe('jinri night star b a')
  // The end minute is excluded, so at 01:00 night is back behind b. In both cases a, asked today,
  // stays last.
  expect(arrange('01:00')).toBe('jinri star b night a')
})

test('a window may go past midnight, and one without length never applies', () => {
  // As minutes of the day these are 1410, 30 and 60: after the start, before the end, and on the
  // end itself.
  expect(['23:30', '00:30', '01:00'].map(time => isWithinMinuteWindow(at(time), 1380, 60))).toEqual([
    true,
    true,
    false,
  ])
  // Equal start and end mean no time at all, not a whole day.
  expect(isWithinMinuteWindow(at('10:00'), 600, 600)).toBe(false)
})

test('a place beyond the end is the last one; nothing pinned leaves the first place to the featured one', () => {
  // Minutes 0 to 1440 cover the whole day, so only the target place matters here.
  const rule = {
    category: 'self',
    startMinute: 0,
    endMinute: 1440,
    targetGroup: 9,
    targetPosition: 0,
  } as const
  const items = [scenario('x', { category: 'self' }), ...list('ab')]
  // Group 9 lies far beyond three items, so x lands at the end instead of being dropped or leaving
  // a hole.
  expect(idsOf(applyTimeslotPins(items, [rule], at('10:00'), 6).items)).toBe('a b x')
  const featured = [...list('ab'), scenario('star', { featured: true })]
  expect(idsOf(promoteFeaturedScenario(featured, []))).toBe('star a b')
  // Here star already stands at index 2, the pinned place, and isn't moved to the front.
  expect(idsOf(promoteFeaturedScenario(featured, [2]))).toBe('a b star')
})

test('a full last group leaves the other almanac question one of its own', () => {
  const separatedAlmanac = scenario('mingri')
  // Six items fill the group, so mingri isn't squeezed in as a seventh.
  expect(chunkScenarioGroups({ items: list('abcdef'), separatedAlmanac }, 0).map(idsOf)).toEqual([
    'a b c d e f',
    'mingri',
  ])
  // An exact value, so a change in how the version is computed shows up here.
  expect(scenarioOrderVersion(['jinri', 'liunian', 'mingri'])).toBe('jpry5r')
})

/**
 * The cast allows a person with just the three fields that buildSubjectOptions reads.
 */
const person = (id: string, label: string, isMinor = false) => ({ id, label, isMinor }) as Subject
const about = scenario('about', {
  textTemplate: '帮{主体}看看运势',
  textFallback: '帮一位朋友看看运势',
  subjectSlot: { candidates: 'selfAndContacts' },
  minorGate: true,
})

test('the question names whom it is about', () => {
  // The user is a minor here, and the second contact has an empty id, which makes its key fall
  // back to the label.
  const options = buildSubjectOptions(about, person('me', '阿青', true), [
    person('s1', '妈妈'),
    person('', '小舟'),
  ])
  expect(options.map(subjectOptionKey)).toEqual(['self', 'c:s1', 'c:小舟', 'new'])
  expect(options.map(option => isMinorBlocked(about, option))).toEqual([true, false, false, false])
  expect(options.map(option => scenarioSubjectSendPlan(about, option))).toMatchObject([
    { text: '帮我看看运势', sendOpts: { scenarioId: 'about', subjectRef: { subjectId: 'me' } } },
    { text: '帮妈妈看看运势', successEvents: [{ subjectKind: 'contact' }, { type: 'send' }] },
    { text: '帮小舟看看运势', sendOpts: { scenarioId: 'about' } },
    { text: '帮一位朋友看看运势', sendOpts: { scenarioId: 'about', subjectIsNew: true } },
  ])
  expect(splitScenarioTemplate(about, null)).toMatchObject({ segments: ['帮', '看看运势'], showBlank: true })
})

test('people who don’t fit in one row are dealt to two, with the new one at the end', () => {
  const labels = (width: number, ...names: string[]) =>
    subjectOptionRows(
      buildSubjectOptions(
        { ...about, subjectSlot: { candidates: 'contactsOnly' } },
        null,
        names.map(name => person(name, name)),
      ),
      width,
    ).map(row => row.map(({ label }) => label).join())
  // Chips of 41, 41 and 87 px with two gaps of 6 need 181 px, which fits in 300.
  expect(labels(300, '甲', '乙')).toEqual(['甲,乙,新的人'])
  // A third contact raises the need to 228 px, more than 100, so the people alternate between
  // rows.
  expect(labels(100, '甲', '乙', '丙')).toEqual(['甲,丙', '乙,新的人'])
})

test('only the questions of today are remembered', () => {
  // Broken JSON has to read as an empty map, and the first save below starts from it too.
  localStorage.setItem('tavik.chat.scenario-dwelloff', '[1')
  expect(readScenarioDwellOff()).toEqual({})
  saveScenarioDwellOff('a', '2026-03-01')
  // Saving under a new day drops a, while c, saved under the same day, joins b.
  saveScenarioDwellOff('b', '2026-03-02')
  saveScenarioDwellOff('c', '2026-03-02')
  expect(readScenarioDwellOff()).toEqual({ b: '2026-03-02', c: '2026-03-02' })
})
