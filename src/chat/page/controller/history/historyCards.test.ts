/*
 * Checks which cards a page of stored tool results gives, and which report each card opens. Small
 * builders make results in the shapes that the tools leave behind, `cardsOf` wraps them in
 * messages and runs `historyCardsOf`, and the resulting table is flattened to one line of text per
 * message. The cases can therefore be read as a conversation from top to bottom.
 */
import { expect, test } from 'vitest'
import type { ContentBlock } from '@/api/conversationEndpoints.ts'
import { historyCardsOf } from './historyCards.ts'

const PILLARS = { year: { gan: '甲', zhi: '子' }, day: { gan: '丙', zhi: '寅' } }

const chart = (artifactId: string) => ({ artifact: { artifactId, chart: PILLARS } })
const hexagram = (artifactId: string) => ({
  artifact: { artifactId, skillName: 'skill.liuyao', primary: {} },
})
const nameCast = (artifactId: string) => ({
  skillId: 'skill.ceming',
  ritualDone: true,
  artifactId,
  summary: { name: '林知远', benKey: '艮', bianKey: '巽', hexName: '风山渐' },
})
/**
 * `JSON.stringify` leaves out undefined fields, so a report without a skill name or a source has
 * no such key at all once it is stored. A report with no skill name comes out as `mingshu`.
 */
const report = (skillName: string | undefined, sourceArtifactId?: string, more: object = {}) => ({
  deliverable: { skillName, artifactId: 'report', sourceArtifactId },
  ...more,
})

/** The cards of messages with these tool results, the oldest first; each as "kind → report that it opens". */
function cardsOf(...messages: object[][]) {
  // The position gives the ids: the second result of the first message is t01 in m0. Distinct ids
  // keep the cards apart.
  const data = messages.map((results, at) => ({
    id: `m${at}`,
    senderId: 'master',
    createdAt: '',
    content: results.map(
      (result, index): ContentBlock => ({
        type: 'tool_result',
        tool_use_id: `t${at}${index}`,
        content: JSON.stringify(result),
      }),
    ),
  }))
  // The cases are written oldest first, but a page comes newest first, hence the reversal.
  const table = historyCardsOf({ data: data.reverse(), page: 1, limit: 50, total: messages.length })
  return Object.entries(table).map(([id, cards]) =>
    [id, ...cards.map(({ kind, payload }) => `${kind}${opened(payload)}`)].join(' '),
  )
}
const opened = (payload: unknown) => {
  const key = (payload as { reportOpenKey?: { artifactId: string } }).reportOpenKey
  return key ? `→${key.artifactId}` : ''
}

// In the first case the report names hexagram `a`, so m0 reads `liuyao→report`, m1 stays without
// an arrow, and the report itself is the `guashu` of m2. A message that ends up without cards has
// no line, as m0 in the last case, whose summary gave way to its report.
test.each([
  {
    name: 'a hexagram opens its own report, also one that was written later',
    messages: [[hexagram('a')], [hexagram('b')], [report('skill.liuyao', 'a', { reportRecap: {} })]],
    cards: ['m0 liuyao→report', 'm1 liuyao', 'm2 guashu'],
  },
  {
    name: 'a hexagram report that names no hexagram gets a link of its own',
    messages: [[hexagram('a')], [report('skill.liuyao')]],
    cards: ['m0 liuyao', 'm1 guashu liuyao→report'],
  },
  {
    name: 'a birth report belongs to the nearest chart before it',
    messages: [[chart('a')], [chart('b'), report(undefined)], [chart('c')]],
    cards: ['m0 bazi', 'm1 bazi→report mingshu', 'm2 bazi'],
  },
  {
    name: 'a birth report that names its chart finds it anywhere',
    messages: [[report(undefined, 'b')], [chart('a')], [chart('b')]],
    cards: ['m0 mingshu', 'm1 bazi', 'm2 bazi→report'],
  },
  {
    name: 'an existing birth report is shown anew by each ritual that picks it',
    messages: [
      [
        chart('a'),
        report(undefined, 'a', { existingDeliverable: true, ritualRunId: 'r', reportRecap: PILLARS }),
      ],
    ],
    cards: ['m0 bazi→report mingshu bazi→report'],
  },
  {
    name: 'a match opens by its recap only',
    messages: [[report('skill.hepan')], [report('skill.hepan', undefined, { reportRecap: {} })]],
    cards: ['m0 hepan', 'm1 hepan hepan→report'],
  },
  {
    name: 'the summary of a name goes once its report is there',
    messages: [[nameCast('a')], [nameCast('b')], [report('skill.ceming', 'a', { reportRecap: {} })]],
    cards: ['m1 ceming→b', 'm2 ceming ceming→report'],
  },
])('$name', ({ messages, cards }) => {
  expect(cardsOf(...messages)).toEqual(cards)
})

test('what nobody can read gives no card and disturbs no other', () => {
  // Covers JSON that breaks off, a block that is null and, below, a message whose content is null.
  // The casts are needed because the types rule these out.
  const content = [{ type: 'tool_result', tool_use_id: 't', content: '{' }, null] as unknown as ContentBlock[]
  const message = { senderId: 'master', createdAt: '' }
  const data = [
    { ...message, id: 'a', content },
    { ...message, id: 'b', content: null as unknown as ContentBlock[] },
  ]
  expect(historyCardsOf({ data, page: 1, limit: 50, total: 2 })).toEqual({})
})
