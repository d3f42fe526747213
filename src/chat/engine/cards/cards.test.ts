/*
 * Pins down the pure helpers that name, match and link cards, with plain objects as input and no
 * chat running. The tables at the top check how tool names and results map to card kinds; later
 * tests cover identity keys, open keys and ids. The linking cases run through `linkedCards`, which
 * reduces the returned card table to the ids of the cards that hold a report key. They share
 * `chart`, whose pillars also stand in the `mingshu` link.
 */
import { expect, test } from 'vitest'
import { asLiuyaoArtifact, liuyaoArtifactFromPayload, noTextBlockAfter } from './artifacts.ts'
import { attachReportKeyToMessageCards, type ReportLink } from './attachReportKey.ts'
import type { ChatCard } from './ChatCard.ts'
import { cardIdentityKey } from './cardIdentityKey.ts'
import { historyToolCallId } from './cardIds.ts'
import { isFullscreenCard, isPlainCard } from './cardPredicates.ts'
import { deliverableKindOf, pendingKindOf } from './deliverables.ts'
import { pillarsKey } from './pillarsKey.ts'
import { reportOpenKeyFromPayload, reportOpenKeyOf, unlockReportPayload } from './ReportOpenKey.ts'
import { reportRecapCard } from './reportRecapCard.ts'
import { toolCardKind, toolCardTitle } from './toolCardKind.ts'

// The near misses matter here: `liuyao.report_shi` must not count as `liuyao.report`, and
// `Chat.Ask_Choice` matches only because the name is lowercased first.
test.each([
  ['liuyao.report', 'guashu'],
  ['liuyao.report_shi', 'liuyao'],
  ['bazi.confirm_birth', 'bazi_review'],
  ['bazi.report', 'mingshu'],
  ['report.generate', 'mingshu'],
  ['Chat.Ask_Choice', 'ask_choice'],
  ['memory.search', 'tool'],
])('the tool %s shows a card of kind %s', (name, kind) => {
  expect(toolCardKind(name)).toBe(kind)
})

test('a tool without a title of its own keeps its name', () => {
  expect([toolCardTitle('bazi.cast'), toolCardTitle('memory.search'), toolCardTitle('')]).toEqual([
    '八字',
    'memory.search',
    '术法',
  ])
})

// An empty deliverable is a birth report because that row has no skill name, so undefined equals
// undefined. An unknown skill matches no row and gives null.
test.each([
  [{ deliverable: { skillName: 'skill.hepan' } }, 'hepan'],
  [{ deliverable: {} }, 'mingshu'],
  [{ deliverable: { skillName: 'skill.ziwei' } }, null],
  [{}, null],
  ['text', null],
])('the report in %j is %s', (result, kind) => {
  expect(deliverableKindOf(result)).toBe(kind)
})

test('a long job tells its report by its service or its tool', () => {
  expect(pendingKindOf({ serviceName: 'mingshu-report' })).toBe('mingshu')
  expect(pendingKindOf({ name: 'liuyao.report' })).toBe('guashu')
  expect(pendingKindOf({ name: 'media.generate' })).toBeNull()
})

test('cards are the same when they show the same report', () => {
  const key = (kind: string, payload: unknown) => cardIdentityKey({ id: 'card', kind, payload })
  expect(key('hepan', { deliverable: { artifactId: 'a' } })).toBe('hepan:a')
  expect(key('mingshu', { deliverable: { reportId: 'r' } })).toBe('mingshu:report:r')
  // Only `mingshu` falls back to the report id; other kinds without an artifact keep the card's
  // id.
  expect(key('hepan', { deliverable: { reportId: 'r' } })).toBe('card')
  const existing = { existingDeliverable: true, deliverable: { artifactId: 'a' } }
  // Without a ritual run the key stays the card's id, although an artifact is known.
  expect(key('ceming', existing)).toBe('card')
  expect(key('ceming', { ...existing, ritualRunId: 'w' })).toBe('ceming:existing:w:a')
})

test('a report key needs something to open', () => {
  // A name alone identifies no report, so the whole key is dropped.
  expect(reportOpenKeyFromPayload({ deliverable: { subjectLabel: '阿宁' } })).toBeNull()
  expect(
    reportOpenKeyFromPayload({
      deliverable: { artifactId: 'a', reportId: '', subjectLabel: '阿宁', locked: true },
    }),
  ).toEqual({ artifactId: 'a', name: '阿宁', locked: true })
})

test('unlocking changes only the locked report of that artifact', () => {
  const payload = { reportOpenKey: { artifactId: 'a', locked: true }, year: 1 }
  expect(unlockReportPayload(payload, 'a')).toEqual({
    reportOpenKey: { artifactId: 'a', locked: false },
    year: 1,
  })
  // Null means that nothing was unlocked: first the artifact differs, then the report isn't
  // locked.
  expect(unlockReportPayload(payload, 'b')).toBeNull()
  expect(unlockReportPayload({ deliverable: { artifactId: 'a' } }, 'a')).toBeNull()
})

/**
 * Month and time are left out on purpose of the key's format: each missing pillar still leaves its
 * empty place between the dashes.
 */
const chart = { year: { gan: '甲', zhi: '子' }, day: { gan: '丙', zhi: '寅' }, dayMaster: '丙' }

test('a birth is known by its pillars', () => {
  expect(pillarsKey(chart)).toBe('甲子--丙寅--丙')
  // The day master alone doesn't count as a pillar.
  expect(pillarsKey({ dayMaster: '丙' })).toBeNull()
})

