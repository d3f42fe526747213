// @vitest-environment node
import { afterAll, beforeAll, expect, test } from 'vitest'
import { startChat } from '@/chat/engine/testing/startChat.ts'
import { type SampleClient, startBackend } from './testing/backendClient.ts'

const PHONE = '13900000010'
let backend: SampleClient
let token = ''
let place = { workspace: '', conversationId: '', agentInstanceId: '' }

beforeAll(async () => {
  backend = await startBackend()
  await backend.call('/test/reset', { body: { phone: PHONE, seed: 'furnished' } })
  await backend.call('/test/switch', { body: { phone: PHONE, name: 'pace', value: 'fast' } })
  token = (await backend.signIn(PHONE)).accessToken
  const { body } = await backend.call('/api/v1/me/agents/laoshi-avatar', { token, body: {} })
  place = { workspace: body.spaceId, conversationId: 'conv-main', agentInstanceId: body.id }
})
afterAll(() => backend.close())

const completion = (text: string, metadata = {}) =>
  backend.stream(`/api/v2/workspaces/${place.workspace}/chat/completions`, {
    token,
    body: { ...place, text, mid: 'user-1', metadata },
  })
const inWorkspace = (path: string, body?: unknown) =>
  backend.call(`/api/v1/workspaces/${place.workspace}${path}`, { token, body })

test.each(['我该不该换工作？', '#single', '#report'])(
  'the chat shows and keeps the whole answer to %s',
  async text => {
    const chat = startChat()
    chat.say(text)
    chat.receive(...(await completion(text)))
    chat.advance(60_000)
    const shown = chat.visibleTexts()
    expect(shown.length).toBeGreaterThan(0)

    const { body } = await inWorkspace('/conversations/conv-main/messages?page=1&limit=2&sort=desc')
    expect(shown.at(-1)).toContain(body.data[0].content[0].text.replaceAll('*', '').slice(0, 8))
  },
)

test('an answer that is confirmed wrongly disappears again', async () => {
  const chat = startChat()
  chat.say('你好')
  chat.receive(...(await completion('#wrongHash')))
  chat.advance(60_000)
  expect(chat.visibleTexts()).toEqual([])
})

test('a cast of six lines becomes a hexagram and then a report', async () => {
  const frames = await completion('我想起一卦。', { ritualLaunchMode: 'gua' })
  const request = frames.find(({ event }) => event === 'message.interactive_request')
  const { requestPayload: ritual } = JSON.parse(request?.data ?? '{}')
  const path = `/conversations/conv-main/ritual/${ritual.runId}/advance`
  const advance = (stepId: string, result: object) => inWorkspace(path, { stepId, result })

  await advance('pick_subject', { subjectId: ritual.current.payload.candidates[0].id, isSelf: true })
  await inWorkspace(path, {
    stepId: 'capture_question',
    progress: { entryPhase: 'minggua', question: '能成吗' },
  })
  await advance('capture_question', { question: '能成吗' })
  await advance('shake', { lines: [0, 0, 1, 0, 1, 1] })
  await advance('report_shi', { shiNum: 3 })
  const { body } = await advance('report_dong', { dongNum: 2 })
  expect(body.ritual).toMatchObject({ status: 'completed', current: { kind: 'complete' } })

  const chat = startChat()
  const { reportRunId } = body.ritual
  chat.replay(
    ...(await backend.stream(`/api/v1/workspaces/${place.workspace}/chat/runs/${reportRunId}/stream`, {
      token,
    })),
  )
  chat.state().finalizeReconnectedRuns(new Set([reportRunId]))
  chat.advance(60_000)
  expect(chat.cardsOf(`${reportRunId}:0`)).toHaveLength(2)

  const { body: list } = await backend.call('/api/v1/me/reports?page=1', { token })
  const { body: report } = await backend.call(`/api/v1/me/reports/${list.items[0].artifactId}`, { token })
  expect(report.recomputed.primary.name).toBe('风山渐')
})
