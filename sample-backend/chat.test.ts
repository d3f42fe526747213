// @vitest-environment node
import { afterAll, beforeAll, expect, test } from 'vitest'
import { parseRitualFullscreen } from '@/chat/engine/ritual/RitualSnapshot.ts'
import { startChat } from '@/chat/engine/testing/startChat.ts'
import { type SampleClient, startBackend } from './testing/backendClient.ts'

const PHONE = '13900000010'
let backend: SampleClient
let token = ''
/**
 * Filled in by `beforeAll`. The helpers below read it when they are called, not when they are
 * defined.
 */
let place = { workspace: '', conversationId: '', agentInstanceId: '' }

// One backend, account and conversation serve the whole file. Messages and reports pile up from
// test to test, which is why later checks look at the newest entry and not at totals.
beforeAll(async () => {
  backend = await startBackend()
  await backend.call('/test/reset', { body: { phone: PHONE, seed: 'furnished' } })
  await backend.call('/test/switch', { body: { phone: PHONE, name: 'pace', value: 'fast' } })
  token = (await backend.signIn(PHONE)).accessToken
  // The answer names both the workspace (`spaceId`) and the agent instance (`id`) that the later
  // requests must carry.
  const { body } = await backend.call('/api/v1/me/agents/laoshi-avatar', { token, body: {} })
  place = { workspace: body.spaceId, conversationId: 'conv-main', agentInstanceId: body.id }
})
afterAll(() => backend.close())

/**
 * Sends one user message and resolves to the frames of the answer. `metadata` can launch a ritual
 * directly, without the text asking for it.
 */
const completion = (text: string, metadata = {}) =>
  backend.stream(`/api/v2/workspaces/${place.workspace}/chat/completions`, {
    token,
    body: { ...place, text, mid: 'user-1', metadata },
  })
/**
 * Reads when called with a path alone; the ritual steps pass a body.
 */
const inWorkspace = (path: string, body?: unknown) =>
  backend.call(`/api/v1/workspaces/${place.workspace}${path}`, { token, body })

test.each(['我该不该换工作？', '#single', '#report'])(
  'the chat shows and keeps the whole answer to %s',
  async text => {
    const chat = startChat()
    chat.say(text)
    chat.receive(...(await completion(text)))
    // Moves the chat on by a minute, so that text which appears bit by bit is out before it is
    // read.
    chat.advance(60_000)
    const shown = chat.visibleTexts()
    expect(shown.length).toBeGreaterThan(0)

    // Sorted newest first, so `data[0]` is the answer that was just stored.
    const { body } = await inWorkspace('/conversations/conv-main/messages?page=1&limit=2&sort=desc')
    // Compares the first eight characters, with the asterisks of Markdown removed because the
    // shown text does not carry them: '**你好**，朋友' is looked up as '你好，朋友'. The last visible text
    // must contain them.
    expect(shown.at(-1)).toContain(body.data[0].content[0].text.replaceAll('*', '').slice(0, 8))
  },
)

// An empty list is a strict demand: neither a part of the withdrawn answer nor an error text may
// remain among the visible texts.
test('an answer that is confirmed wrongly disappears again', async () => {
  const chat = startChat()
  chat.say('你好')
  chat.receive(...(await completion('#wrongHash')))
  chat.advance(60_000)
  expect(chat.visibleTexts()).toEqual([])
})

/**
 * The body that finishes a step. A step that merely reports progress is written out by hand in
 * RITUALS, with `progress` in place of `result`.
 */
const answer = (stepId: string, result: object) => ({ stepId, result })
const partner = { subjectId: 'subject-partner', isSelf: false, hasBirth: true, isNew: false }
const name = { subjectId: 'subject-self', name: '林见溪' }
/**
 * Sent twice in the hepan ritual, because editing at the confirmation leads back to this step.
 */
const withPartner = answer('pick_b', { subjectId: 'subject-partner', name: '沈知微', isSelf: false })

/**
 * Scripts of whole rituals. The steps must stand in the order in which the backend asks for them,
 * as the test compares `stepId` with the cursor before sending. Answering `edited: true` goes
 * back: bazi moves from confirm_birth to collect_birth and then to confirm_birth again. In 'gua',
 * capture_question appears twice, since progress leaves the cursor where it is.
 */