const card = (id: string, kind: string, payload: object = {}): ChatCard => ({ id, kind, payload })
/**
 * The key names no source artifact, so the search starts with the run's messages and turns to the
 * pillars only when no card there takes it.
 */
const mingshu: ReportLink = { kind: 'mingshu', key: { artifactId: 'report' }, pillars: pillarsKey(chart) }
/**
 * A null table, meaning that no card took the key, comes out as an empty list.
 */
const linkedCards = (cards: Record<string, ChatCard[]>, link: ReportLink, ...runMessages: string[]) => {
  const linked = attachReportKeyToMessageCards(cards, link, id => runMessages.includes(id))
  return Object.values(linked ?? {})
    .flat()
    .filter(({ payload }) => reportOpenKeyOf(payload))
    .map(({ id }) => id)
}

interface LinkCase {
  name: string
  cards: Record<string, ChatCard[]>
  link: ReportLink
  runMessages: string[]
  linked: string[]
}

// In the first case both charts are empty, which shows that near cards aren't compared by pillars;
// `m2` wins because the messages are tried in reverse. In the second, `b` has the key `乙----`, so
// only `a` fits. The hexagram case finds `a` outside the run, since a source artifact is looked up
// in the whole table.
test.each<LinkCase>([
  {
    name: 'the nearest chart of its run',
    cards: { m1: [card('a', 'bazi')], m2: [card('b', 'bazi')] },
    link: mingshu,
    runMessages: ['m1', 'm2'],
    linked: ['b'],
  },
  {
    name: 'the only chart of the same birth elsewhere',
    cards: { m1: [card('a', 'bazi', chart)], m2: [card('b', 'bazi', { year: { gan: '乙' } })] },
    link: mingshu,
    runMessages: [],
    linked: ['a'],
  },
  {
    name: 'none of two charts of the same birth',
    cards: { m1: [card('a', 'bazi', chart)], m2: [card('b', 'bazi', chart)] },
    link: mingshu,
    runMessages: [],
    linked: [],
  },
  {
    name: 'the hexagram it was written from, wherever it stands',
    cards: {
      m1: [card('a', 'liuyao', { artifactId: 'gua' })],
      m2: [card('b', 'liuyao', { artifactId: 'x' })],
    },
    link: { kind: 'guashu', key: { artifactId: 'report', sourceArtifactId: 'gua' } },
    runMessages: ['m2'],
    linked: ['a'],
  },
  {
    name: 'no hexagram when it names none',
    cards: { m1: [card('a', 'liuyao')] },
    link: { kind: 'guashu', key: { artifactId: 'report' } },
    runMessages: ['m1'],
    linked: [],
  },
  {
    name: 'no birth chart when it reads a face',
    cards: { m1: [card('a', 'bazi')] },
    link: { kind: 'guanxiang', key: { artifactId: 'report' } },
    runMessages: ['m1'],
    linked: [],
  },
])('a report links to $name', ({ cards, link, runMessages, linked }) => {
  expect(linkedCards(cards, link, ...runMessages)).toEqual(linked)
})

test('a report that existed already has one recap card, however often it is delivered', () => {
  // With `existingDeliverable` and a ritual run, `w` takes the place of the tool call in the id,
  // so `tool-1` and `tool-2` lead to the same card.
  const result = { reportRecap: chart, existingDeliverable: true, ritualRunId: 'w' }
  const key = { artifactId: 'a' }
  expect(reportRecapCard('mingshu', result, key, 'tool-1')).toMatchObject({
    id: 'bazi-recap-w-a',
    kind: 'bazi',
  })
  expect(reportRecapCard('mingshu', result, key, 'tool-2')?.id).toBe('bazi-recap-w-a')
  // An empty recap still makes a card; a missing one doesn't.
  expect(reportRecapCard('hepan', { reportRecap: {} }, key, 'tool-1')?.id).toBe('hepan-recap-tool-1-a')
  expect(reportRecapCard('hepan', {}, key, 'tool-1')).toBeNull()
})

test('a hexagram is found in its result and remembers that the ritual was seen', () => {
  const artifact = { method: 'two_coins', primary: { name: '乾' } }
  expect(asLiuyaoArtifact({ method: 'two_coins' })).toBeNull()
  expect(liuyaoArtifactFromPayload({ artifact, ritualDone: true })).toEqual({
    ...artifact,
    __ritualFullscreen: true,
  })
  // `toBe` checks identity: without a finished ritual the artifact is handed back as it is, not
  // copied.
  expect(liuyaoArtifactFromPayload({ artifact })).toBe(artifact)
  expect(liuyaoArtifactFromPayload(artifact)).toBe(artifact)
  expect(liuyaoArtifactFromPayload({ artifact: {} })).toBeNull()
})

test('small card rules', () => {
  // An empty tool id counts as missing, so message and block position form the id.
  expect(historyToolCallId('', { messageId: 'm1', blockOrdinal: 2 })).toBe('missing-tool-use-m1-2')
  expect(isFullscreenCard('bazi', { presentation: { fullscreen: false } })).toBe(false)
  expect(isFullscreenCard('bazi', {})).toBe(true)
  // For `hepan` the cast and the report share one kind; only the deliverable tells them apart.
  expect(isPlainCard(card('a', 'hepan'))).toBe(true)
  expect(isPlainCard(card('a', 'hepan', { deliverable: {} }))).toBe(false)
  // Text made of spaces doesn't count as text after the result.
  expect(noTextBlockAfter([{ type: 'tool_result' }, { type: 'text', text: ' ' }], 0)).toBe(true)
  expect(noTextBlockAfter([{ type: 'tool_result' }, { type: 'text', text: '好' }], 0)).toBe(false)
})
