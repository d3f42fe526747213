/*
 * Runs the real chat controller against a sample backend that is started once for the file. Each
 * case chooses a script for the answer, asks a question, and waits until the chat store shows a
 * finished answer without an error. Then the page is opened afresh, and the history must hold the
 * same last text. All cases share one account and one store, so they build on each other's
 * conversation.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { isRunActive } from '@/chat/engine/state/ChatState.ts'
import { useChatStore } from '@/chat/engine/useChatStore.ts'
import { apiConfig } from '@/platform/http/apiConfig.ts'
import { useSessionStore } from '@/state/sessionStore.ts'
import { type SampleClient, startBackend } from '../../../../sample-backend/testing/backendClient.ts'
import { createChatController } from './createChatController.ts'

const PHONE = '13900000031'
let backend: SampleClient

beforeAll(async () => {
  backend = await startBackend()
  await backend.call('/test/switch', { body: { phone: PHONE, name: 'pace', value: 'fast' } })
  const { accessToken, refreshToken } = await backend.signIn(PHONE)
  await backend.call('/api/v1/me/onboarding/guide/complete', { method: 'POST', token: accessToken })
  // The shared config object is changed in place, so this has to happen before the first page
  // opens.
  apiConfig.baseUrl = `${backend.origin}/api`
  apiConfig.defaultHeaders.Authorization = `Bearer ${accessToken}`
  useSessionStore.getState().setSession('human', accessToken, refreshToken)
})
afterAll(() => backend.close())

const setScript = (value: string) =>
  backend.call('/test/switch', { body: { phone: PHONE, name: 'script', value } })
const chat = () => useChatStore.getState().chat
const lastText = () => chat().messages.at(-1)
/**
 * The subscription hears only later changes, not the present state: create this promise before the
 * question is sent, or a quick run may go by unnoticed.
 */
const answerBegins = () =>
  new Promise<void>(resolve => {
    const stop = useChatStore.subscribe(({ chat }) => {
      if (!isRunActive(chat)) return
      stop()
      resolve()
    })
  })
const within = { timeout: 15_000 }

async function openPage() {
  const controller = createChatController({ key: 'page', query: {} })
  const close = controller.open()
  await vi.waitFor(() => expect(controller.useChatPage.getState().history).toBe('ready'), within)
  return { ...controller.sending, close }
}

test.each([
  { name: 'an answer in several messages is found on return', script: 'main', leaves: true },
  { name: 'an answer in one message is found on return', script: 'single', leaves: true },
  { name: 'an answer whose stream is cut is confirmed all the same', script: 'cut', leaves: false },
])(
  '$name',
  async ({ script, leaves }) => {
    await setScript(script)
    let page = await openPage()
    page.typeText('我该不该换工作？')
    const hasBegun = answerBegins()
    expect(await page.submitComposer()).toBe(true)
    await hasBegun
    // The run has begun but its end isn't awaited, so the new page has to find the answer by
    // itself.
    if (leaves) {
      page.close()
      page = await openPage()
    }
    await vi.waitFor(() => {
      expect(chat()).toMatchObject({ status: 'done', activeRunId: null, error: undefined })
      expect(lastText()?.role).toBe('avatar')
    }, within)
    // Kept before the reload, which may replace the messages in the store.
    const answer = lastText()?.text
    page.close()
    await openPage().then(reloaded => reloaded.close())
    // `fromHistory` shows that this text came from the loaded history, not from what the stream
    // left behind.
    expect(lastText()).toMatchObject({ text: answer, fromHistory: true })
  },
  40_000,
)