const RITUALS = [
  {
    mode: 'gua',
    title: '栖岩解象报告',
    steps: [
      answer('pick_subject', { subjectId: 'subject-self', isSelf: true }),
      { stepId: 'capture_question', progress: { entryPhase: 'minggua', question: '能成吗' } },
      answer('capture_question', { question: '能成吗' }),
      answer('shake', { lines: [0, 0, 1, 0, 1, 1] }),
      answer('report_shi', { shiNum: 3 }),
      answer('report_dong', { dongNum: 2 }),
    ],
  },
  {
    mode: 'bazi',
    title: '生辰报告',
    steps: [
      answer('pick_subject', partner),
      answer('confirm_birth', { edited: true, subjectId: 'subject-partner' }),
      answer('collect_birth', { subjectId: 'subject-partner' }),
      answer('confirm_birth', { confirmed: true, subjectId: 'subject-partner', forceRegenerate: true }),
    ],
  },
  {
    mode: 'ceming',
    title: '解名报告',
    steps: [
      answer('pick_subject', { subjectId: 'subject-self', hasNameBirth: true, isSelf: true }),
      answer('confirm_name', { edited: true, subjectId: 'subject-self' }),
      answer('collect_name', name),
      answer('confirm_name', { confirmed: true, ...name, reuse: false }),
    ],
  },
  {
    mode: 'hepan',
    title: '合盘报告',
    steps: [
      answer('setup', { relation: 'romance', stage: 'during' }),
      answer('pick_a', { subjectId: 'subject-self', name: '林见山', isSelf: true }),
      withPartner,
      answer('confirm', { edited: true }),
      withPartner,
      answer('confirm', { confirmed: true }),
    ],
  },
  {
    mode: 'zeshi',
    title: '择时报告',
    steps: [
      answer('pick_event', { event: '搬家' }),
      answer('pick_window', { windowDays: 14 }),
      answer('confirm_birth', { useBirth: true }),
    ],
  },
  {
    mode: 'guanxiang',
    title: '面相报告',
    steps: [
      answer('home', { branch: 'face' }),
      answer('pick_subject', { subjectId: '我' }),
      answer('consent', { consentGranted: true, sex: 'male', actualAge: 36, sessionId: 'face-1' }),
      answer('capture', { photoAssetIds: ['photo-1'] }),
      answer('quality', { confirmed: true }),
    ],
  },
]

test.each(RITUALS)(
  'the ritual $mode leads to $title, which the chat shows',
  async ({ mode, title, steps }) => {
    const frames = await completion('我想问问。', { ritualLaunchMode: mode })
    // The ritual arrives as one frame among those of the answer. If it is missing, '{}' keeps
    // JSON.parse from throwing on undefined.
    const request = frames.find(({ event }) => event === 'message.interactive_request')
    let ritual = parseRitualFullscreen(JSON.parse(request?.data ?? '{}').requestPayload)
    for (const step of steps) {
      // Checked before the step is sent, so a wrong turn is reported at the step where it happens.
      expect(ritual).toMatchObject({ status: 'active', cursor: step.stepId })
      const { body } = await inWorkspace(`/conversations/conv-main/ritual/${ritual?.runId}/advance`, step)
      // The reply holds the new state, which supplies the cursor and `runId` for the next turn.
      ritual = parseRitualFullscreen(body.ritual)
    }
    expect(ritual).toMatchObject({ status: 'completed', current: { kind: 'complete' } })

    // A fresh chat that took no part in the ritual: it must be able to show the report from the
    // replayed stream alone.
    const chat = startChat()
    // The report has a run of its own, `reportRunId`, apart from the `runId` used to advance the
    // ritual.
    const runId = ritual?.reportRunId ?? ''
    chat.replay(
      ...(await backend.stream(`/api/v1/workspaces/${place.workspace}/chat/runs/${runId}/stream`, { token })),
    )
    // Done after the replay and before the clock moves, so that the reconnected run counts as
    // finished when its cards are looked up.
    chat.state().finalizeReconnectedRuns(new Set([runId]))
    chat.advance(60_000)
    expect(chat.cardsOf(`${runId}:0`)).not.toHaveLength(0)

    // The report just made must head the list. Since the cases share one account, the title tells
    // it from the reports of earlier cases.
    const { body: list } = await backend.call('/api/v1/me/reports?page=1', { token })
    expect(list.items[0]).toMatchObject({ title, locked: false })
  },
)

// The entry step depends on how well the person is known. 妈妈 is found with her birth data, so the
// ritual goes straight to confirming it. 朋友 names nobody, so a label is asked for; 阿宁 is a new
// name, kept as `pendingLabel` while the birth is collected.
test.each([
  { text: '帮我起一卦', skillId: 'skill.liuyao', cursor: 'pick_subject', payload: {} },
  {
    text: '给妈妈排个八字',
    skillId: 'skill.bazi',
    cursor: 'confirm_birth',
    payload: { subjectLabel: '妈妈' },
  },
  { text: '帮朋友排个八字', skillId: 'skill.bazi', cursor: 'collect_birth', payload: { needsLabel: true } },
  {
    text: '帮阿宁排个八字',
    skillId: 'skill.bazi',
    cursor: 'collect_birth',
    payload: { pendingLabel: '阿宁' },
  },
])('a ritual can be asked for in words: $text', async ({ text, skillId, cursor, payload }) => {
  const frames = await completion(text)
  const request = frames.find(({ event }) => event === 'message.interactive_request')
  // `toMatchObject` compares just the fields listed, so the empty payload of the first case
  // accepts whatever payload comes.
  expect(parseRitualFullscreen(JSON.parse(request?.data ?? '{}').requestPayload)).toMatchObject({
    skillId,
    cursor,
    current: { payload },
  })
})
